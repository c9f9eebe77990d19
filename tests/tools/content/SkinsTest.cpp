/*
 * Checks the skins in the content folder: the checker must report no faults, symbols must be found
 * in the bundles packed from the sources, and a scratch skin shows how text sizes are judged.
 */
#include "platform/display/skin/Symbols.h"
#include "tools/content/commands.h"
#include "tools/content/SkinSources.h"

#include <gmock/gmock.h>

TEST(Skins, HaveNoFaults) { EXPECT_EQ(check({"content"}), 0) << "see the lines above"; }

TEST(Skins, AreMadeFromTheirBundles) {
    SkinSources sources("content");
    Symbols& symbols = Symbols::instance();
    for (const std::string& key : sources.bundles()) symbols.load(key, Bundle::write(sources.pack(key)), [](bool) {});
    for (auto& [name, skin] : sources.skins())
        EXPECT_TRUE(skin->lines.word(0) != "symbol" || skin->bundle == "pictures" || symbols.clip(name)) << name;
    EXPECT_TRUE(symbols.clip("ui.AlertInputPopup")->child("btnOk.txtLabel"));
}

TEST(Skins, RefuseUnknownTextSizes) {
    SkinSources sources("content");
    const size_t before = sources.faults.size();
    // Both skins differ in the size alone, and exactly one further fault is expected.
    for (const char* size : {"hudMid", "hudMiddle"}) {
        sources.setScratch("symbol drawn 40x40\n  -  text  *x*  center " + std::string(size) + "  \"5\"\n");
        layOutSkin(sources, "drawn");
    }
    EXPECT_EQ(sources.faults.size(), before + 1);
}
