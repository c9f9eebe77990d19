#include "tools/content/commands.h"
#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"
#include "tools/content/Tables.h"

#include "platform/core/Errors.h"

void buildTree(const std::filesystem::path& sources, const std::filesystem::path& folder, bool pictures) {
    ResourceTree tree(folder);
    Tables tables(sources / "tables");
    makeTables(sources, tables, tree);
    makeRows(sources, tree);
    makeLanguage(sources, tables, tree);
    makeSkins(sources, tree);
    makePackages(sources, tables, tree);
    makeSounds(sources, tree);
    (void)pictures;
    tree.finish();
}

int build(const Words& words) {
    if (words.size() != 2) throw ArgumentError("from which sources, into which folder?");
    buildTree(words[0], words[1]);
    return 0;
}
