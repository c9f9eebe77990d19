#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

// The survival battle: rounds, monsters, supplies, boxes (package `battle/pve`). The server's counters cnt and cta are
// carried, never read.
namespace qm {

struct Monster;
struct MonsterBattleState;
struct MonsterHitOne;
struct PlayerHp;
struct PveBox;
struct PveScore;

/// Push: a round begins.
struct PveRoundStart : BattleMessage<PveRoundStart, 21> {
    static constexpr int32_t PROTOCOL_PVEROUNDSTART = protocol;

    int32_t rdNo = 0; // its number
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(PveRoundStart, (Record), (rdNo, cnt))
};

/// Push: a round ended.
struct PveRoundOver : BattleMessage<PveRoundOver, 22> {
    static constexpr int32_t PROTOCOL_PVEROUNDOVER = protocol;

    int32_t pbLen = 0;
    List<Ref<PveScore>> pb;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(PveRoundOver, (Record), (pbLen, pb, cnt))
};

/// Push: a player's gold after a damage reward.
struct DamageReward : BattleMessage<DamageReward, 23> {
    static constexpr int32_t PROTOCOL_DAMAGEREWARD = protocol;

    int32_t bid = 0;
    int32_t gold = 0; // the total
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(DamageReward, (Record), (bid, gold, cnt))
};

/// Push: monsters appear.
struct MonsterReborn : BattleMessage<MonsterReborn, 24> {
    static constexpr int32_t PROTOCOL_MONSTERREBORN = protocol;

    List<Ref<Monster>> ms;
    int32_t len = 0;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(MonsterReborn, (Record), (ms, len, cnt))
};

/// Push: a monster hit players.
struct MonsterHit : BattleMessage<MonsterHit, 25> {
    static constexpr int32_t PROTOCOL_MONSTERHIT = protocol;

    int32_t fID = 0; // the monster
    List<Ref<MonsterHitOne>> hPR;
    int32_t len = 0;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(MonsterHit, (Record), (fID, hPR, len, cnt))
};

/// Push: the living monsters and everyone's score.
struct PveMonsterState : BattleMessage<PveMonsterState, 26> {
    static constexpr int32_t PROTOCOL_PVEMONSTERSTATE = protocol;

    int32_t type = 0;
    int32_t rdNo = 0; // round
    int32_t mfLen = 0;
    List<Ref<MonsterBattleState>> mf;
    int32_t pbLen = 0;
    List<Ref<PveScore>> pb;
    int32_t cta = 0;

    void layout(ByteForm& form);
    RECORD(PveMonsterState, (Record), (type, rdNo, mfLen, mf, pbLen, pb, cta))
};

/// Push: a supply was decided.
struct PveSupplyRe : BattleMessage<PveSupplyRe, 27> {
    static constexpr int32_t PROTOCOL_PVESUPPLYRE = protocol;

    int32_t bid = 0;  // who bought
    int32_t suc = 0;  // 0 success
    int32_t gold = 0; // the buyer's gold afterwards
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(PveSupplyRe, (Record), (bid, suc, gold, cnt))
};

/// Push: a box dropped.
struct PveBoxDrop : BattleMessage<PveBoxDrop, 28> {
    static constexpr int32_t PROTOCOL_PVEBOXDROP = protocol;

    int32_t id = 0;
    int32_t type = 0; // 1 gold, 2 boost, 3 shoot, 4 slow, 5 ammo, else hp
    int32_t x = 0, y = 0, z = 0;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(PveBoxDrop, (Record), (id, type, x, y, z, cnt))
};

/// Push: a box was taken.
struct PvePickUpBoxRe : BattleMessage<PvePickUpBoxRe, 29> {
    static constexpr int32_t PROTOCOL_PVEPICKUPBOXRE = protocol;

    int32_t bid = 0; // by whom
    int32_t id = 0;
    int32_t type = 0;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(PvePickUpBoxRe, (Record), (bid, id, type, cnt))
};

/// Push: every box now lying.
struct PveBoxSync : BattleMessage<PveBoxSync, 30> {
    static constexpr int32_t PROTOCOL_PVEBOXSYNC = protocol;

    List<Ref<PveBox>> pr;
    int32_t len = 0;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(PveBoxSync, (Record), (pr, len, cnt))
};

/// Push: a player's attributes changed; the four levels always hold. Rates are in percent of normal.
struct AttributeSync : BattleMessage<AttributeSync, 31> {
    static constexpr int32_t PROTOCOL_ATTRIBUTESYNC = protocol;
    static constexpr int32_t HP = 1; // what changed
    static constexpr int32_t AMMO = 2;
    static constexpr int32_t SHOT_SPEED = 3;
    static constexpr int32_t ATTACK = 4;
    static constexpr int32_t RELOAD = 5;
    static constexpr int32_t MOVE_SPEED = 6;
    static constexpr int32_t DOUBLE_GOLD = 7;
    static constexpr int32_t MONSTER_SLOW = 8;
    static constexpr int32_t SELF = 1; // for whom: the player bid
    static constexpr int32_t ALL = 2;  // ... everyone

