/*
 * Draws the bomb and the tool while the local player has them, and shows a tip for two seconds
 * when planting or defusing begins. update takes the tool from the player's battle data, draws,
 * and then runs down the tip's time. The tip itself belongs to the battle's uiManager, so this
 * class has to close it again.
 */
#include "battle/render/hud/BombView3D2.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "battle/render/overlay/QMBattleTextTipWidget.h"
#include "battle/render/QMRenderThread.h"
#include "config/LanManager.h"
#include "constants/OverlayConstants.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/loop/Clock.h"

namespace qm {

static Ref<Image2D> picture(const char* name) {
    return OverlayTextureAtlasManager::picture(OverlayTextureAtlasManager::FULL_SCREEN_EFFECT, name);
}

void BombBombView3D2::initResource() {
    _bombImage = picture("c4");
    _toolImage = picture("tool");
}

void BombBombView3D2::start() {
    Placing::left(_bombImage, 0, OverlayConstants::s().VIEW_Y / 2);
    Placing::left(_toolImage, 0, OverlayConstants::s().VIEW_Y / 2 - 100);
}

void BombBombView3D2::update() {
    // Without a local player the last value stays.
    if (const Ref<QMRenderPlayer>& local = BattleLink::info().localPlayer) hasTool = local->playerBattleVo->c4Tool;
    // Draws in each update without waiting for _needRender, because blinking depends on the clock
    // and not on a change of state.
    render();
    if (_tipTextLife <= 0) return;
    _tipTextLife -= OverlayUIManager::instance().deltaTime;
    // Runs once for a tip: from then on the life is not above 0 and update returns earlier, so a
    // text shown later by others is not closed.
    if (_tipTextLife <= 0) BattleLink::thread().uiManager->topTextTip->closeText();
}

/// At a bomb site the bomb's picture blinks.
void BombBombView3D2::render() {
    constexpr int64_t blink = 500;
    _quadBatch->reset();
    // Odd half seconds show the bomb: 1700 / 500 gives 3, so it is drawn, while 1200 / 500 gives 2
    // and hides it. Away from a site it is steady.
    if (isSelf && (!isInPlantArea() || Clock::runtimeMs() / blink % 2 == 1)) addImage(_bombImage);
    if (hasTool) addImage(_toolImage);
}

void BombBombView3D2::showText(int32_t key) {
    constexpr double life = 2000;
    constexpr int32_t planting = 1;
    // A second call during a tip starts the time again.
    _tipTextLife = life;
    BattleLink::thread().uiManager->topTextTip->showText(
        text(key == planting ? "btl_bomb_plant_tip" : "btl_bomb_remove_tip"), QMBattleTextTipWidget::COLOR,
        QMBattleTextTipWidget::outline());
}

} // namespace qm
