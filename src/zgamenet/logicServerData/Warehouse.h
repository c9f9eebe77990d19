#pragma once
#include "platform/data/Record.h"

// The player's goods in use: inventory, packages, repair, rename cards, lock and durability (packages `store`,
// `warehouse`, `weapon`).
namespace qm {

struct EquipmentInfo;
struct PackInfo;
struct PropsInfo;
struct WeaponInfo;
struct WpNjd;

/// Request.
struct RequestInventory : Record {
    static constexpr const char* serverletName = "RequestInventory";
    RECORD(RequestInventory, (Record), ())
};

/// Reply to "RequestInventory". In each list of goods the index is the slot; an empty slot is absent.
struct RequestInventoryRe : Record {
    int32_t wVol = 0; // weapon slots
    int32_t dVol = 0; // item slots
    int32_t mVol = 0; // material slots
    int32_t eVol = 0; // equipment slots
    List<Ref<WeaponInfo>> wps;
    List<Ref<PropsInfo>> djs;
    List<Ref<PropsInfo>> mts; // may be absent
    List<Ref<EquipmentInfo>> eps;
    List<List<int32_t>> ps;  // weapon slots packed in packages 1 to 5; entries may be absent
    List<Ref<PackInfo>> pis; // states of packages 1 to 5
    RECORD(RequestInventoryRe, (Record), (wVol, dVol, mVol, eVol, wps, djs, mts, eps, ps, pis))
};

/// Request: uses an item.
struct UseDaoju : Record {
    static constexpr const char* serverletName = "UseDaoju";

    int32_t slot = 0;
    RECORD(UseDaoju, (Record), (slot))
};

/// Reply to "UseDaoju".
struct UseDaojuRe : Record {
    int32_t sts = 0; // 99 used, 1 buff exists, 2 buffs full, 3 no such item, 4 packages full, 5 slots full
    RECORD(UseDaojuRe, (Record), (sts))
};

/// Request: repairs a weapon.
struct FixWeapon : Record {
    static constexpr const char* serverletName = "FixWeapon";

    int32_t slot = 0;
    RECORD(FixWeapon, (Record), (slot))
};

/// Reply to "FixWeapon".
struct FixWeaponRe : Record {
    int32_t sts = 0; // 99 repaired, 1 unlawful, 2 no such weapon, 3 no need, 4 no gold
    RECORD(FixWeaponRe, (Record), (sts))
};

/// Reply: all weapons repaired.
struct FxWpBhRe : Record {
    static constexpr const char* serverletName = "FixWeaponBatch";

    int32_t sts = 0;     // 0 repaired, 1 no need, 2 no gold
    List<int32_t> slots; // weapon slots repaired
    RECORD(FxWpBhRe, (Record), (sts, slots))
};

/// Request: takes a weapon out of its package.
struct ReleaseWeapon : Record {
    static constexpr const char* serverletName = "ReleaseWeapon";

    int32_t slot = 0;
    RECORD(ReleaseWeapon, (Record), (slot))
};

/// Reply to "ReleaseWeapon".
struct ReleaseWeaponRe : Record {
    int32_t sts = 0; // 99 taken out, 1 unlawful, 2 no such weapon, 3 taken out silently, 4 can't be taken out
    RECORD(ReleaseWeaponRe, (Record), (sts))
};

/// Request: puts a weapon into a package.
struct WeaponToPk : Record {
    static constexpr const char* serverletName = "WeaponToPack";

    int32_t pid = 0; // package, 1 to 5
    int32_t slot = 0;
    RECORD(WeaponToPk, (Record), (pid, slot))
};

/// Reply to "WeaponToPack".
struct WeaponToPkRe : Record {
    int32_t sts = 0; // 99 packed; 1 to 7 each a reason of its own
    RECORD(WeaponToPkRe, (Record), (sts))
};

/// Request: wears equipment.
struct StEp : Record {
    static constexpr const char* serverletName = "Equip";

    int32_t slot = 0;
    RECORD(StEp, (Record), (slot))
};

/// Reply to "Equip".
struct StEpR : Record {
    int32_t sts = 0;  // 99 worn, 1 unlawful, 2 no such equipment, 3 can't be worn, 4 out of time
    int32_t slot = 0; // what was worn before, -1 nothing
    RECORD(StEpR, (Record), (sts, slot))
};

/// Request: takes equipment off.
struct UnEp : Record {
    static constexpr const char* serverletName = "UnloadEquipment";

