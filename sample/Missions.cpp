/*
 * Turns what players do into progress of the missions in their storehouse. `did` and `fought`
 * count deeds up through `add`, while `refresh` compares totals such as the level through `reach`;
 * both ways end in `move`, where the progress grows. `add` notifies the player itself, whereas
 * `refresh` leaves that to its caller. The mission's row in the table says which deed, mode and
 * map count.
 */
#include "sample/Missions.h"

#include "config/RoomConfig.h"
#include "config/TaskConfig.h"
#include "constants/TaskConstants.h"
#include "mvc/vo/task/TaskVO.h"
#include "sample/Career.h"
#include "sample/Ladder.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Task.h"

namespace qm::sample {

namespace {

Ref<NormalTaskVO> rowOf(int32_t id) { return TaskConfig::s().tasks.getValue(toText(id)).as<NormalTaskVO>(); }

/// Raises a mission's progress. Returns whether this completes it, but false for missions that clients don't list:
/// players aren't told when these are complete.
bool move(TaskInfo& mission, const TaskVO& row, int32_t progress) {
    // Progress only grows, and a mission that isn't `DOING` stays as it is, so none is completed
    // twice. With 8 of 10 done, an `add` of 5 asks for 13, which is cut to 10 and finishes the
    // mission.
    if (mission.status != TaskStatus::DOING || progress <= mission.progress) return false;
    mission.progress = std::min(progress, row.overNum);
    if (mission.progress < row.overNum) return false;
    mission.status = TaskStatus::FINISHED;
    return Missions::isListed(mission);
}

void tellFulfilled(const World& world, const Ref<Player>& player) {
    const auto news = make<MissionComplete>();
    news->num = 1;
    world.push(player, news);
}

template <class Wanted>
void add(const World& world, const Ref<Player>& player, Deed deed, int32_t count, Wanted wanted) {
    // `fought` passes its flags as counts, so a deed that didn't happen in the battle arrives as 0
    // and ends here.
    if (count <= 0) return;
    for (const auto& [id, mission] : Storehouse::of(*player).missions)
        if (const auto row = rowOf(id); row && row->targetType == static_cast<int32_t>(deed) && wanted(*row) &&
                                        move(*mission, *row, mission->progress + count))
            tellFulfilled(world, player);
}

// `value` is a total, not an increment: level 12 brings a mission for level 10 to 10 and completes
// it.
bool reach(Player& player, Deed deed, int32_t value) {
    bool fulfilled = false;
    // `|=` doesn't short-circuit, so `move` still runs for the missions after the first completed
    // one.
    for (const auto& [id, mission] : Storehouse::of(player).missions)
        if (const auto row = rowOf(id); row && row->targetType == static_cast<int32_t>(deed))
            fulfilled |= move(*mission, *row, value);
    return fulfilled;
}

template <class T>
std::string keyOf(const HashMap<Ref<T>>& table, int32_t id) {
    for (const Ref<T>& row : table.getArray())
        if (row->id == id) return row->key;
    return "";
}

} // namespace

bool Missions::isListed(const TaskInfo& mission) { return mission.id != TaskVO::MICRO_RUNTIME_TASK_ID; }

void Missions::did(const World& world, const Ref<Player>& player, Deed deed, int32_t count) {
    add(world, player, deed, count, [](const NormalTaskVO&) { return true; });
}

void Missions::fought(const World& world, const Ref<Player>& player, const Fought& battle) {
    const RoomConfig& rooms = RoomConfig::instance();
    const std::string mode = keyOf(rooms.modes, battle.settings.mN), map = keyOf(rooms.maps, battle.settings.mid);
    // A mission that leaves its mode or map empty accepts any; otherwise the key must equal that
    // of the battle.
    const auto here = [&](const NormalTaskVO& row) {
        if (row.taskType == TaskConstants::TYPE_LADDER && !battle.ladder) return false;
        return (row.modeName.empty() || row.modeName == mode) && (row.mapName.empty() || row.mapName == map);
    };
    const PlayerBattleResult& result = battle.result;
    const struct {
        Deed deed;
        int32_t count;
    } deeds[] = {
        {Deed::FOUGHT, 1},
        {Deed::TOOK_PART, 1},
        {Deed::KILLED, result.kcnt},
        {Deed::HEADSHOT, result.bt},
        {Deed::KNIFED, result.ds},
        {Deed::WON, battle.won},
        {Deed::SURVIVED, battle.human},
        {Deed::WITH_FRIEND, battle.withFriend},
    };
    for (const auto& [deed, count] : deeds) add(world, player, deed, count, here);
    Career::of(*player).fought(battle);
    // One message covers everything that `refresh` completes, while `add` sends one for each
    // mission.
    if (refresh(*player)) tellFulfilled(world, player);
}

bool Missions::refresh(Player& player) {
    // Two results are stored and the last call stands left of `||`, so all three updates run even
    // if one has returned true.
    const bool level = reach(player, Deed::LEVEL, player.data->lv);
    const bool ladder = reach(player, Deed::LADDER_POINTS, Standing::of(player).points);
    return reach(player, Deed::CLIENT, 1) || level || ladder;
}

List<Ref<MissionStatus>> Missions::after(Player& player, int32_t id) {
    constexpr int32_t mainLine = 1;
    List<Ref<MissionStatus>> followers = List<Ref<MissionStatus>>::of();
    // Mission 1005 leads to 1006, because 1005 / 1000 is 1. The line ends at the first id without
    // a row.
    if (id / 1000 != mainLine || !rowOf(id + 1)) return followers;
    const auto next = make<TaskInfo>();
    next->id = id + 1;
    next->status = TaskStatus::DOING;
    Storehouse::of(player).missions[next->id] = next;
    // Must run before `pg` is copied: a player of level 12 has already met a new mission for level
    // 10, and the reply then shows 10.
    refresh(player);
    const auto told = make<MissionStatus>();
    told->id = next->id;
    told->pg = next->progress;
    followers.push(told);
    return followers;
}

} // namespace qm::sample
