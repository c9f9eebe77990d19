#pragma once
#include "battle/protocol/CurrentBattle.h"
#include "platform/data/HashMap.h"

#include <map>

namespace qm {

class LadderBattleVO;
struct MonsterStatusData;
class PlayerBattleVO;
struct QMRenderBomb;
struct QMRenderCamera;
struct QMRenderMonster;
class QMRenderPlayer;
class RoomVO;

/// What the render side knows of the running battle, for the HUD, the views over the HUD (tips, chat, menu), the input
/// and the network. The logic worker updates it with each frame.
class QMBattleInfoManager : public Object {
public:
    // --- Kinds of battle; from 0 on the modes of a room ----------------------------------------------------------
    static constexpr int32_t BATTLE_UNKNOWN = -1, BATTLE_TRAIN = -2, BATTLE_ROBOT = -3, BATTLE_CHALLENGE = -4,
                             BATTLE_ADVERSARIAL = 0, BATTLE_MELEE = 1, BATTLE_BOMB = 2, BATTLE_SNIPER = 3,
                             BATTLE_GRENADE = 4, BATTLE_GEREN = 5, BATTLE_SURVIVAL = 6, BATTLE_PISTOL = 7,
                             BATTLE_EVIL = 8, BATTLE_GRJJ = 9, BATTLE_GRSQ = 10, BATTLE_DOUBLE_SQ = 12,
                             BATTLE_DOUBLE_DAO = 13, BATTLE_BIANYI = 14;
    // --- Where the stick points ----------------------------------------------------------------------------------
    static constexpr int32_t LEFT_NO_TOUCHED = -2, DIRECTION_NONE = -1, DIRECTION_FORWARD = 0,
                             DIRECTION_FORWARD_RIGHT = 1, DIRECTION_RIGHT = 2, DIRECTION_BACK_RIGHT = 3,
                             DIRECTION_BACK = 4, DIRECTION_BACK_LEFT = 5, DIRECTION_LEFT = 6,
                             DIReCTION_FORWARD_LEFT = 7;
    static constexpr int32_t POSE_NORMAL = 1, POSE_DOWN = 2, POSE_JUMP = 3;

    // --- From the start of a battle to its end -------------------------------------------------------------------
    void init(int32_t initType, const Ref<RoomVO>& room, const Ref<LadderBattleVO>& ladder,
              const HashMap<Ref<PlayerBattleVO>>& playerList);
    void reset();

    int32_t battleType = BATTLE_UNKNOWN;
    bool isOffline() const; // no other client takes part
    const Ref<RoomVO>& roomVO() const { return room_; }
    const Ref<LadderBattleVO>& ladderBattleVO() const { return ladder_; } // of a ladder battle only

    // --- Who and what is in it; empty outside of a battle --------------------------------------------------------
    Ref<QMRenderPlayer> localPlayer;
    HashMap<Ref<QMRenderPlayer>> netPlayers; // by relay address
    void addNetPlayer(const Ref<PlayerBattleVO>& vo);
    void removeNetPlayer(int32_t bID);
    Ref<QMRenderPlayer> getNetPlayerByBid(int32_t bid) const;
    Ref<QMRenderPlayer> getPlayerByBid(int32_t bid) const; // the local one, too
    int32_t getAliveNetPlayersNum() const;

    Ref<QMRenderCamera> camera;
    Ref<QMRenderBomb> bomb;
    std::string curAceBId;                   // "" before the first report, "0" for none
    std::vector<std::string> curGrayAceBIds; // players with almost as many kills as the ace

    std::map<int32_t, Ref<QMRenderMonster>> monsters; // by battle id
    /// Removes the monsters that `status` leaves out.
    void updateMonsters(const List<Ref<MonsterStatusData>>& status);

    // --- The stick, written by the input -------------------------------------------------------------------------
    int32_t curDirection = DIRECTION_NONE;
    double curOffsetX = 0, curOffsetY = 0; // pixels from where the thumb touched the screen

    /// The twelve participants, by battle id, of a battle against robots. The current player has the sixth place.
    static HashMap<Ref<PlayerBattleVO>> productRobots();

private:
    Ref<RoomVO> room_;
    Ref<LadderBattleVO> ladder_;
    std::vector<Ref<QMRenderMonster>> monstersPool_;
};

} // namespace qm
