#pragma once
#include "platform/core/ByteArray.h"
#include "platform/scene/Vector3.h"
#include "zgamenet/zgame/executor/io/ExecutorStates.h"

namespace qm {

/// What one monster of a survival battle does from a moment on. The server plays the monsters; the client only reads.
class MStatusUnit : public ExecutorStates<6> {
public:
    enum State {
        STATE1 = 0,
        STATE2 = 1,       // from the switch time on
        TRANSFERTIME = 2, // that battle time in ms; 0: no switch
        SPEED = 3,        // world units a second
        SKILLID = 4,
        PATHLEN = 5
    };

    MStatusUnit();
    void fromSendableSU(ByteArray& ba);
    void dispose(); // gives its path back

    int32_t bid = 0; // the monster's id
    int32_t beginTime = -1;
    int32_t posIndex = 0;           // of the path point that it walks to
    std::vector<Vector3> positions; // its path
};

/// All monsters at one moment: what follows the protocol byte of a monster batch.
class MStatusArray : public ExecutorStates<2> {
public:
    static constexpr int32_t PROTOCOL_MSTATUSARRAY = 2;
    enum State { TIMESTAMP = 0, MONSTERNUM = 1 };

    MStatusArray();
    /// Of an array that breaks off, the whole units are kept.
    void fromSendableSU(ByteArray& ba);

    std::vector<Ref<MStatusUnit>> monsters;
};

} // namespace qm
