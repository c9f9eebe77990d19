#pragma once
#include <deque>
#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <string>

/// The configuration tables of content/tables. A table that is split into several files is joined, and a row with the
/// attribute `like` gets what it lacks from the template of that name. The tables contain attributes that only the
/// content tools need; `makeTables` removes these for clients.
class Tables {
public:
    explicit Tables(const std::filesystem::path& folder);

    struct Table {
        std::string path; // "props/props"
        pugi::xml_document document;
        pugi::xml_node root() const { return document.document_element(); }
    };
    const std::deque<Table>& all() const { return tables_; }
    /// Throws when there is no such table.
    pugi::xml_node root(std::string_view path) const;

    /// The Chinese texts in the rows' `zh` attributes, by language key.
    std::map<std::string, std::string> texts;
    std::string text(const std::string& key) const; // returns the key itself when it has no text

private:
    std::deque<Table> tables_;
};
