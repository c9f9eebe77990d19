/*
 * Reads markup with pugixml and hands out small handles, each a node pointer plus a share in the
 * whole tree. `parse()` is the only place that builds or alters the tree; all other methods just
 * read it, so handles can share it freely. Moving to another node goes through `of()`, which
 * passes the share on. A null node needs no special care in most methods, because pugixml answers
 * it with empty names and empty ranges.
 */
#include "platform/data/Xml.h"

#include "platform/core/Text.h"

#include <pugixml.hpp>

struct Xml::Document {
    pugi::xml_document tree;
};

namespace {

// Bounds the recursion of `collectText`. The root has depth 0, so depth 255 is the last one
// allowed, and text nodes count as a level too.
constexpr int deepest = 256;

pugi::xml_node at(void* node) { return pugi::xml_node(static_cast<pugi::xml_node_struct*>(node)); }

/// Ends at a node that is too deep; numbered characters may have brought in half ones.
struct Checker : pugi::xml_tree_walker {
    bool numbered;

    explicit Checker(bool numbered) : numbered(numbered) {}
    bool for_each(pugi::xml_node& node) override {
        // The parser decodes `&#...;` only after the whole text was made valid, so values need a
        // second pass. Names don't, as references aren't decoded there.
        if (numbered) {
            if (*node.value()) node.set_value(validUtf8(node.value()).c_str());
            for (pugi::xml_attribute attribute : node.attributes())
                attribute.set_value(validUtf8(attribute.value()).c_str());
        }
        return depth() < deepest;
    }
};

// Keeps document order: `<a>x<b>y</b>z</a>` gives "xyz".
void collectText(pugi::xml_node node, std::string& text) {
    for (pugi::xml_node child : node) {
        if (child.type() == pugi::node_pcdata || child.type() == pugi::node_cdata) text += child.value();
        else collectText(child, text);
    }
}

struct Writer : pugi::xml_writer {
    std::string text;
    void write(const void* data, size_t size) override { text.append(static_cast<const char*>(data), size); }
};

// Lets a handle travel inside a `Value`. The receiver gets the same node of the same tree, not a
// copy.
struct Held : Object {
    explicit Held(Xml xml) : xml(std::move(xml)) {}
    Xml xml;
};

} // namespace

Xml Xml::parse(std::string_view text) {
    auto document = std::make_shared<Document>();
    std::string valid = validUtf8(text);
    // Copies the buffer, so the tree doesn't depend on `valid`. The given encoding overrides one
    // that the text declares.
    auto result = document->tree.load_buffer(valid.data(), valid.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!result) throw FormatError(std::string("XML: ") + result.description());
    pugi::xml_node root = document->tree.document_element();
    // pugixml accepts several elements at the top level, so this has to be checked here. A null
    // root has no siblings and is reported below.
    for (pugi::xml_node other = root.next_sibling(); other; other = other.next_sibling())
        if (other.type() == pugi::node_element) throw FormatError("XML: more than one root");
    Checker checker(valid.find("&#") != valid.npos);
    if (!root || !document->tree.traverse(checker)) throw FormatError(root ? "XML: too deep" : "XML: no element");

    Xml xml;
    // The pointer stays valid after the move below, which passes on the ownership but leaves the
    // tree where it is.
    xml.node_ = root.internal_object();
    xml.document_ = std::move(document);
    return xml;
}

Xml Xml::of(void* node) const {
    Xml xml;
    // An absent node holds no share, so it doesn't keep the document in memory.
    if (node) xml.document_ = document_;
    xml.node_ = node;
    return xml;
}

// The view points into the document and is valid only while some handle keeps that alive.
std::string_view Xml::name() const { return at(node_).name(); }
std::string Xml::attr(std::string_view name) const {
    for (pugi::xml_attribute attribute : at(node_).attributes())
        if (attribute.name() == name) return attribute.value();
    return {};
}
bool Xml::hasAttr(std::string_view name) const {
    for (pugi::xml_attribute attribute : at(node_).attributes())
        if (attribute.name() == name) return true;
    return false;
}
std::vector<std::pair<std::string, std::string>> Xml::attributes() const {
    std::vector<std::pair<std::string, std::string>> attributes;
    for (pugi::xml_attribute attribute : at(node_).attributes())
        attributes.emplace_back(attribute.name(), attribute.value());
    return attributes;
}

std::vector<Xml> Xml::children() const {
    std::vector<Xml> children;
    for (pugi::xml_node child : at(node_))
        if (child.type() == pugi::node_element) children.push_back(of(child.internal_object()));
    return children;
}
std::vector<Xml> Xml::children(std::string_view name) const {
    std::vector<Xml> children;
    for (pugi::xml_node child : at(node_))
        if (child.type() == pugi::node_element && child.name() == name) children.push_back(of(child.internal_object()));
    return children;
}
Xml Xml::child(std::string_view name) const {
    for (pugi::xml_node child : at(node_))
        if (child.type() == pugi::node_element && child.name() == name) return of(child.internal_object());
    return {};
}

std::string Xml::text() const {
    std::string text;
    collectText(at(node_), text);
    return text;
}
std::string Xml::toText() const {
    Writer writer;
    if (node_) at(node_).print(writer, "", pugi::format_raw, pugi::encoding_utf8);
    return writer.text;
}

Value Xml::toValue() const { return node_ ? Value(make<Held>(*this)) : Value(); }
// A held node comes back as it is. An empty text means an absent node, since `parse` would throw
// on it; other broken text does throw.
Xml Xml::fromValue(const Value& value) {
    if (Ref<Held> held = value.as<Held>()) return held->xml;
    return value.isText() && !value.toText().empty() ? parse(value.toText()) : Xml();
}
