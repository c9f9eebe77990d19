/*
 * Draws a white bubble with an arrow around a text and places it beside a control. `setData` must
 * come before `setPosition`, which reads the size of the drawn bubble; `show` then adds it to the
 * stage and `hide` takes it off.
 */
#include "mvc/ui/common/components/TextTip.h"

#include "mvc/ui/common/places.h"
#include "mvc/ui/UIManager.h"
#include "platform/core/PerWorker.h"
#include "platform/display/tree/Shape.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"

namespace qm {

TextTip& TextTip::instance() {
    struct Held {
        Ref<TextTip> tip = make<TextTip>();
    };
    return *perWorker<Held>().tip;
}

TextTip::TextTip() : BaseObject(nullptr, false), ground_(make<Shape>()) {
    text_ = make<TextField>("", TextFormat{.size = 16, .align = TextAlign::centre});
    text_->setMultiline(true);
    text_->setAutoSize(AutoSize::left);
    text_->pointer = false;
    add(ground_);
    add(text_);
}

void TextTip::setData(const Value& text) {
    text_->setText(text.toText());
    const double width = std::trunc(text_->width()), height = text_->height();
    Graphics& ground = ground_->graphics();
    ground.clear();
    ground.fill(0xFFFFFF);
    // The bubble is 6 wider than the text, and the arrow hangs from its middle: for a text of 100
    // x 20 the bubble is 106 x 23, with the arrow's tip at (53, 29).
    ground.roundRect({0, 0, text_->width() + 6, height + 3}, 10);
    ground.moveTo({width / 2 - 2, height + 3});
    ground.lineTo({width / 2 + 8, height + 3});
    ground.lineTo({width / 2 + 3, height + 9});
    ground.endFill();
}

void TextTip::setPosition(int x, int y, int width, int height) {
    const double scale = UIManager::instance().lobbyScale() * places::SCALE;
    setScale(scale);
    // With a height of 29 and a scale of 1.5, the bubble starts 51 above the control. At y = 40
    // this gives -11, off the stage, so it goes below.
    const double above = y - (ground_->height() + 5) * scale;
    setX(x + (width - ground_->width() * scale) * 0.5);
    setY(above < 0 ? y + height + 10 * scale : above);
}

void TextTip::show() {
    if (const Ref<Stage>& stage = UIManager::instance().stage()) stage->add(Ref<TextTip>(this));
}

} // namespace qm
