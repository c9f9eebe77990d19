#pragma once
#include "platform/scene/Vector3.h"
#include "zgamenet/logicServerData/ByteForm.h"

#include <cmath>

// Hits, weapons in battle and skills (package `battle`). The shooter's client proposes its hits; what the server
// broadcasts holds.
namespace qm {

/// One target met by a shot.
struct HitOne : BattlePart<HitOne> {
    int32_t id = 0;    // battle id of the target
    std::string hiT;   // "cha" a character, "mon" a monster
    std::string hiW;   // "head", "body" or "leg"
    double sj = 0;     // damage lost before this target
    std::string wID;   // goods id of the weapon, or "zisha" (suicide) or "FallDead" (a fall)
    int32_t dmgHp = 0; // damage
    int32_t ls = 1;    // the shooter's kill streak
    int32_t hp = 0;    // the target's hit points afterwards
    int32_t amr = 0;   // the target's armour afterwards
    int32_t hiTf = 0;  // the shooter's battle time
    int32_t hiTt = 0;  // the target's battle time as the shooter saw it
    int32_t gjfs = 0;  // 0 ordinary, 1 heavy attack of an infected character
    int32_t s = 0;     // set by the server: 0 the target dies, 2 a kill to announce
    Vector3 hiP;       // where the shot met the target
    Vector3 hiPln;     // normal of the surface

    void layout(ByteForm& form);
    RECORD(HitOne, (Record), (id, hiT, hiW, sj, wID, dmgHp, ls, hp, amr, hiTf, hiTt, gjfs, s))
};

/// Request and its broadcast: a shot's hits, in the order in which it met them.
struct BulletHit : BattleMessage<BulletHit, 1> {
    static constexpr int32_t PROTOCOL_BULLETHIT = protocol;
    static constexpr const char* servletName = "PlayerProposeBulletHit";

    int32_t fID = 0; // battle id of the shooter
    List<Ref<HitOne>> hPR;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(BulletHit, (Record), (fID, hPR, cnt))
};

/// Request, posted with an empty record: the player was hit in the head.
struct HeadShoted : Record {
    static constexpr const char* servletName = "HeadShoted";
    RECORD(HeadShoted, (Record), ())
};

/// Request: takes another weapon in hand.
struct BattleChangeWeapon : BattleRequest<BattleChangeWeapon> {
    static constexpr const char* servletName = "BattleChangeWeapon";

    int32_t pk = 0; // weapon package
    int32_t wp = 0;

    void layout(ByteForm& form);
    RECORD(BattleChangeWeapon, (Record), (pk, wp))
};

/// Request: switches to another weapon package.
struct BattleChangePackage : BattleRequest<BattleChangePackage> {
    static constexpr const char* servletName = "BattleChangePack";

    int32_t pk = 0;
    int32_t wp = 0; // the weapon of that package to take in hand

    void layout(ByteForm& form);
    RECORD(BattleChangePackage, (Record), (pk, wp))
};

/// Broadcast: a player took another weapon in hand.
struct BattleChangeWeaponReB : BattleMessage<BattleChangeWeaponReB, 2> {
    static constexpr int32_t PROTOCOL_BATTLECHANGEWEAPONREB = protocol;

    int32_t bid = 0;
    int32_t pk = 0;
    int32_t wp = 0;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(BattleChangeWeaponReB, (Record), (bid, pk, wp, cnt))
};

/// Request: drops a weapon.
struct DiscardWeapon : BattleRequest<DiscardWeapon> {
    static constexpr const char* servletName = "DiscardWeapon";

    int32_t wId = 0;                  // its goods id
    int32_t nWId = 0;                 // the weapon to take in hand next, -1 on death
    double x = NAN, y = NAN, z = NAN; // where it comes to rest
    int32_t curBlts = 0;              // rounds in its clip
    int32_t clpBlts = 0;              // rounds outside the clip
    int32_t curgls = 0;               // rounds of its grenade launcher
    // 0 a plain drop, 1 and pick up id at once, 2 on death, 3 the bomb dropped, 4 the bomb planted
    int32_t doPick = 0;
    int32_t id = 0; // the ground weapon to pick up
    int32_t lc = 0; // number of the sender's life
    int32_t t = 0;  // battle time

