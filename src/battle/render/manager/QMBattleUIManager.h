#pragma once
#include "mvc/base/ModelAccess.h"
#include "platform/core/Value.h"
#include "platform/data/HashMap.h"

#include <cstdint>
#include <string>
#include <vector>

class Event;

namespace qm {

namespace battleOverlay {
class LevelUpView;
}

class BattleChatView;
class ChallengeRecordView;
class ComplaintView;
class Confirm;
class EscView2;
class EvilTipView;
class FullscreenTipView;
class KeyTutorial;
class MobileSetViewInBattle;
class PackageView;
class PackageVO;
class QMBattlePointNameWidget;
class QMBattleTextTipWidget;
class QMBattleVanishTextTip;
class QMBattleWidget;

/// What lies on the stage over a battle's picture: tips, chat, escape menu, choice of packs. One object serves all
/// battles.
class QMBattleUIManager : public Object, private ModelAccess {
public:
    QMBattleUIManager();
    ~QMBattleUIManager() override;

    // --- A battle ------------------------------------------------------------------------------------------------
    void init();
    void dispose();
    void update(double deltaTime); // call it for each frame that was read; `deltaTime` in units of 50 ms
    void onResize();
    void showKeyLessons(); // explains the keys to invited players and beginners; call it once the battle is visible

    // --- How much of the stage the 3D view fills: 0 all, 1 and 2 less --------------------------------------------
    int32_t viewLevel() const { return _viewLevel; }
    void setViewLevel(int32_t level);
    int32_t lastFps = 60; // as measured last

    // --- What is on the stage; outside of a battle nothing gets there --------------------------------------------
    void addWidget(const Ref<QMBattleWidget>& widget, int32_t index = -1);
    void removeWidget(const Ref<QMBattleWidget>& widget);

    const Ref<QMBattleVanishTextTip> vanishTextTip;
    const Ref<QMBattleTextTipWidget> bottomTextTip, topTextTip, mobileShakeTextTip;
    const Ref<QMBattlePointNameWidget> pointName;

    // --- The escape menu and what it leads to --------------------------------------------------------------------
    void showEsc(); // opens the menu, or closes it and what it has opened
    bool isShowEsc() const { return _isShowEsc; }
    bool needsPointer() const { return _isShowEsc || survivalRebornTip; } // for buttons on the screen
    void showComplaint();
    const Ref<ComplaintView>& complaintView() const { return _complaintView; } // empty until it was shown
    void disposeComplaint();                                                   // back to the escape menu
    void disposeBattleTool(); // closes the settings, back to the escape menu
    void settingsClosed();    // call it when the desktop lobby's settings close

    // --- Chat ----------------------------------------------------------------------------------------------------
    Ref<BattleChatView> battleTalkView; // empty outside of a battle
    void showChatView();
    void updateChatView(const std::string& content, int32_t status, const std::string& fromName,
                        bool isFromBox = false);
    void broadcastChatMsg(const std::string& content, int32_t status);

    // --- The choice of a weapon pack -----------------------------------------------------------------------------
    Ref<PackageView> packageView(); // made when it is first asked for
    void showPackage();
    void changePackage(int32_t index); // 1 to 5; the logic worker may refuse
    void disposePackage();
    void hidePackage() { disposePackage(); }
    void swapPackage(int32_t index); // sets the pack that "OK" will choose, 1 to 5

    // --- What only some kinds of battle show ---------------------------------------------------------------------
    void showSwapPkTip(int32_t type = 1);
    void showChallengeRecord(int32_t srcRecord, int32_t newRecord);
    void showRebornTip();
    void disposeRebornTip();
    void showLevelUpView(int32_t fireRateLevel, int32_t attackAddLevel, int32_t reloadSpeedLevel,
                         int32_t moveSpeedLevel, int32_t bombNumLevel);
    void disposeLevelUpView();
    void evilCountdown(int64_t startTime); // counts down ten seconds from `startTime`, runtime ms
    void showFsTip();
    void disposeFsTip();

private:
    void readViewLevel();
    void refreshGpuStageView();
    void measureFps();

    // --- The escape menu -----------------------------------------------------------------------------------------
    void showEsc2(bool isTrain, bool isLadder, bool canSue, int32_t point, bool showInvite = false);
    void disposeEsc(); // hides the menu, and the battle goes on
    void hideEsc();    // hides the menu while the settings or the form for reports are open
    void showEscAgain();
    void resizeEsc();
    void resizeComplaint();
    void onEscCancel(), onEscSet(), onEscInvite(), onEscExit();
    std::string inviteLink() const;

    // --- Chat ----------------------------------------------------------------------------------------------------
    void resizeChatView();
    void disposeChatView();
    void onChatSend(Event& event);
    void onChatTooFast(), onChatLowLevel();

    // --- Packs ---------------------------------------------------------------------------------------------------
    Ref<PackageView> makePackageView();
    void showPackage2(const HashMap<Ref<PackageVO>>& weapons);
    void resizePackage();

    // --- Single kinds of battle ----------------------------------------------------------------------------------
    void onBuyLife();
    void disposeChallengeRecord();
    void disposeEvilTip();
    void disposeKeyLessons();

    std::vector<Ref<QMBattleWidget>> _widgetPool; // the widgets on the stage, in the order in which they were added
    bool _inBattle = false;
    int32_t _viewLevel = 1;

    bool _isShowEsc = false;
    Ref<EscView2> _esc;
    Ref<ComplaintView> _complaintView; // made once and kept for later battles
    Ref<MobileSetViewInBattle> battleToolView;
    Ref<PackageView> _packageView;
    Ref<Confirm> survivalRebornTip;
    Ref<battleOverlay::LevelUpView> levelUpView;
    Ref<EvilTipView> evilTipView;
    Ref<ChallengeRecordView> challengeRecord; // closes by itself after a few seconds, even if the battle is over
    Ref<FullscreenTipView> fullscreenTipView;
    Ref<KeyTutorial> _keyLessons;

    int32_t _refreshFpsFrames = 0;
    int64_t _refreshFpsTime = 0, _lastFpsTime = 0;
};

} // namespace qm
