/*
 * Holds four factors of a character, each the product of a permanent base and a temporary bonus.
 * init() gives each one a timer, which upgrade() restarts and whose completion sets the bonus back
 * to 1 and shows a tip. So init() must run before any temporary upgrade. levelSync() stores levels
 * without changing the factors.
 */
#include "battle/logic/model/ability/characterAbility/QMBattlePveAbility.h"

#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/logic/sound/QMBattleSystemEffectSound.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "platform/loop/Timer.h"
#include "zgamenet/logicServerData/Pve.h"

namespace qm {

QMBattlePveAbility::QMBattlePveAbility() = default;
QMBattlePveAbility::~QMBattlePveAbility() = default;

void QMBattlePveAbility::init() {
    // Stops the timers of an earlier init() before they are replaced.
    dispose();
    const auto prepare = [](Multiplier& multiplier, const Function<void()>& end) {
        multiplier.timer = make<Timer>(DEFAULT_DURATION, 1);
        multiplier.timer->addEventListener(Timer::TIMER_COMPLETE, end);
    };
    prepare(_firingRate, bind(this, &QMBattlePveAbility::onFiringRateEnd));
    prepare(_harmfulness, bind(this, &QMBattlePveAbility::onHarmfulnessEnd));
    prepare(_reloadRate, bind(this, &QMBattlePveAbility::onReloadRateEnd));
    prepare(_moveSpeed, bind(this, &QMBattlePveAbility::onMoveSpeedEnd));
}

void QMBattlePveAbility::dispose() {
    for (Multiplier* multiplier : {&_firingRate, &_harmfulness, &_reloadRate, &_moveSpeed}) {
        if (multiplier->timer) multiplier->timer->stop();
        multiplier->timer = nullptr;
    }
}

void QMBattlePveAbility::upgrade(Multiplier& multiplier, int32_t value, int32_t duration) {
    // A value of 150 with duration 0 sets the base to 1.5. A later 120 with a positive duration
    // sets the bonus to 1.2, and the factor is 1.8 until the timer ends.
    if (duration <= 0) {
        multiplier.base = value / 100.0;
        return;
    }
    multiplier.bonus = value / 100.0;
    // A second bonus replaces the first instead of adding to it, and resetting the timer gives it
    // the full time.
    multiplier.timer->reset();
    multiplier.timer->start();
}

void QMBattlePveAbility::endBonus(Multiplier& multiplier, const char* tip) {
    QMUIDataCollector::show<VanishTextTipShowData>(tip);
    multiplier.bonus = 1;
}
void QMBattlePveAbility::onFiringRateEnd() { endBonus(_firingRate, "shengcun_shootbootover"); }
void QMBattlePveAbility::onHarmfulnessEnd() { endBonus(_harmfulness, "shengcun_attupover"); }
void QMBattlePveAbility::onReloadRateEnd() { endBonus(_reloadRate, "shengcun_reloadupover"); }
void QMBattlePveAbility::onMoveSpeedEnd() { endBonus(_moveSpeed, "shengcun_movebootover"); }

void QMBattlePveAbility::levelSync(const Ref<AttributeSync>& data) {
    // Compared before the levels are overwritten. The sound plays once even if several rise, and
    // not at all if they only fall.
    if (data->stLv > firingRateLevel || data->akLv > harmfulnessLevel || data->rlLv > reloadRateLevel ||
        data->mvLv > moveSpeedLevel)
        QMBattle::getInstance()->soundController->btlSysEffectSound->playPveUpgrade();
    firingRateLevel = data->stLv;
    harmfulnessLevel = data->akLv;
    reloadRateLevel = data->rlLv;
    moveSpeedLevel = data->mvLv;
}

} // namespace qm
