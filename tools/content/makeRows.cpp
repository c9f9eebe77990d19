#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"

#include "platform/core/Errors.h"
#include "platform/data/Json.h"
#include "platform/data/ObjectCodec.h"

#include <set>

namespace fs = std::filesystem;

namespace {

/// Rows by name; the rows of a list are named by their numbers, from 0.
Value rowsByName(const Value& rows) {
    if (!rows.isList()) return rows;
    Value named = Value::record();
    for (int i = 0; i < rows.size(); ++i) named.set(std::to_string(i), rows.at(i));
    return named;
}

} // namespace

/// Adds the JSON files of content/rows, encoded by `encodeObject` but not compressed. The table `configResource` lists
/// them all.
void makeRows(const fs::path& sources, ResourceTree& tree) {
    std::set<fs::path> files;
    for (auto& entry : fs::directory_iterator(sources / "rows"))
        if (entry.path().extension() == ".json") files.insert(entry.path());

    std::string list = "<resources><data>\n";
    for (const fs::path& file : files) {
        std::string name = file.stem().string();
        Value rows;
        try {
            rows = json::parse(readFile(file));
        } catch (const Error& error) { throw FormatError(file.string() + ": " + error.what()); }
        tree.addConfig("rows/" + name, tree.keep(encodeObject(rowsByName(rows))->toString()));
        list += "<resource id=\"" + name + "\" url=\"rows/" + name + ".qmdt\"/>\n";
    }
    tree.addConfig("configResource", tree.keepPacked(list + "</data></resources>\n"));
}
