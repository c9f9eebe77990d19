#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

#include <cmath>

// Buffs and boxes (package `buff`).
namespace qm {

struct EquipmentInfo;
struct PropsInfo;
struct WeaponInfo;

/// An active buff.
struct Buff : BattlePart<Buff> {
    int32_t dj = 0;  // goods id of the buff item
    double et = NAN; // end time

    void layout(ByteForm& form);
    RECORD(Buff, (Record), (dj, et))
};

/// Request: ends a buff.
struct RemoveBuff : Record {
    static constexpr const char* serverletName = "RemoveBuff";

    int32_t from = 0; // goods id of the buff item
    RECORD(RemoveBuff, (Record), (from))
};

/// Reply to "RemoveBuff".
struct RemoveBuffRe : Record {
    int32_t sts = 0; // 0 ended
    RECORD(RemoveBuffRe, (Record), (sts))
};

/// Request.
struct OpenBox : Record {
    static constexpr const char* serverletName = "OpenBox";

    int32_t slot = 0;
    RECORD(OpenBox, (Record), (slot))
};

/// Reply to "OpenBox". Each list of goods has its slots beside it, index for index.
struct OpenBoxRe : Record {
    int32_t sts = 0; // 99 opened, 1 no box, 2 warehouse full, 3 a limit, 4 key missing
    List<Value> slots;
    List<Value> ids;
    List<int32_t> djSl;
    List<int32_t> wpSl;
    List<Ref<WeaponInfo>> wps;
    List<Ref<PropsInfo>> djs;
    List<int32_t> epSl;
    List<Ref<EquipmentInfo>> eps;
    int32_t vd = 0; // real money found
    int32_t gb = 0; // gold found
    RECORD(OpenBoxRe, (Record), (sts, slots, ids, djSl, wpSl, wps, djs, epSl, eps, vd, gb))
};

} // namespace qm
