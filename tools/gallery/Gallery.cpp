/*
 * Loads the sample skins as one bundle and sets up the pages behind a row of tabs. Each page sends
 * "heard" events, whose words the gallery writes into its own text field. The skins have to be
 * loaded before a gallery is made, as it asks for one by name.
 */
#include "tools/gallery/Gallery.h"

#include "platform/core/Text.h"
#include "platform/display/skin/Symbols.h"
#include "platform/display/tree/TextField.h"
#include "tools/content/ResourceTree.h"
#include "tools/content/SkinSources.h"
#include "uikit/component/Slice.h"
#include "uikit/component/TextTab.h"
#include "uikit/Font.h"

namespace qm {

RECORD_TABLE(Gallery)

void Gallery::loadSkins() {
    const auto root = contentFolder();
    const SkinSources sources(root);
    SymbolMap symbols = sources.pack("uiReel");
    // A name found in both packs keeps these later bytes; blocks of gallery.skin replace either.
    for (const auto& [name, bytes] : sources.pack("VDMobile")) symbols[name] = bytes;
    std::string block;
    auto take = [&] {
        // The second word of a block's first line may expand to several names, which all get the
        // whole block. A block without one, like the empty one before the first symbol, is
        // dropped.
        if (const auto words = split(trim(block.substr(0, block.find('\n'))), " "); words.size() > 1)
            for (const std::string& name : expandNames(words[1]))
                symbols[name] = make<ByteArray>(std::string_view(block));
        block.clear();
    };
    for (const std::string& line : split(readFile(root.parent_path() / "tools/gallery/gallery.skin"), "\n")) {
        if (line.starts_with("symbol ") || line.starts_with("bitmap ")) take();
        if (!line.starts_with("#")) block += line + "\n";
    }
    // No further header follows the last block, so it is taken here.
    take();
    Symbols::instance().load("gallery", Bundle::write(symbols), {});
    Font::fill([](const std::string& name) { return Symbols::instance().bitmap(name); });
}

Gallery::Gallery() : BaseObject("gallery.Gallery", true, true) {}

void Gallery::built() {
    std::vector<Ref<DisplayObject>> pages{makeButtonsPage(), makeListsPage(), makeValuesPage(), makeWidgetsPage(),
                                          makeRoomsPage()};
    for (auto& page : pages) {
        page->setY(96);
        page->addEventListener("heard", bind(this, &Gallery::onHeard));
        add(page);
    }
    pages.back()->setY(-56); // a whole screen: its upper strip is free
    pages_ = make<Slice>(pages);
    // In the order of `pages`, since a tab's index goes straight to the slice.
    tabs->setLabels({"按钮", "列表", "数值与文字", "代码部件", "房间"});
    tabs->selectedHandler = bind(pages_, &Slice::setIndex);
    tabs->setIndex(0);
}

void Gallery::onHeard(Event& event) { heard->setText(static_cast<HeardEvent&>(event).text); }

} // namespace qm
