/*
 * Stacks a background, a title and a text, and sizes the background by the text scale so that
 * enlarged letters still fit. Title and text are both centred on the background's final width.
 */
#include "mvc/ui/exercise/TrainTipView.h"

#include "constants/AssetsConstants.h"
#include "constants/ClassConstants.h"
#include "loading/LoadManager.h"
#include "platform/core/Numbers.h"
#include "platform/display/tree/Picture.h"
#include "uikit/display/label/VLabel.h"
#include "uikit/display/text/VTextArea.h"

namespace qm {

static constexpr uint32_t TITLE = 0xFFC83C, CONTENT = 0xFFFFFF;

TrainTipView::TrainTipView(const std::string& title, const std::string& content) {
    const double scale = VTextArea::s().textSizeScale;
    auto ground = make<Picture>(LoadManager::getBitmapByClass("ui", std::string(ClassConstants::EXERCISE_TIP_BG),
                                                              std::string(AssetsConstants::RES_UI_KEY)));
    ground->setHeight(ground->height() * scale);
    // The extra 10 isn't scaled: a bitmap 400 wide at scale 1.5 becomes 610 wide.
    ground->setWidth(ground->width() * scale + 10);
    ground->setY(-10);
    add(ground);

    // Read after the enlargement, or the title and text would be off centre.
    const double width = ground->width();
    add(make<VLabel>(width, 35 * scale, toInt32(24 * scale), TITLE, title));
    auto text = make<VTextArea>(content, 360, 84, CONTENT, 0, "Microsoft Yahei", 18);
    text->setFilters({Filter::glow(0, 0.7, 6, 6, 10)});
    // On a width of 610, a text 360 wide starts at 125. Its top lies below the title's 35 scaled
    // units.
    text->setPosition((width - text->width()) / 2, 46 * scale);
    add(text);
}

} // namespace qm
