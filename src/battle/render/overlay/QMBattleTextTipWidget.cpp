/*
 * Shows one line of text over the battle until `closeText` takes it away. `showText` formats the
 * field, attaches it and enters the stage, then calls `onResize`, through which each subclass
 * chooses its height with `place`.
 */
#include "battle/render/overlay/QMBattleTextTipWidget.h"

#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"

namespace qm {

QMBattleTextTipWidget::QMBattleTextTipWidget() : textField(make<TextField>()) {
    textField->setAutoSize(AutoSize::centre);
}
QMBattleTextTipWidget::~QMBattleTextTipWidget() = default;

std::vector<Filter> QMBattleTextTipWidget::outline() { return {Filter::glow(0, 1, 2, 2, 10)}; }

void QMBattleTextTipWidget::showText(const std::string& val, uint32_t color, const std::vector<Filter>& filter,
                                     int32_t size) {
    textField->setFormat({.font = "Microsoft Yahei", .size = double(size), .colour = color, .bold = true});
    textField->setText(val);
    textField->setFilters(filter);
    add(textField);
    enter();
    onResize(); // `enter` doesn't place the text if the widget is shown already
}

void QMBattleTextTipWidget::closeText() {
    textField->setText("");
    textField->leaveParent();
    leave();
}

// The height is that of the text's middle: 0.8 on a stage 600 high with a text 30 high gives y =
// 480 - 15 = 465.
void QMBattleTextTipWidget::place(double height) {
    const Ref<Stage> on = stage();
    if (!on) return;
    textField->setX((on->stageWidth() - textField->width()) / 2);
    textField->setY(on->stageHeight() * height - textField->height() / 2);
}

void QMBattleMoblieShakeTextTipWidget::onResize() {
    // Sets the height; the centred x is then replaced by one that ends at the right edge.
    place(0.8);
    if (const Ref<Stage> on = stage()) textField->setX(on->stageWidth() - textField->width());
}

} // namespace qm
