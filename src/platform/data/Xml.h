#pragma once
#include "platform/core/Value.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// A node of an immutable document, which it keeps alive; may be read in any worker. Elements only, in file order;
/// comments and blank text are dropped, text is untrimmed. What is absent answers like an empty node.
class Xml {
public:
    Xml() = default;
    /// The root element. Throws `FormatError` on broken text. No outside entities.
    static Xml parse(std::string_view text);

    bool exists() const { return node_ != nullptr; }
    std::string_view name() const;
    std::string attr(std::string_view name) const; // "" when absent
    bool hasAttr(std::string_view name) const;
    std::vector<std::pair<std::string, std::string>> attributes() const;
    std::vector<Xml> children() const;
    std::vector<Xml> children(std::string_view name) const;
    Xml child(std::string_view name) const; // the first of that name
    std::string text() const;               // its own and its descendants'
    std::string toText() const;             // as markup

    /// An `Xml` inside a message or notification; a text is read as markup.
    Value toValue() const;
    static Xml fromValue(const Value& value);

private:
    struct Document;
    Xml of(void* node) const; // another node of the same document
    std::shared_ptr<const Document> document_;
    void* node_ = nullptr;
};