    int32_t attrF = 0; // HP to MONSTER_SLOW
    int32_t pL = 0;
    List<Ref<PlayerHp>> pHps; // HP: new hit points
    int32_t ammoF = 0;        // AMMO: for whom
    int32_t stF = 0;          // SHOT_SPEED: for whom
    int32_t stSpdV = 0;       // firing rate
    int32_t akV = 0;          // damage
    int32_t rlV = 0;          // reload rate
    int32_t mvF = 0;          // MOVE_SPEED: for whom
    int32_t mvSpdV = 0;       // move speed
    int32_t drt = 0;          // above 0: a timed bonus
    int32_t bid = 0;
    int32_t stLv = 0; // level of the firing rate
    int32_t akLv = 0; // ... damage
    int32_t rlLv = 0; // ... reload
    int32_t mvLv = 0; // ... move speed
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(AttributeSync, (Record),
           (attrF, pL, pHps, ammoF, stF, stSpdV, akV, rlV, mvF, mvSpdV, drt, bid, stLv, akLv, rlLv, mvLv, cnt))
};

/// Push: an extra life was bought or not.
struct PveBuyItemRe : BattleMessage<PveBuyItemRe, 32> {
    static constexpr int32_t PROTOCOL_PVEBUYITEMRE = protocol;
    static constexpr int32_t SUCCEED = 0;
    static constexpr int32_t VD_NOT_ENOUGH = 1;
    static constexpr int32_t NOT_FIRST_BUY = 2;

    int32_t bid = 0;  // who bought
    int32_t rt = 0;   // one of the constants
    int32_t type = 0; // as in PveBuyItem
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(PveBuyItemRe, (Record), (bid, rt, type, cnt))
};

/// A box on the ground.
struct PveBox : BattlePart<PveBox> {
    int32_t id = 0;
    int32_t type = 0; // as in PveBoxDrop
    int32_t x = 0, y = 0, z = 0;

    void layout(ByteForm& form);
    RECORD(PveBox, (Record), (id, type, x, y, z))
};

/// A monster that appears.
struct Monster : BattlePart<Monster> {
    int32_t id = 0;
    int32_t type = 0; // key of the monster table
    int32_t x = 0, y = 0, z = 0;
    int32_t hp = 0;

    void layout(ByteForm& form);
    RECORD(Monster, (Record), (id, type, x, y, z, hp))
};

/// A living monster.
struct MonsterBattleState : BattlePart<MonsterBattleState> {
    int32_t id = 0;
    int32_t type = 0; // key of the monster table
    int32_t hp = 0;

    void layout(ByteForm& form);
    RECORD(MonsterBattleState, (Record), (id, type, hp))
};

/// A player hit by a monster.
struct MonsterHitOne : BattlePart<MonsterHitOne> {
    int32_t bid = 0;
    int32_t hp = 0; // afterwards

    void layout(ByteForm& form);
    RECORD(MonsterHitOne, (Record), (bid, hp))
};

/// A player's restored hit points.
struct PlayerHp : BattlePart<PlayerHp> {
    int32_t bid = 0;
    int32_t hp = 0;

    void layout(ByteForm& form);
    RECORD(PlayerHp, (Record), (bid, hp))
};

/// A player's totals.
struct PveScore : BattlePart<PveScore> {
    int32_t bId = 0;
    int32_t score = 0;
    int32_t gold = 0;

    void layout(ByteForm& form);
    RECORD(PveScore, (Record), (bId, score, gold))
};

/// A player's result in a survival battle.
struct PveResult : BattlePart<PveResult> {
    int32_t score = 0;
    int32_t bxTp = 0; // reward box: 1 bronze, 2 silver, 3 gold, 4 platinum, 5 diamond

    void layout(ByteForm& form);
    RECORD(PveResult, (Record), (score, bxTp))
};

/// Request: buys a supply.
struct PveSupply : Record {
    static constexpr const char* servlet = "SupplyRequest";
    static constexpr int32_t SUPPLY_INVALID = 0;
    static constexpr int32_t SUPPLY_AMMO = 1;
    static constexpr int32_t SUPPLY_HP = 2;
    static constexpr int32_t SUPPLY_ABILITY = 3;
    static constexpr int32_t ABILITY_INVALID = 0;
    static constexpr int32_t ABILITY_SHOOT_SPEED = 1;
    static constexpr int32_t ABILITY_ATTACK = 2;
    static constexpr int32_t ABILITY_RELOAD_SPEED = 3;
    static constexpr int32_t ABILITY_MOVE_SPEED = 4;
    static constexpr int32_t ABILITY_GRENADE = 5;

    int32_t spTy = 0;  // SUPPLY_...
    int32_t abyTy = 0; // ABILITY_..., with SUPPLY_ABILITY
    RECORD(PveSupply, (Record), (spTy, abyTy))
};

/// Request: takes a box.
struct PvePickUpBox : Record {
    static constexpr const char* servlet = "PickUpProp";

    int32_t id = 0;
    RECORD(PvePickUpBox, (Record), (id))
};

/// Request: buys an extra life.
struct PveBuyItem : Record {
    static constexpr const char* servlet = "PveBuyItem";
    static constexpr int32_t LIFE = 1;
    static constexpr int32_t GOLD = 2;
    static constexpr int32_t EXP = 3;
    static constexpr int32_t LIFE_RMB_COST = 2; // price of a life in real money

    int32_t type = 0; // LIFE, GOLD or EXP
    RECORD(PveBuyItem, (Record), (type))
};

} // namespace qm
