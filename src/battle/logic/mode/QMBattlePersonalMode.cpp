/*
 * Keeps score in battles where everybody fights alone and turns deaths into kill feed lines,
 * sounds and columns of light. One handler deals with the local player's death and another with
 * everybody else's; both raise the killer's count before calling handleKill, which redraws the
 * score from the player records. Since the scores are read from those records each time, no second
 * copy can drift apart from them. The local player's deaths in a row are counted as well: three
 * without a kill send a ShowEnemyData(true) record, and the next kill sends false.
 */
#include "battle/logic/mode/QMBattlePersonalMode.h"

#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/effect/QMBattleKillerBoard.h"
#include "battle/logic/model/player/data/QMBattlePlayerRecord.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/logic/sound/QMBattleSystemEffectSound.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "constants/BattleConstants.h"
#include "platform/scene/Node3D.h"
#include "zgamenet/logicServerData/BattleObjects.h"

namespace qm {

// In the kill feed the local player stands on side 2, everybody else on side 1.
static constexpr int32_t OTHERS = 1, SELF = 2;

static const QMBattlePlayerController& players() { return *QMBattle::getInstance()->playerController; }
static void show(const Ref<UIData>& data) { QMUIDataCollector::instance().addUIData(data); }

// --- Score -------------------------------------------------------------------------------------------------------

int32_t QMBattlePersonalMode::getSelfKills() const { return players().localPlayer->playerRecount()->totalKillCnt; }

int32_t QMBattlePersonalMode::getMaxKills() const {
    // Starting from the local player's kills covers a battle with no net players. With 5 kills
    // here and net players on 3 and 7, the result is 7.
    int32_t most = getSelfKills();
    for (const auto& [xid, player] : players().netPlayers) most = std::max(most, player->playerRecount()->totalKillCnt);
    return most;
}

void QMBattlePersonalMode::updateScoreBoard() {
    show(make<UpdateScoreBoardData>(getSelfKills(), getMaxKills(), _roundTimeLeft));
}

// The team does not matter, as scores belong to single players. Both this mode and the mode
// controller must regard the battle as running; otherwise the score board is left alone.
void QMBattlePersonalMode::handleKill(int32_t) {
    if (!_isBattleOver && !QMBattle::getInstance()->modeController->isBattleOver()) updateScoreBoard();
}

void QMBattlePersonalMode::handleBattleOver(const List<Ref<BattleResultVo>>& result) {
    show(make<ShowResultsData>(result, getMaxKills(), 0));
}

// --- Streaks: a column of light stands over their owner ----------------------------------------------------------

static void showStreak(const Ref<Node3D>& model, int32_t liansha, bool beam) {
    // Streaks below 4 show nothing. 4 and 5 get the orange column and the normal sound, 6 and
    // above the red column and the huge sound.
    if (liansha < 4 || !model) return;
    const bool huge = liansha >= 6;
    const Ref<QMBattle>& battle = QMBattle::getInstance();
    // Without the beam only the sound is played, as for the local player's own streak.
    if (beam) battle->effectController->addBeam(model, huge ? 0xFF0000 : 0xFFAA00);
    QMBattleSystemEffectSound& cues = *battle->soundController->btlSysEffectSound;
    if (huge) cues.playPersonalBeamHuge(model->position(), model);
    else cues.playPersonalBeam(model->position(), model);
}

// --- Deaths ------------------------------------------------------------------------------------------------------

void QMBattlePersonalMode::discardBloodRequest() {
    // Reports the place of the local player's body through the net data queue. The coordinates are
    // encoded at once, so later movement of the model does not change the request; without a model
    // nothing is sent.
    const Ref<Node3D>& model = players().localPlayer->character()->model;
    if (!model) return;
    auto request = make<BattleDiscardBox>();
    request->x = model->x, request->y = model->y, request->z = model->z;
    QMNetDataCollector::instance().addNetData(make<DiscardBloodData>(request->encode()));
}

void QMBattlePersonalMode::handleLocalDeath(const std::string& killBy, const std::string& killByWeapon,
                                            const std::string& killType, int32_t liansha) {
    const Ref<QMBattleLocalPlayer>& local = players().localPlayer;
    const auto killer = players().getNetPlayerByXid(killBy);
    QMBattlePlayerRecord& record = *local->playerRecount();
    discardBloodRequest();
    // Counted whatever the cause, including suicide and a killer who cannot be found.
    ++record.totalDeadCnt;
    if (killer) {
        // The count goes up first, so that the score board redrawn by handleKill already includes
        // this kill.
        ++killer->playerRecount()->totalKillCnt;
        local->lastKillByWeapon = killByWeapon;
        local->lastKillByName = killer->name();
        handleKill(killer->team());
        QMBattle::getInstance()->effectController->killerBoard()->show(killBy);
        show(make<AppendKillTextData>(killer->name(), OTHERS, local->name(), SELF, killByWeapon, killType, liansha));
        keepLastDamage(record);
        show(make<ShowStatisticsData>(killByWeapon, killer->name(), killer->level()));
        showStreak(killer->character()->model, liansha, true);
    } else if (players().isLocalPlayerByXid(killBy)) {
        // Dying by one's own hand earns no kill. The feed names the player on both sides with a
        // streak of 1, and only a real suicide blanks the kill type and the weapon in the
        // statistics.
        const bool suicide = killByWeapon == KillTypeConstants::TYPE_SUICIDE;
        show(make<AppendKillTextData>(local->name(), SELF, local->name(), SELF, killByWeapon, suicide ? "" : killType,
                                      1));
        show(make<ShowStatisticsData>(suicide ? "" : killByWeapon, local->name(), local->level()));
    }
    // The increment comes before the test, so the third death in a row, 2 becoming 3, already
    // triggers it, as do those that follow. handleNetDeath sets the count back to 0.
    if (++record.serialDeadCnt >= 3) show(make<ShowEnemyData>(true));
}

void QMBattlePersonalMode::handleNetDeath(const std::string& killed, const std::string& killBy,
                                          const std::string& killByWeapon, const std::string& killType,
                                          int32_t liansha) {
    const Ref<QMBattleLocalPlayer>& local = players().localPlayer;
    // Either lookup can come back null, for instance when the killer is the local player, so each
    // branch below tests what it uses.
    const auto dead = players().getNetPlayerByXid(killed), killer = players().getNetPlayerByXid(killBy);
    const bool byLocal = players().isLocalPlayerByXid(killBy);
    // Reads dead without a test, so call it only where dead is known to be set.
    auto tellKill = [&](const std::string& by, int32_t side, const std::string& type, int32_t streak) {
        show(make<AppendKillTextData>(by, side, dead->name(), OTHERS, killByWeapon, type, streak));
    };
    if (dead && byLocal) {
        tellKill(local->name(), SELF, killType, liansha);
        ++local->playerRecount()->totalKillCnt;
        handleKill(local->team());
        // Takes the place of the column of light: for the local player's own kill the streak goes
        // to a full screen effect, and showStreak below adds just the sound.
        show(make<FullScreenKillData>(liansha));
        showStreak(local->character()->model, liansha, false);
    } else if (dead && killer) {
        const bool suicide = killer == dead && killByWeapon == KillTypeConstants::TYPE_SUICIDE;
        // Players who kill themselves get a line in the feed but no point.
        if (killer != dead) {
            ++killer->playerRecount()->totalKillCnt;
            handleKill(killer->team());
        }
        // A suicide is listed with no kill type and a streak of 1, whatever the message said.
        tellKill(killer->name(), OTHERS, suicide ? "" : killType, suicide ? 1 : liansha);
        showStreak(killer->character()->model, liansha, true);
    }
    // Stands outside the branches, so a kill by the local player ends the run of deaths even if
    // the victim is no longer known.
    if (byLocal) {
        local->playerRecount()->serialDeadCnt = 0;
        show(make<ShowEnemyData>(false));
    }
}

} // namespace qm
