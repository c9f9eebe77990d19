/*
 * Packs a player's movement into a fixed layout and unpacks it again, with angles and round-trip
 * time rounded to steps. Writer and reader must keep the same field order, and `peekDeltaTime`
 * depends on the same offsets. The writer puts the kind byte first, while both readers start
 * behind it. Bullet holes live in a slot of the unit but are left out of the bytes; their objects
 * go back to the pool.
 */
#include "zgamenet/zgame/executor/io/StatusUnit.h"

#include "battle/protocol/PoolUtil.h"

#include <cmath>
#include <numbers>

namespace qm {

namespace {

constexpr double PI = std::numbers::pi;
constexpr int32_t MS_A_STEP = 10; // of the round-trip time

constexpr int32_t FIRE_COUNT = 0x07;
struct Flag {
    int state;
    int32_t bit;
};
// These bits share one number with the fire count, so none may overlap another or `FIRE_COUNT`:
// reloading with a count of 3 gives 0x83.
constexpr Flag FLAGS[] = {{StatusUnit::CHARELOAD, 0x80},
                          {StatusUnit::CHAMOVESLOWLY, 0x40},
                          {StatusUnit::CHAONWALL, 0x20},
                          {StatusUnit::CHAONROOF, 0x10}};

/// A turn has 256 steps.
int32_t angleCode(double angle) {
    if (!std::isfinite(angle)) return 0;
    angle = std::fmod(angle, 2 * PI);
    if (angle < 0) angle += 2 * PI;
    // Rounds to the nearest step: -PI / 2 has become 3 * PI / 2 by now and gives 192. Just below a
    // full turn the result is 256, whose low byte 0 means the same direction.
    return toInt32(angle * 128 / PI + 0.5);
}
double angleOf(uint8_t code) { return PI * code / 128; }

} // namespace

StatusUnit::StatusUnit() {
    for (int state : {CHAPOSX, CHAPOSY, CHAPOSZ, CHAROTZ, CHARELOAD, CHAMOVESLOWLY, CHAONWALL, CHAONROOF, CHAFIRECOUNT})
        setExecutorStatus(state, 0);
    setExecutorStatus(CHAROTX, -PI / 2);
}

Ref<ByteArray> StatusUnit::toSendableSU(int32_t bid) const {
    Ref<ByteArray> ba = make<ByteArray>();
    ba->writeInt8(TYPE_SU);
    ba->writeInt32(bid);
    ba->writeUInt24(static_cast<uint32_t>(deltaTime));
    for (int state : {CHAPOSX, CHAPOSY, CHAPOSZ}) ba->writeInt16(executorStatus(state).toInt32());
    for (int state : {CHAROTX, CHAROTZ}) ba->writeInt8(angleCode(executorStatus(state).toNumber()));
    // 123 ms goes out as 12 and comes back as 120; from 2550 ms on it stays at 255.
    ba->writeInt8(std::clamp(executorStatus(RTTTOSERVER).toInt32() / MS_A_STEP, 0, 255));
    int32_t flags = executorStatus(CHAFIRECOUNT).toInt32() & FIRE_COUNT;
    for (const Flag& flag : FLAGS)
        if (executorStatus(flag.state).isTrue()) flags |= flag.bit;
    ba->writeInt16(flags);
    ba->setPosition(0);
    return ba;
}

int32_t StatusUnit::fromSendableSU(ByteArray& ba) {
    const int32_t bid = ba.readInt32();
    deltaTime = static_cast<int32_t>(ba.readUInt24());
    for (int state : {CHAPOSX, CHAPOSY, CHAPOSZ}) setExecutorStatus(state, ba.readInt16());
    for (int state : {CHAROTX, CHAROTZ}) setExecutorStatus(state, angleOf(ba.readUint8()));
    setExecutorStatus(RTTTOSERVER, ba.readUint8() * MS_A_STEP);
    const int32_t flags = ba.readUint16();
    for (const Flag& flag : FLAGS) setExecutorStatus(flag.state, (flags & flag.bit) != 0);
    setExecutorStatus(CHAFIRECOUNT, flags & FIRE_COUNT);
    return bid;
}

int32_t StatusUnit::peekDeltaTime(const ByteArray& ba) {
    const uint32_t time = ba.position() + 4; // behind the broadcast id
    return ba.at(time) << 16 | ba.at(time + 1) << 8 | ba.at(time + 2);
}

bool StatusUnit::hasPose() const {
    // Relies on the pose states having neighbouring numbers, 0 to 4.
    for (int slot = CHAPOSX; slot <= CHAROTZ; ++slot)
        if (executorStatus(slot).none()) return false;
    return true;
}

Ref<StatusUnit> StatusUnit::clone() const {
    Ref<StatusUnit> copy = PoolUtil::instance().createStatusUnit();
    *copy = *this;
    // The assignment took over this slot too. Emptying it leaves the holes to the original, which
    // gives them back to the pool.
    copy->setExecutorStatus(CHAHITGROUND, {});
    return copy;
}

void StatusUnit::clearHitGroundContent() {
    List<Value> holes = executorStatus(CHAHITGROUND).items();
    for (const Value& hole : holes.items()) PoolUtil::instance().restoreHitGroundContent(hole.as<HitGroundContent>());
    holes.clear();
}

void StatusUnit::copyHitGroundContentAndResetSrc(List<Value> src) {
    // The old holes must go back to the pool before the slot gets its new list.
    clearHitGroundContent();
    List<Value> holes = List<Value>::of();
    while (!src.empty()) holes.push(src.removeAt(src.size() - 1));
    setExecutorStatus(CHAHITGROUND, holes);
}

} // namespace qm
