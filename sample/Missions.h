#pragma once
#include "sample/World.h"

namespace qm {
struct MissionStatus;
struct PlayerBattleResult;
struct TaskInfo;
} // namespace qm

namespace qm::sample {

/// What brings missions on: the `targetType` of their table.
enum class Deed : int32_t {
    FOUGHT = 1,
    KILLED,
    BOUGHT,
    REPAIRED,
    SHOUTED, // to the whole world
    LEVEL,
    LADDER_POINTS,
    CLIENT, // logged in by it
    HEADSHOT,
    WON,
    KNIFED,
    SURVIVED, // an infection, as a human
    TOOK_PART,
    WITH_FRIEND,
};

/// A battle as missions see it.
struct Fought {
    const CreateRoom& settings;
    const PlayerBattleResult& result;
    bool won = false, ladder = false, human = true, withFriend = false;
};

/// The missions that a player has. Those of the main line, 1000 to 1999, come one after the other.
struct Missions {
    /// Whether clients show it.
    static bool isListed(const TaskInfo& mission);
    static void did(const World& world, const Ref<Player>& player, Deed deed, int32_t count = 1);
    static void fought(const World& world, const Ref<Player>& player, const Fought& battle);
    /// Those that go by what he has reached. Whether that fulfils one now.
    static bool refresh(Player& player);
    /// What comes after a mission whose reward was taken.
    static List<Ref<MissionStatus>> after(Player& player, int32_t id);
};

} // namespace qm::sample