    int32_t slot = 0;
    RECORD(UnEp, (Record), (slot))
};

/// Reply to "UnloadEquipment".
struct UnEpR : Record {
    int32_t sts = 0; // 0 taken off, 1 unlawful, 2 no such equipment, 3 not worn
    RECORD(UnEpR, (Record), (sts))
};

/// Request: destroys goods.
struct DestroyCd : Record {
    static constexpr const char* serverletName = "DestroyCommodity";

    int32_t slot = 0;
    int32_t id = 0; // goods id
    RECORD(DestroyCd, (Record), (slot, id))
};

/// Reply to "DestroyCommodity".
struct DestroyCdRe : Record {
    int32_t sts = 0; // 99 destroyed, 1 unlawful, 2 no such goods, 3 no need
    RECORD(DestroyCdRe, (Record), (sts))
};

/// Reply: the server has removed all expired goods.
struct DelExPsR : Record {
    static constexpr const char* serverletName = "DestroyExpiredProps";

    List<int32_t> ws;
    List<int32_t> es;
    RECORD(DelExPsR, (Record), (ws, es))
};

/// Request: more room.
struct AddInvPackSlot : Record {
    static constexpr const char* serverletName = "QuickAddInvPackSlot";

    int32_t tp = 0; // 0 four more slots each, 3 to 5 that package
    RECORD(AddInvPackSlot, (Record), (tp))
};

/// Reply to "QuickAddInvPackSlot".
struct AddInvPackSlotRe : Record {
    int32_t sts = 0; // 99 added, 1 and 2 no money, 3 packages full, 4 slots full, 5 bad data
    RECORD(AddInvPackSlotRe, (Record), (sts))
};

/// Request: renames the character.
struct ChNa : Record {
    static constexpr const char* serverletName = "ChangeNickName";

    std::string nickName;
    int32_t slot = 0; // of the rename card
    RECORD(ChNa, (Record), (nickName, slot))
};

/// Reply to "ChangeNickName".
struct ChNaRe : Record {
    int32_t state = 0; // 1 changed, 0 name taken
    RECORD(ChNaRe, (Record), (state))
};

/// Request: renames the clan.
struct ChBTNa : Record {
    static constexpr const char* serverletName = "ChangeBigTeamName";

    std::string on;   // current name
    std::string name; // new name
    int32_t slot = 0; // of the rename card
    RECORD(ChBTNa, (Record), (on, name, slot))
};

/// Reply to "ChangeBigTeamName".
struct ChBTNaRe : Record {
    int32_t state = 0; // 0 changed, -1 and 1 to 6 reasons
    std::string name;  // the name as the server holds it
    RECORD(ChBTNaRe, (Record), (state, name))
};

/// Request without a body.
struct RequestPassword : Record {
    static constexpr const char* serverletName = "RequestInventoryLock";
    RECORD(RequestPassword, (Record), ())
};

/// Reply to "RequestInventoryLock".
struct InvL : Record {
    static constexpr int32_t STATUS_FIRST = 0;  // no password set yet
    static constexpr int32_t STATUS_OPEN = 1;   // a password is set
    static constexpr int32_t STATUS_DELETE = 2; // it was removed

    int32_t s = 0; // one of the constants
    int32_t t = 0; // failed attempts so far
    Secret p;      // always empty
    Secret a;      // security questions: question, "", question, "", joined by "#"
    RECORD(InvL, (Record), (s, t, p, a))
};

/// Request: sets, changes, removes or opens the lock.
struct CInvL : Record {
    static constexpr const char* serverletName = "ConfigInventoryLock";
    static constexpr int32_t TYPE_SET_PASSWORD_AND_AWSWER = 0;
    static constexpr int32_t TYPE_CHANGE_PASSWORD = 1;
    static constexpr int32_t TYPE_DELETE_PASSWORD = 2;
    static constexpr int32_t TYPE_INVALID_OP = 3; // counts as a failed attempt
    static constexpr int32_t TYPE_UNLOCK = 4;

    int32_t t = 0; // one of the constants
    Secret p;      // password, new or entered
    Secret a;      // questions and answers, the answers alone, or the old password
    RECORD(CInvL, (Record), (t, p, a))
};

/// Reply to "ConfigInventoryLock".
struct CInvLRe : Record {
    bool f = false; // done; of an attempt: the password is right
    int32_t t = 0;  // failed attempts so far
    RECORD(CInvLRe, (Record), (f, t))
};

/// Push: weapons' durability after a battle.
struct NjdR : Record {
    List<Ref<WpNjd>> njd;
    int32_t wl = 0; // how many entries count
    RECORD(NjdR, (Record), (njd, wl))
};

/// One weapon's durability.
struct WpNjd : Record {
    int32_t slot = 0;
    int32_t njd = 0;
    RECORD(WpNjd, (Record), (slot, njd))
};

} // namespace qm
