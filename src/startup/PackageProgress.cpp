/*
 * Draws a framed bar with a line of text below it. The shapes are drawn once, at full size, by the
 * constructor; after that show() only scales the fill and rewrites the text. centre() goes by the
 * bar's size and leaves the text out.
 */
#include "startup/PackageProgress.h"

#include "constants/LanguageConstants.h"
#include "platform/core/Log.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"

namespace qm {

namespace {
constexpr double WIDTH = 721, HEIGHT = 21, FILL_WIDTH = 715, FILL_HEIGHT = 15;
constexpr uint32_t EDGE = 0x3A4756, WELL = 0x0D1217, MAIN = 0xF2A93B, INK = 0xE9EEF3;
} // namespace

PackageProgress::PackageProgress() : fill_(make<Sprite>()), text_(make<TextField>("", TextFormat{.colour = INK})) {
    graphics().fill(EDGE);
    graphics().rect({0, 0, WIDTH, HEIGHT});
    graphics().fill(WELL);
    graphics().rect({2, 2, WIDTH - 4, HEIGHT - 4});
    fill_->graphics().fill(MAIN);
    fill_->graphics().rect({0, 0, FILL_WIDTH, FILL_HEIGHT});
    // 715 of 721 leaves 3 on each side: 2 for the edge and 1 of the well.
    fill_->setPosition(3, 3);
    fill_->setScaleX(0);
    add(fill_);
    text_->setAutoSize(AutoSize::left);
    text_->setY(HEIGHT + 10);
    add(text_);
}

void PackageProgress::show(double loaded, double total) {
    // Fractions are cut off: 2 of 3 gives 66, and a scale of 0.66.
    const int32_t percent = toInt32(loaded * 100 / total);
    fill_->setScaleX(percent / 100.0);
    text_->setText(LanguageConstants::getText(LanguageConstants::KEY_LoadMainReel) + ": " + toText(percent) + "%");
    // After setText, because the width follows the text.
    text_->setX((WIDTH - text_->width()) / 2);
    Log::debug(toText(loaded) + "\t" + toText(total));
}

void PackageProgress::centre(const Ref<Stage>& stage) {
    setPosition((stage->stageWidth() - WIDTH) / 2, (stage->stageHeight() - HEIGHT) / 2);
}

} // namespace qm
