#pragma once
#include "battle/render/overlay/QMBattleWidget.h"
#include "platform/loop/Timer.h"

class Picture;
class TextField;
struct TextFormat;

namespace qm {

/// A text or a picture that stays for a while, then rises and fades. Also plays short animations.
class QMBattleVanishText : public QMBattleWidget {
public:
    explicit QMBattleVanishText(const TextFormat& format);
    ~QMBattleVanishText() override;

    void show(const std::string& content = {}, int32_t duration = 3000, bool html = false); // ms
    void showPic(const std::string& content = {}, int32_t duration = 3000); // by name; ignored while a picture shows
    void showBombSuccess(), showBombFail(), showHumanWin(), showEvilWin();
    void clean();
    void dispose() override;

protected:
    Ref<TextField> _textField;
    Ref<Picture> _tipPic;

private:
    void hold(int32_t duration);
    void onHeld(), onFade(), onFaded();
    void play(const char* film);
    void leaveIfEmpty();

    Ref<Timer> _lastTimer, _vanishTimer;
};

/// A text in the upper part of the screen.
class QMBattleVanishTextTip : public QMBattleVanishText {
public:
    QMBattleVanishTextTip();
    void onResize() override;
};

} // namespace qm
