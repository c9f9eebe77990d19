#pragma once
#include "sample/World.h"

namespace qm {
struct MissionStatus;
struct PlayerBattleResult;
struct TaskInfo;
} // namespace qm

namespace qm::sample {

/// What players must do for a mission. The numbers are the `targetType` in the table of missions.
enum class Deed : int32_t {
    FOUGHT = 1,
    KILLED,
    BOUGHT,
    REPAIRED,
    SHOUTED, // sent a chat line to the whole world
    LEVEL,
    LADDER_POINTS,
    CLIENT, // logged in with the client program, as all players of this server do
    HEADSHOT,
    WON,
    KNIFED,
    SURVIVED, // an infection battle, as a human
    TOOK_PART,
    WITH_FRIEND,
};

/// What missions and achievements need to know about a battle that a player has fought.
struct Fought {
    const CreateRoom& settings;
    const PlayerBattleResult& result;
    bool won = false, ladder = false, human = true, withFriend = false;
};

/// Progress in a player's missions. Missions of the main line (ids 1000 to 1999) follow one another.
struct Missions {
    /// Whether clients list the mission.
    static bool isListed(const TaskInfo& mission);
    static void did(const World& world, const Ref<Player>& player, Deed deed, int32_t count = 1);
    static void fought(const World& world, const Ref<Player>& player, const Fought& battle);
    /// Updates the missions that ask for a level, ladder points or the client program. Returns whether one is now
    /// complete.
    static bool refresh(Player& player);
    /// Starts the mission that follows mission `id`, whose reward was taken. Returns the new one, or an empty list.
    static List<Ref<MissionStatus>> after(Player& player, int32_t id);
};

} // namespace qm::sample
