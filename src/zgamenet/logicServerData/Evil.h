#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

#include <cmath>

// The infection mode: changed characters, roles, rounds (packages `battle/character`, `battle/evil`). Character types:
// 1 human, 2 infected, 3 mother infected. The server's counter cnt is carried, never read.
namespace qm {

struct EvilBox;

/// A role open to choice.
struct CharacterRole : BattlePart<CharacterRole> {
    int32_t r = 0;                          // role id
    int32_t ia = 0;                         // above 0: it can be chosen
    List<int32_t> ss = List<int32_t>::of(); // abilities that the role does not get
    int32_t lens = 0;

    std::string toString() const;

    void layout(ByteForm& form);
    RECORD(CharacterRole, (Record), (r, ia, ss, lens))
};

/// Push: a character changes its type and role. Coded without an id byte, since a record of the HUD carries it too.
struct ChangeType : BattlePart<ChangeType> {
    static constexpr int32_t protocol = 53;
    static constexpr int32_t PROTOCOL_CHANGETYPE = protocol;

    int32_t fid = 0;
    int32_t bid = 0;  // who changes
    int32_t type = 0; // new character type
    int32_t id = 0;   // role it takes
    int32_t hp = 0;   // hit points, also the new maximum
    int32_t am = 0;   // armour
    int32_t cnt = 0;
    int32_t lensk = 0;
    List<Ref<CharacterRole>> sks = List<Ref<CharacterRole>>::of(); // in the order of the choice keys

    std::string toString() const;

    void layout(ByteForm& form);
    RECORD(ChangeType, (Record), (fid, bid, type, id, hp, am, cnt, lensk, sks))
};

/// A character's hit points.
struct EvilHp : BattlePart<EvilHp> {
    int32_t bid = 0;
    int32_t hp = 0;

    void layout(ByteForm& form);
    RECORD(EvilHp, (Record), (bid, hp))
};

/// Push: infected characters regenerate.
struct EvilHpSync : BattleMessage<EvilHpSync, 54> {
    static constexpr int32_t PROTOCOL_EVILHPSYNC = protocol;

    List<Ref<EvilHp>> hps;
    int32_t len = 0;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(EvilHpSync, (Record), (hps, len, cnt))
};

/// Push: the human player's ammunition is refilled.
struct WeaponAmmoFull : BattleMessage<WeaponAmmoFull, 55> {
    static constexpr int32_t PROTOCOL_WEAPONAMMOFULL = protocol;

    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(WeaponAmmoFull, (Record), (cnt))
};

/// Push: a round begins.
struct EvilRoundStart : BattleMessage<EvilRoundStart, 56> {
    static constexpr int32_t PROTOCOL_EVILROUNDSTART = protocol;

    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(EvilRoundStart, (Record), (cnt))
};

/// Push: a round ended.
struct EvilRoundOver : BattleMessage<EvilRoundOver, 57> {
    static constexpr int32_t PROTOCOL_EVILROUNDOVER = protocol;

    int32_t wwin = 0; // 1 the humans, 2 the infected
    int32_t hwn = 0;  // rounds won by the humans
    int32_t ewn = 0;  // rounds won by the infected
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(EvilRoundOver, (Record), (wwin, hwn, ewn, cnt))
};

/// Push without effect here.
struct EvilSkillReady : BattleMessage<EvilSkillReady, 59> {
    static constexpr int32_t PROTOCOL_EVILSKILLREADY = protocol;

    int32_t bid = 0;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(EvilSkillReady, (Record), (bid, cnt))
};

/// Push without effect here.
struct EvilCrazyB : BattleMessage<EvilCrazyB, 60> {
    static constexpr int32_t PROTOCOL_EVILCRAZYB = protocol;

    int32_t bid = 0;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(EvilCrazyB, (Record), (bid, cnt))
};

/// Push: an infected character rose a level.
struct CharacterUpgrade : BattleMessage<CharacterUpgrade, 72> {
    static constexpr int32_t PROTOCOL_CHARACTER_UPGRADE = protocol;

    int32_t bid = 0;
    int32_t lv = 0;
    int32_t hp = 0;
    int32_t mhp = 0; // new maximum

