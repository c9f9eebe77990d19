#pragma once
#include "mvc/ui/menu/IMenuView.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class TextButton;
class TextMaskButton;
class VipButton;

/// The buttons above all screens of the desktop lobby. Each click sends a `MenuEvent`. While the player is ready or
/// searches for a match, the buttons are locked, and a click shows why.
class MorvaneMenuView : public BaseObject, public IMenuView {
public:
    static constexpr int32_t DISABLE_TIP_ROOM = 0, DISABLE_TIP_LADDER = 1, DISABLE_TIP_TEAM = 2;
    MorvaneMenuView() : BaseObject("ui.morvane.MenuPanel", true, true) {}

    void destroy() override { BaseObject::destroy(); }
    void setStatus(bool value) override;
    void setDisableTip(int32_t value) override { _disableTip = value; }
    void refreshMail(const List<Value>& mails) override;
    void swapBtnStatus() override;
    void selectedIndex(int32_t index) override;
    void showNewItem(bool value) override;
    void showNewMission(bool value) override;
    void missionShine() override { shine(_missionShine); }
    void teamShine() override { shine(_teamShine); }
    void showPlatform(); // shows the messaging platform's buttons, as far as they are meant for this player
    void missionNoShine();
    void teamNoShine();
    void tick(uint32_t interval) override;

    void showName() override;

    // Nothing to do: this menu shows neither the player's name nor his picture and boosts.
    void resetInfo() override {}
    void refreshBuff() override {}
    void resetHead() override {}

    Ref<TextMaskButton> btnPlayerInfo, btnWarehouse, btnStore, btnMission, btnActivity, btnShooting, btnBattleGroup;
    Ref<Button> btnReturn, btnRank, btnAchievement, btnMail, btnSetting;
    Ref<Button> btnBindChirp, btnChirpService, btnAmber; // of the messaging platform
    Ref<Sprite> mailAlert, logo;
    Ref<VipButton> btnVip;              // removed when the menu is built
    Ref<Button> btnCharge;              // unseen, as it does nothing
    Ref<TextButton> btnDownMicroClient; // hidden, too
    RECORD(MorvaneMenuView, (BaseObject),
           (btnPlayerInfo, btnWarehouse, btnStore, btnMission, btnActivity, btnShooting, btnBattleGroup, btnReturn,
            btnRank, btnAchievement, btnMail, btnSetting, btnBindChirp, btnChirpService, btnAmber, mailAlert, logo,
            btnVip, btnCharge, btnDownMicroClient))

protected:
    void built() override;

private:
    void onButton(const Ref<Button>& button, const char* event);
    void onMail();
    void tellWhyLocked();
    void unselect();
    void lockClosed();
    void leaveOutVip();
    void shine(bool& which);
    void noShine(bool& which, const Ref<DisplayObject>& button);
    void mark(Ref<Sprite>& icon, const Ref<DisplayObject>& button, bool on);

    bool _disable = false;
    int32_t _disableTip = DISABLE_TIP_ROOM;
    double _glow = 6; // blur of the buttons' glow, in pixels
    bool _glowBlink = false;
    bool _missionShine = false, _teamShine = false;
    Ref<Sprite> _newIcon, _newMission;
};

} // namespace qm
