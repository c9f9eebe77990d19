#pragma once
#include "platform/core/ByteArray.h"
#include "platform/scene/Vector3.h"
#include "zgamenet/zgame/executor/io/ExecutorStates.h"

namespace qm {

/// A bullet hole on the scenery.
struct HitGroundContent : Object {
    uint32_t weaponID = 0;
    int32_t gongjiFangshi = 0; // kind of attack
    Vector3 hitPos;
    Vector3 hitPlane; // its normal
};

/// One player's movement at one moment of the battle. Every 200 ms the others get it, as 19 bytes.
class StatusUnit : public ExecutorStates<18> {
public:
    static constexpr int32_t TYPE_SU = 0; // kind of envelope
    static constexpr int32_t PROTOCOL_STATUSUNIT = 1;

    enum State {
        CHAPOSX = 0, // whole world units
        CHAPOSY = 1,
        CHAPOSZ = 2,
        CHAROTX = 3, // pitch, in radians
        CHAROTZ = 4, // yaw
        RTTTOSERVER = 5,
        CHARELOAD = 12,
        CHAMOVESLOWLY = 13,
        CHAHITGROUND = 14, // a list of `HitGroundContent`; stays here
        CHAONWALL = 15,
        CHAONROOF = 16,
        CHAFIRECOUNT = 17 // 0 to 7
    };

    StatusUnit();

    /// The whole envelope, in the name of the player with this broadcast id.
    Ref<ByteArray> toSendableSU(int32_t bid) const;
    /// What follows the envelope's kind; gives back whose it is.
    int32_t fromSendableSU(ByteArray& ba);
    /// Of an envelope that stands behind its kind, where it stays.
    static int32_t peekDeltaTime(const ByteArray& ba);

    Ref<StatusUnit> clone() const; // without the bullet holes
    bool hasPose() const;          // place and both angles

    void clearHitGroundContent();
    void copyHitGroundContentAndResetSrc(List<Value> src); // which is empty then
};

} // namespace qm