    void layout(ByteForm& form);
    RECORD(DiscardWeapon, (Record), (wId, nWId, x, y, z, curBlts, clpBlts, curgls, doPick, id, lc, t))
};

/// Broadcast: a weapon was dropped.
struct DiscardWeaponRe : BattleMessage<DiscardWeaponRe, 3> {
    static constexpr int32_t PROTOCOL_DISCARDWEAPONRE = protocol;

    int32_t bID = 0; // who dropped it
    int32_t id = 0;  // its id on the ground
    int32_t wId = 0; // its goods id
    double x = NAN, y = NAN, z = NAN;
    int32_t flag = 0; // 1: and picked up tarId; the bomb: 2 and 3 on the ground, 4 planted
    int32_t tarId = 0;
    int32_t tarWId = 0;  // goods id of tarId
    int32_t curBlts = 0; // rounds of the weapon picked up: in the clip
    int32_t clpBlts = 0; // ... outside it
    int32_t curgls = 0;  // ... in the grenade launcher
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(DiscardWeaponRe, (Record), (bID, id, wId, x, y, z, flag, tarId, tarWId, curBlts, clpBlts, curgls, cnt))
};

/// Request: picks up a ground weapon.
struct PickUpWeapon : BattleRequest<PickUpWeapon> {
    static constexpr const char* servletName = "PickUpWeapon";

    int32_t id = 0;

    void layout(ByteForm& form);
    RECORD(PickUpWeapon, (Record), (id))
};

/// Broadcast: a weapon was picked up.
struct PickUpWeaponRe : BattleMessage<PickUpWeaponRe, 4> {
    static constexpr int32_t PROTOCOL_PICKUPWEAPONRE = protocol;

    int32_t bID = 0;     // by whom
    int32_t id = 0;      // the ground weapon
    int32_t wId = 0;     // its goods id
    int32_t curBlts = 0; // rounds in the clip
    int32_t clpBlts = 0; // rounds outside it
    int32_t curgls = 0;  // rounds of the grenade launcher
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(PickUpWeaponRe, (Record), (bID, id, wId, curBlts, clpBlts, curgls, cnt))
};

/// A weapon on the ground.
struct DiscardedWeapon : BattlePart<DiscardedWeapon> {
    int32_t id = 0;
    int32_t wId = 0; // goods id
    double x = NAN, y = NAN, z = NAN;

    void layout(ByteForm& form);
    RECORD(DiscardedWeapon, (Record), (id, wId, x, y, z))
};

/// Broadcast: every weapon on the ground.
struct DiscardedWeaponsSync : BattleMessage<DiscardedWeaponsSync, 5> {
    static constexpr int32_t PROTOCOL_DISCARDEDWEAPONSSYNC = protocol;

    int32_t len = 0;
    List<Ref<DiscardedWeapon>> ds;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(DiscardedWeaponsSync, (Record), (len, ds, cnt))
};

/// Request: a throw.
struct FireInTheHole : BattleRequest<FireInTheHole> {
    static constexpr const char* servletName = "FireInTheHole";

    int32_t x = 0, y = 0, z = 0;   // where it starts
    double dx = 0, dy = 0, dz = 0; // unit direction
    double v = 0;                  // speed, 0 to 255
    int32_t wp = 0;                // weapon to take in hand afterwards

    void layout(ByteForm& form);
    RECORD(FireInTheHole, (Record), (x, y, z, dx, dy, dz, v, wp))
};

/// Broadcast: a player threw.
struct FireInTheHoleReB : BattleMessage<FireInTheHoleReB, 6> {
    static constexpr int32_t PROTOCOL_FIREINTHEHOLEREB = protocol;

    int32_t bid = 0;
    int32_t x = 0, y = 0, z = 0;
    double dx = 0, dy = 0, dz = 0;
    double v = 0;
    int32_t wp = 0;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(FireInTheHoleReB, (Record), (bid, x, y, z, dx, dy, dz, v, wp, cnt))
};

/// Request: uses a skill.
struct BattleSkill : BattleRequest<BattleSkill> {
    static constexpr const char* servletName = "UseSkill";

    int32_t id = 0; // ability id

    void layout(ByteForm& form);
    RECORD(BattleSkill, (Record), (id))
};

/// Broadcast: a skill may start.
struct BattleSkillRe : BattleMessage<BattleSkillRe, 58> {
    static constexpr int32_t PROTOCOL_BATTLESKILLRE = protocol;

    int32_t bid = 0;
    int32_t sid = 0; // ability id
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(BattleSkillRe, (Record), (bid, sid, cnt))
};

} // namespace qm
