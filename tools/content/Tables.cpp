#include "tools/content/Tables.h"

#include "platform/core/Errors.h"

#include <algorithm>
#include <cstring>
#include <set>
#include <vector>

namespace fs = std::filesystem;

namespace {

void setAttribute(pugi::xml_node node, const char* name, const char* value) {
    pugi::xml_attribute known = node.attribute(name);
    (known ? known : node.append_attribute(name)).set_value(value);
}

/// Merges `with` into `node`. Attributes of `with` replace attributes of the same name. The first child of each name is
/// merged into the first child of that name in `node`, if there is one. All other children of `with` are added.
void overlay(pugi::xml_node node, pugi::xml_node with) {
    for (pugi::xml_attribute attribute : with.attributes())
        if (std::strcmp(attribute.name(), "like") != 0) setAttribute(node, attribute.name(), attribute.value());
    std::set<std::string> seen;
    for (pugi::xml_node child : with.children()) {
        pugi::xml_node known = child.type() == pugi::node_element ? node.child(child.name()) : pugi::xml_node();
        if (seen.insert(child.name()).second && known) overlay(known, child);
        else node.append_copy(child);
    }
}

class Templates {
public:
    explicit Templates(pugi::xml_node root) {
        std::vector<pugi::xml_node> found;
        for (pugi::xml_node node : root.children("template")) found.push_back(node);
        for (pugi::xml_node node : found) {
            fill(node);
            pugi::xml_node kept = store_.append_copy(node);
            byName_[node.attribute("name").value()] = kept;
            kept.remove_attribute("name");
            root.remove_child(node);
        }
    }

    /// Completes a node and its descendants from their templates.
    void fill(pugi::xml_node node) const {
        if (pugi::xml_attribute like = node.attribute("like")) {
            auto found = byName_.find(like.value());
            if (found == byName_.end()) throw FormatError("no template " + std::string(like.value()));
            pugi::xml_node own = node.parent().insert_copy_after(node, node);
            while (node.first_child()) node.remove_child(node.first_child());
            while (node.first_attribute()) node.remove_attribute(node.first_attribute());
            overlay(node, found->second);
            overlay(node, own);
            node.parent().remove_child(own);
        }
        for (pugi::xml_node child : node.children()) fill(child);
    }

private:
    pugi::xml_document store_;
    std::map<std::string, pugi::xml_node, std::less<>> byName_;
};

/// Replaces names in braces, as in "t_{id}", by the node's attributes.
std::string filled(std::string pattern, pugi::xml_node node) {
    for (size_t open; (open = pattern.find('{')) != std::string::npos;) {
        size_t close = pattern.find('}', open);
        std::string name = pattern.substr(open + 1, close - open - 1);
        pattern.replace(open, close + 1 - open, node.attribute(name.c_str()).value());
    }
    return pattern;
}

/// Collects a table's texts by language key. The attribute `texts` of a row, or of the nearest element around it, is
/// the pattern of the row's keys. For example, "t_{id}" means that row 7 has the text for the key "t_7" in its
/// attribute `zh`, and the text for "t_7_ms" in `zh_ms`.
void collectTexts(pugi::xml_node node, std::string pattern, std::map<std::string, std::string>& texts) {
    if (pugi::xml_attribute own = node.attribute("texts")) pattern = own.value();
    for (pugi::xml_attribute attribute : node.attributes())
        if (std::string_view(attribute.name()).starts_with("zh"))
            texts[filled(pattern, node) + (attribute.name() + 2)] = attribute.value();
    for (pugi::xml_node child : node.children()) collectTexts(child, pattern, texts);
}

} // namespace

Tables::Tables(const fs::path& folder) {
    // Files two folders deep are fragments of a table that is named like their folder: "props/props/rifles.xml".
    std::map<std::string, std::set<fs::path>> parts;
    for (auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.path().extension() != ".xml") continue;
        fs::path path = fs::relative(entry.path(), folder).replace_extension();
        bool isFragment = path.has_parent_path() && path.parent_path().has_parent_path();
        parts[isFragment ? path.parent_path().string() : path.string()].insert(entry.path());
    }
    for (auto& [name, files] : parts) {
        Table& table = tables_.emplace_back();
        table.path = name;
        for (const fs::path& file : files) {
            pugi::xml_document document;
            pugi::xml_parse_result result = document.load_file(file.c_str());
            if (!result) throw FormatError(file.string() + ": " + result.description());
            if (!table.root()) table.document.append_child(document.document_element().name());
            for (pugi::xml_attribute attribute : document.document_element().attributes())
                setAttribute(table.root(), attribute.name(), attribute.value());
            for (pugi::xml_node row : document.document_element().children()) table.root().append_copy(row);
        }
        try {
            Templates(table.root()).fill(table.root());
        } catch (const FormatError& error) { throw FormatError(name + ".xml: " + error.what()); }
        collectTexts(table.root(), "", texts);
    }
}

pugi::xml_node Tables::root(std::string_view path) const {
    for (const Table& table : tables_)
        if (table.path == path) return table.root();
    throw ArgumentError("no table " + std::string(path));
}

std::string Tables::text(const std::string& key) const {
    auto found = texts.find(key);
    return found == texts.end() ? key : found->second;
}
