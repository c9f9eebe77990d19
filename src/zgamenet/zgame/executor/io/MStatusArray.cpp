/*
 * Decodes a monster batch into pooled units and keeps whatever arrived whole. The array reads the
 * time and a count, then lets each unit read its own fields and path from the same bytes, so the
 * order of the reads is the wire format.
 */
#include "zgamenet/zgame/executor/io/MStatusArray.h"

#include "battle/protocol/PoolUtil.h"

namespace qm {

MStatusUnit::MStatusUnit() {
    deltaTime = -1;
    for (int state = STATE1; state <= PATHLEN; ++state) setExecutorStatus(state, 0);
}

void MStatusUnit::fromSendableSU(ByteArray& ba) {
    bid = ba.readInt16();
    setExecutorStatus(STATE1, ba.readInt8());
    setExecutorStatus(STATE2, ba.readInt8());
    setExecutorStatus(TRANSFERTIME, ba.readUInt24());
    setExecutorStatus(SPEED, ba.readInt16());
    setExecutorStatus(SKILLID, ba.readInt16());
    const int points = ba.readInt8();
    setExecutorStatus(PATHLEN, points);
    positions.clear();
    posIndex = 0;
    for (int i = 0; i < points; ++i) {
        Vector3 point = PoolUtil::instance().createVector3D();
        for (double* axis : {&point.x, &point.y, &point.z}) *axis = ba.readInt16();
        positions.push_back(point);
    }
}

void MStatusUnit::dispose() {
    for (; !positions.empty(); positions.pop_back()) PoolUtil::instance().restoreVector3D(positions.back());
}

MStatusArray::MStatusArray() {
    // Times on the wire are unsigned 24-bit numbers, so -1 can't be mistaken for one that was
    // read.
    deltaTime = -1;
    for (int state : {TIMESTAMP, MONSTERNUM}) setExecutorStatus(state, 0);
}

void MStatusArray::fromSendableSU(ByteArray& ba) {
    monsters.clear();
    try {
        deltaTime = static_cast<int32_t>(ba.readUInt24());
        for (int left = ba.readInt8(); left > 0; --left) {
            Ref<MStatusUnit> unit = PoolUtil::instance().createMStatusUnit();
            unit->fromSendableSU(ba);
            unit->beginTime = unit->deltaTime = deltaTime;
            // Added only once its last byte is read, so a unit that breaks off is dropped.
            monsters.push_back(unit);
        }
    } catch (const RangeError&) {} // the server's batch ends too early
    setExecutorStatus(TIMESTAMP, deltaTime);
    // Counts the units kept, not those announced: if the third of 5 breaks off, this is 2.
    setExecutorStatus(MONSTERNUM, static_cast<int32_t>(monsters.size()));
}

} // namespace qm
