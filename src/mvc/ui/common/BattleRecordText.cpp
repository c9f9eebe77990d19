/*
 * Puts a battle record into words: the table supplies the mode's name and the kind of outcome,
 * while result and kills are worked out for every mode.
 */
#include "mvc/ui/common/BattleRecordText.h"

#include "config/LanManager.h"
#include "zgamenet/logicServerData/Player.h"

namespace qm {

namespace {

/// How a game mode shows the outcome of a battle: as a change of points, or as one of two texts, for success and
/// failure.
struct Mode {
    int32_t mode;
    const char* name;
    // If set, the outcome is a change of points; if null, one of the two texts below is used.
    const char* points;
    const char *done, *failed;
};
constexpr Mode modes[] = {
    {BattleRecord::Lder, "ladder_mode", "ttjifen"},
    {BattleRecord::Free, "free_mode", nullptr, "complete", "wwc"},
    {BattleRecord::Evil, "evil_mode", nullptr, "complete", "wwc"},
    {BattleRecord::Race, "race_mode", "jifen"},
    {BattleRecord::Team, "teamBattle", nullptr, "win", "lose"},
    {BattleRecord::Life, "pveshengcun", nullptr, "complete", "wwc"},
};

// Zero becomes "+0"; a negative number brings its own sign.
std::string withSign(int32_t number) { return (number < 0 ? "" : "+") + toText(number); }

bool hasNoWinner(int32_t mode) { return mode == BattleRecord::Evil || mode == BattleRecord::Life; }

} // namespace

BattleRecordText::BattleRecordText(const BattleRecord& battle) {
    constexpr uint32_t good = 0x00FF00, bad = 0xFF3300;
    const int32_t stats = battle.stats;
    for (const Mode& row : modes) {
        if (row.mode != battle.mode) continue;
        mode = lang(row.name);
        // In a mode with points, -5 is shown as "-5" in the bad colour. In the others, `stats` is
        // a code in which 0 means success.
        outcome = row.points ? lang(row.points) + withSign(stats) : lang(stats == 0 ? row.done : row.failed);
        colour = (row.points ? stats >= 0 : stats == 0) ? good : bad;
    }
    result = lang(hasNoWinner(battle.mode) ? "evil_result" : battle.result == 0 ? "win" : "lose");
    kills = lang("result_kill", battle.kill, battle.dead);
}

} // namespace qm
