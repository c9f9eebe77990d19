#pragma once
#include "platform/data/HashMap.h"
#include "zgamenet/logicServerData/ByteForm.h"

namespace qm {

class LadderBattleVO;
class PackageVO;
class PlayerVO;
struct LdBgnReI;

/// An adornment that a character wears while it fights on that side.
struct BattleAdornment : BattlePart<BattleAdornment> {
    int32_t id = 0;
    int32_t team = 0;
    void layout(ByteForm& form);
};

/// A participant of a room or a battle.
class PlayerBattleVO : public BattlePart<PlayerBattleVO> {
public:
    static constexpr int32_t CONQUEROR = 1, REVENGER = 2;                // sides
    static constexpr int32_t UNPREPARED = 0, PREPARED = 1, INBATTLE = 2; // status; 3: in the battle, but not made yet

    Ref<PlayerVO> player;
    int32_t team = 0;
    static int32_t counterTeam(int32_t t) { return t == CONQUEROR ? REVENGER : CONQUEROR; }
    void changeSide() { team = counterTeam(team); }

    // --- In the room ---------------------------------------------------------------------------------------------
    int32_t index = 0; // seat, from 1
    int32_t status = 0;
    bool isHost = false;

    // --- In the battle -------------------------------------------------------------------------------------------
    double x = 0, y = 0, z = 0;
    int32_t curRole = 0; // kind of character to start as
    double invincibleTime = 0;
    int32_t hujia = 0; // armour
    HashMap<Ref<PackageVO>> packages;
    HashMap<Ref<BattleAdornment>> adornments;
    int32_t paintId = 0;        // goods id of the spray paint
    bool c4Tool = false;        // plants and defuses in half the time
    Ref<LadderBattleVO> ladder; // of a ladder match

    /// Takes over the server's record of a participant of a battle that begins. The current player's own packages count
    /// only where `usable` says so, by position from 0; its paint and what a ladder match adds are up to the caller.
    void valueOfServer(const LdBgnReI& record, const Function<bool(int32_t)>& usable = {});

    void layout(ByteForm& form);

private:
    void takePackages(const LdBgnReI& record, const Function<bool(int32_t)>& usable);
    void takeAdornments(const LdBgnReI& record);
};

} // namespace qm
