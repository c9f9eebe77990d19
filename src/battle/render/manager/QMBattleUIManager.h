#pragma once
#include "mvc/base/ModelAccess.h"

#include <cstdint>
#include <string>
#include <vector>

namespace qm {

class BattleChatView;
class BattleEvent;
class EscView2;
class MobileSetViewInBattle;
class PackageView;
class QMBattlePointNameWidget;
class QMBattleTextTipWidget;
class QMBattleVanishTextTip;
class QMBattleWidget;

/// What lies on the stage over a battle's picture: tips, chat, the escape menu, the choice of packs. One for all battles.
class QMBattleUIManager : public Object, private ModelAccess {
public:
    QMBattleUIManager();
    ~QMBattleUIManager() override;

    // --- a battle
    void init();
    void dispose();
    void update(double deltaTime); // each frame that was read, in units of 50 ms
    void onResize();

    // --- how much of the stage the 3D view fills: 0 all, 1 and 2 less
    int32_t viewLevel() const { return _viewLevel; }
    void setViewLevel(int32_t level);
    int32_t lastFps = 60; // as measured last

    // --- what is on the stage; outside of a battle nothing gets there
    void addWidget(const Ref<QMBattleWidget>& widget, int32_t index = -1);
    void removeWidget(const Ref<QMBattleWidget>& widget);

    const Ref<QMBattleVanishTextTip> vanishTextTip;
    const Ref<QMBattleTextTipWidget> bottomTextTip, topTextTip, mobileShakeTextTip;
    const Ref<QMBattlePointNameWidget> pointName;

    // --- the escape menu and what it leads to
    void showEsc(); // or closes it, with what it led to
    bool isShowEsc() const { return _isShowEsc; }
    void showComplaint();
    void disposeComplaint();  // back to the escape menu
    void disposeBattleTool(); // closes the settings, back to the escape menu

    // --- chat
    Ref<BattleChatView> battleTalkView; // empty outside of a battle
    void showChatView();
    void updateChatView(const std::string& content, int32_t status, const std::string& fromName,
                        bool isFromBox = false);

    // --- the choice of a weapon pack
    Ref<PackageView> packageView(); // made when it is first asked for
    void showPackage();
    void disposePackage();

    // --- what single kinds of battle show
    void showSwapPkTip(int32_t type = 1);
    void showChallengeRecord(int32_t srcRecord, int32_t newRecord);
    void showRebornTip();
    void disposeRebornTip();
    void showLevelUpView(int32_t fireRateLevel, int32_t attackAddLevel, int32_t reloadSpeedLevel,
                         int32_t moveSpeedLevel, int32_t bombNumLevel);
    void disposeLevelUpView();

private:
    void readViewLevel();
    void refreshGpuStageView();
    void measureFps();

    // --- the escape menu
    void showEsc2(bool isTrain, bool isLadder, bool canSue, int32_t point, bool showInvite = false);
    void disposeEsc(); // hides it, and the battle goes on
    void hideEsc();    // for what it has opened
    void showEscAgain();
    void resizeEsc();
    void onEscCancel(), onEscSet(), onEscInvite(), onEscExit();
    std::string inviteLink() const;

    std::vector<Ref<QMBattleWidget>> _widgetPool; // in the order in which they came
    bool inBattle_ = false;
    int32_t _viewLevel = 1;
    bool _isShowEsc = false;
    Ref<EscView2> _esc;
    Ref<MobileSetViewInBattle> battleToolView;
    Ref<PackageView> _packageView;

    int32_t _refreshFpsFrames = 0;
    int64_t _refreshFpsTime = 0, _lastFpsTime = 0;
};

} // namespace qm
