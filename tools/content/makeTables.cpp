#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"
#include "tools/content/Tables.h"

#include "platform/core/Text.h"
#include "tools/models/Scenery.h"

#include <set>
#include <sstream>

namespace fs = std::filesystem;

namespace {

/// Removes what clients don't read in tables: texts, which they get in language files; `draw`, which tells what a
/// picture shows; and `fire`, whose values the table of abilities contains.
void strip(pugi::xml_node node) {
    std::vector<pugi::xml_attribute> own;
    for (pugi::xml_attribute attribute : node.attributes())
        if (std::string_view name = attribute.name(); name == "texts" || name == "draw" || name.starts_with("zh"))
            own.push_back(attribute);
    for (pugi::xml_attribute attribute : own) node.remove_attribute(attribute);
    node.remove_child("fire");
    for (pugi::xml_node child : node.children()) strip(child);
}

/// Fills an ability's attributes from its goods row: the value "*" is replaced by the row's attribute of the same name,
/// "*name" by the row's attribute `name`. Attributes that the row lacks are removed.
void fillFrom(pugi::xml_node goods, pugi::xml_node ability) {
    std::vector<pugi::xml_attribute> missing;
    for (pugi::xml_attribute attribute : ability.child("shuxing").attributes()) {
        std::string value = attribute.value();
        if (!value.starts_with("*")) continue;
        std::string name = value == "*" ? attribute.name() : value.substr(1);
        pugi::xml_attribute found;
        for (const char* part : {"shuxing", "fire", "anim"})
            if (!found) found = goods.child(part).attribute(name.c_str());
        if (found) attribute.set_value(found.value());
        else missing.push_back(attribute);
    }
    for (pugi::xml_attribute attribute : missing) ability.child("shuxing").remove_attribute(attribute);
    if (pugi::xml_node whole = ability.child("xishu"); std::string_view(whole.text().get()) == "*") {
        ability.insert_copy_before(goods.child("xishu"), whole);
        ability.remove_child(whole);
    }
}

/// Gives all goods their abilities: their own, or else those of their kind.
void expandAbilities(pugi::xml_node root, pugi::xml_node goods) {
    std::map<std::string, pugi::xml_node> kinds;
    for (pugi::xml_node kind : root.children("kind"))
        for (const std::string& type : split(kind.attribute("types").value(), " ")) kinds[type] = kind;
    pugi::xml_node props = root.child("props");
    for (pugi::xml_node row : goods.children()) {
        const char* id = row.attribute("id").value();
        pugi::xml_node own = props.find_child_by_attribute("id", id);
        if (auto kind = kinds.find(row.attribute("type").value()); !own && kind != kinds.end()) {
            own = props.append_child("prop");
            own.append_attribute("id").set_value(id);
            for (pugi::xml_node ability : kind->second.children()) own.append_copy(ability);
        }
        for (pugi::xml_node ability : own.children()) fillFrom(row, ability);
    }
    while (root.remove_child("kind")) {}
}

/// Replaces "*" in a map's lists of models and materials by the names of all its parts or textures.
void fillMaps(pugi::xml_node maps, const Scenery& scenery) {
    for (pugi::xml_node map : maps.children()) {
        std::string key = map.attribute("key").value();
        auto fill = [&](const char* child, const std::vector<std::string>& names) {
            pugi::xml_attribute values = map.child(child).attribute("values");
            if (std::string_view(values.value()) == "*") values.set_value(join(names, " ").c_str());
        };
        fill("models", scenery.parts(key));
        fill("materials", scenery.textures(key));
    }
}

} // namespace

std::string makeTable(const fs::path& sources, const Tables& tables, std::string_view path) {
    pugi::xml_document document;
    document.append_copy(tables.root(path));
    if (path == "ability/abilities") expandAbilities(document.document_element(), tables.root("props/props"));
    if (path == "roomConfig") fillMaps(document.document_element().child("maps"), Scenery(sources / "models"));
    strip(document.document_element());
    std::ostringstream text;
    document.save(text, "", pugi::format_raw | pugi::format_no_declaration);
    return text.str();
}

/// Adds each table as one compressed document, and other files as they are.
void makeTables(const fs::path& sources, const Tables& tables, ResourceTree& tree) {
    for (const Tables::Table& table : tables.all())
        tree.addConfig(table.path, tree.keepPacked(makeTable(sources, tables, table.path)));
    for (auto& entry : fs::recursive_directory_iterator(sources / "tables")) {
        if (!entry.is_regular_file() || entry.path().extension() == ".xml") continue;
        fs::path path = fs::relative(entry.path(), sources / "tables").replace_extension();
        tree.addConfig(path.string(), tree.keep(readFile(entry.path())));
    }
}
