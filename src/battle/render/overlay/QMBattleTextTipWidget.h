#pragma once
#include "battle/render/overlay/QMBattleWidget.h"

#include <string>

class TextField;

namespace qm {

/// A text that stays until it is closed, or the battle ends.
class QMBattleTextTipWidget : public QMBattleWidget {
public:
    static constexpr uint32_t COLOR = 0x22AA77;
    static std::vector<Filter> outline(); // black, so that letters can be read on any part of the picture
    QMBattleTextTipWidget();
    ~QMBattleTextTipWidget() override;

    void showText(const std::string& val, uint32_t color = COLOR, const std::vector<Filter>& filter = {},
                  int32_t size = 30);
    void closeText();
    void dispose() override { closeText(); }

protected:
    /// Centres the text horizontally. `height`: how far down the text's middle is placed, as a share of the stage's
    /// height.
    void place(double height);
    const Ref<TextField> textField;
};

class QMBattleTopTextTipWidget : public QMBattleTextTipWidget {
public:
    void onResize() override { place(0.3); }
};
class QMBattleBottomTextTipWidget : public QMBattleTextTipWidget {
public:
    void onResize() override { place(0.8); }
};
/// A tip at the right edge of the screen.
class QMBattleMoblieShakeTextTipWidget : public QMBattleTextTipWidget {
public:
    void onResize() override;
};

} // namespace qm