    void layout(ByteForm& form);
    RECORD(CharacterUpgrade, (Record), (bid, lv, hp, mhp))
};

/// Push: a character's hit points.
struct CharacterHP : BattleMessage<CharacterHP, 74> {
    static constexpr int32_t PROTOCOL_CHARACTER_HP = protocol;

    int32_t bid = 0;
    int32_t hp = 0;

    void layout(ByteForm& form);
    RECORD(CharacterHP, (Record), (bid, hp))
};

/// Push: the player's infected damage level.
struct CharacterDamageUpgrade : BattleMessage<CharacterDamageUpgrade, 81> {
    static constexpr int32_t PROTOCOL_CHARACTER_DAMAGE_UPGRADE = protocol;

    int32_t lv = 0; // tenths more damage

    void layout(ByteForm& form);
    RECORD(CharacterDamageUpgrade, (Record), (lv))
};

/// Push: a role choice took effect.
struct ChooseRoleRe : BattleMessage<ChooseRoleRe, 82> {
    static constexpr int32_t PROTOCOL_CHARACTER_UPGRADE = protocol;

    int32_t bid = 0;
    int32_t id = 0;   // role
    int32_t type = 0; // character type
    int32_t hp = 0;   // hit points, also the new maximum

    void layout(ByteForm& form);
    RECORD(ChooseRoleRe, (Record), (bid, id, type, hp))
};

/// Request: takes a role.
struct ChooseRole : BattleRequest<ChooseRole> {
    static constexpr const char* servletName = "ChooseRole";

    int32_t id = 0;   // role
    int32_t type = 0; // character type in which it is taken

    void layout(ByteForm& form);
    RECORD(ChooseRole, (Record), (id, type))
};

/// Request: the infected jet.
struct EvilJet : BattleRequest<EvilJet> {
    static constexpr const char* servletName = "EvilJet";

    int32_t x = 0, y = 0, z = 0;   // where it starts
    double dx = 0, dy = 0, dz = 0; // unit direction
    double v = 0;                  // speed

    void layout(ByteForm& form);
    RECORD(EvilJet, (Record), (x, y, z, dx, dy, dz, v))
};

/// Request: takes a supply box.
struct EvilPickUpBox : BattleRequest<EvilPickUpBox> {
    static constexpr const char* servlet = "PickUpBoxInBC";

    int32_t id = 0;

    void layout(ByteForm& form);
    RECORD(EvilPickUpBox, (Record), (id))
};

/// Request without a body.
struct EvilCrazy : Record {
    static constexpr const char* servletName = "EvilCrazy";
    RECORD(EvilCrazy, (Record), ())
};

/// What ChangeType travels as when the server sends an object; nothing here acts on it.
struct ChangeToEvilRe : Record {
    static constexpr int32_t PROTOCOL_CHANGETOEVILRE = 53;

    int32_t fid = 0;
    int32_t bid = 0;
    int32_t type = 0;
    int32_t id = 0;
    int32_t hp = 0;
    int32_t am = 0;
    int32_t cnt = 0;
    int32_t lensk = 0;
    List<Ref<CharacterRole>> sks;
    RECORD(ChangeToEvilRe, (Record), (fid, bid, type, id, hp, am, cnt, lensk, sks))
};

/// Known to the server; its id is read as BattleSkillRe.
struct EvilJetB : Record {
    static constexpr int32_t PROTOCOL_EVILJETB = 58;

    int32_t bid = 0;
    int32_t x = 0, y = 0, z = 0;
    double dx = NAN, dy = NAN, dz = NAN;
    double v = NAN;
    int32_t cnt = 0;
    RECORD(EvilJetB, (Record), (bid, x, y, z, dx, dy, dz, v, cnt))
};

/// Known to the server; its id is read as BattleBoxSync.
struct EvilBoxSync : Record {
    static constexpr int32_t PROTOCOL_EVILBOXSYNC = 51;

    List<Ref<EvilBox>> boxes;
    int32_t len = 0;
    int32_t cnt = 0;
    RECORD(EvilBoxSync, (Record), (boxes, len, cnt))
};

/// One of its boxes.
struct EvilBox : Record {
    int32_t id = 0;
    int32_t x = 0, y = 0, z = 0;
    RECORD(EvilBox, (Record), (id, x, y, z))
};

} // namespace qm
