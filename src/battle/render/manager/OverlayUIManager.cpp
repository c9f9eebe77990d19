#include "battle/render/manager/OverlayUIManager.h"

#include "battle/render/hud/AimCrossView3D2.h"
#include "battle/render/hud/AttackSourceView3D2.h"
#include "battle/render/hud/BombView3D2.h"
#include "battle/render/hud/BottomView3D2.h"
#include "battle/render/hud/ChangeTypeView3D2.h"
#include "battle/render/hud/FullScreenTextView3D2.h"
#include "battle/render/hud/PlayerListView3D2.h"
#include "battle/render/hud/ProgressBarView3D2.h"
#include "battle/render/hud/RadarView3D2.h"
#include "battle/render/hud/SniperAimCrossView3D2.h"
#include "battle/render/hud/TacticsMapView3D2.h"
#include "battle/render/hud/TechStatisticView3D2.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Layer2D.h"

namespace qm {

OverlayUIManager& OverlayUIManager::instance() { return perWorker<OverlayUIManager>(); }

void OverlayUIManager::start(const Ref<Stage>&) {
    layer_ = make<Layer2D>();
    layer_->setDesignSize(OverlayConstants::s().VIEW_X, OverlayConstants::s().VIEW_Y);
    layer_->start();
}

// --- The items ---------------------------------------------------------------------------------------------------

Ref<FlashbangView3D2> OverlayUIManager::flashbang() const { return {}; }
Ref<RadarView3D2> OverlayUIManager::radar() const { return _itemsDic.getValue("Radar").as<RadarView3D2>(); }
Ref<BottomView3D2> OverlayUIManager::bottom() const { return _itemsDic.getValue("Bottom").as<BottomView3D2>(); }
Ref<BottomWeaponView3D2> OverlayUIManager::bottomWeapon() const { return {}; }
Ref<ScoreBoardView3D2> OverlayUIManager::scoreBoard() const { return {}; }
Ref<KillInformationListView3D2> OverlayUIManager::killInformationList() const { return {}; }
Ref<AimCrossView3D2> OverlayUIManager::aimCross() const { return _itemsDic.getValue("AimCross").as<AimCrossView3D2>(); }
Ref<AttackSourceView3D2> OverlayUIManager::attackSource() const {
    return _itemsDic.getValue("AttackSource").as<AttackSourceView3D2>();
}
Ref<SniperAimCrossView3D2> OverlayUIManager::sniperAimCross() const {
    return _itemsDic.getValue("SniperAimCross").as<SniperAimCrossView3D2>();
}
Ref<ProgressBarView3D2> OverlayUIManager::progressBar() const {
    return _itemsDic.getValue("ProgressBar").as<ProgressBarView3D2>();
}
Ref<BombView3D2> OverlayUIManager::bomb() const { return _itemsDic.getValue("Bomb").as<BombView3D2>(); }
Ref<PlayerListView3D2> OverlayUIManager::playerList() const {
    return _itemsDic.getValue("PlayerList").as<PlayerListView3D2>();
}
Ref<PlayerRankView3D2> OverlayUIManager::playerRank() const { return {}; }
Ref<TechStatisticView3D2> OverlayUIManager::techStatistic() const {
    return _itemsDic.getValue("TechStatistic").as<TechStatisticView3D2>();
}
Ref<FullScreenTextView3D2> OverlayUIManager::fullScreenText() const {
    return _itemsDic.getValue("FullScreenText").as<FullScreenTextView3D2>();
}
Ref<TacticsMapView3D2> OverlayUIManager::tacticsMap() const {
    return _itemsDic.getValue("TacticsMap").as<TacticsMapView3D2>();
}
Ref<EffectView3D2> OverlayUIManager::effect() const { return {}; }
Ref<ChangeTypeView3D2> OverlayUIManager::changeType() const {
    return _itemsDic.getValue("ChangeType").as<ChangeTypeView3D2>();
}
Ref<DamageShowView3D2> OverlayUIManager::damageShow() const { return {}; }

// --- There are none yet: nothing shows -----------------------------------------------------------------------------

void OverlayUIManager::init() {}
void OverlayUIManager::destory() {}
void OverlayUIManager::update() {}
void OverlayUIManager::resize() {}
void OverlayUIManager::show() {}
void OverlayUIManager::hide() {}
void OverlayUIManager::canShow(bool) {}
void OverlayUIManager::hitTestLeft(SimpleTouch&) {}
void OverlayUIManager::hitTestRight(SimpleTouch&) {}
void OverlayUIManager::cameraChanged(int32_t) {}
void OverlayUIManager::cameraResolutionChanged(int32_t, double, double) {}
void OverlayUIManager::updateHp(int32_t, int32_t, int32_t, int32_t, bool) {}
void OverlayUIManager::updateBullets(int32_t, int32_t) {}
void OverlayUIManager::updateAmmoWeapon(int32_t, int32_t, int32_t, int32_t) {}
void OverlayUIManager::updateAce(bool, bool) {}
void OverlayUIManager::updateKillIcon(int32_t, bool, int32_t) {}
void OverlayUIManager::changeTo(int32_t) {}
void OverlayUIManager::setBattleUIVisible(bool) {}
void OverlayUIManager::showFlash(double, double, double, uint32_t, const std::string&) {}
void OverlayUIManager::showSkillEffect(double, bool) {}
void OverlayUIManager::showPlayerList() {}
void OverlayUIManager::updateFPS(int32_t) {}
void OverlayUIManager::showScoreBoard(int32_t, const std::string&, const std::string&) {}
void OverlayUIManager::updateScoreBoard(int32_t, int32_t, int32_t) {}
void OverlayUIManager::swapSide() {}
void OverlayUIManager::appendKillText(const std::string&, uint32_t, const std::string&, uint32_t, const std::string&,
                                      const std::string&, int32_t) {}
void OverlayUIManager::updateTechStatistic(const std::string&, const std::string&, int32_t,
                                           const List<Ref<DamageOrKillData>>&) {}
void OverlayUIManager::showEndTip(int32_t) {}
void OverlayUIManager::updateBoxes(const std::vector<double>&, const std::vector<double>&,
                                   const std::vector<int32_t>&) {}
void OverlayUIManager::showDamage(const std::string&, double, double, double) {}
void OverlayUIManager::updateTop(const List<Value>&) {}
void OverlayUIManager::updateMoney(int32_t) {}
void OverlayUIManager::collideWall(bool) {}
void OverlayUIManager::addEvilSkill(const std::string&, double) {}
void OverlayUIManager::startCoolDown(double) {}
void OverlayUIManager::humanLevelUp(double) {}
void OverlayUIManager::updateLastSkillTime(int32_t) {}
void OverlayUIManager::setDamagePersent(double) {}
void OverlayUIManager::showList(const Ref<ChangeType>&, double) {}
void OverlayUIManager::showkillImage(int32_t) {}
void OverlayUIManager::updatePlayerRank(int32_t, int32_t) {}
void OverlayUIManager::updateRaceEliminate(int32_t) {}

} // namespace qm
