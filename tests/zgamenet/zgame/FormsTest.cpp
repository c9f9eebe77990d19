/*
 * Compares the binary forms of battle messages with byte sequences written out by hand, in both
 * directions where a message is both read and written. Numbers of several bytes have the high byte
 * first. Readers are started at position 1 where the leading type byte counts as consumed, while a
 * whole batch is read from its start. Damaged input is covered too: a single unit that is too
 * short throws, whereas batches and monster lists keep the items read before the damage.
 */
#include "platform/core/ByteArray.h"
#include "zgamenet/zgame/executor/io/BroadcastMessages.h"
#include "zgamenet/zgame/executor/io/MStatusArray.h"
#include "zgamenet/zgame/executor/io/rpc/RPC.h"
#include "zgamenet/zgame/executor/io/StatusUnit.h"
#include "zgamenet/zgame/executor/io/StatusUnitEnvelope.h"

#include <gmock/gmock.h>

#include <numbers>

using testing::ElementsAre;
using testing::ElementsAreArray;

namespace qm {
namespace {

using Bytes = std::vector<uint8_t>;
constexpr double PI = std::numbers::pi;

Bytes bytesOf(const Ref<ByteArray>& ba) { return {ba->view().begin(), ba->view().end()}; }

// The left side is taken by value and extended, so messages can be chained from constants such as
// UNIT without changing them.
Bytes operator+(Bytes a, const Bytes& b) {
    a.insert(a.end(), b.begin(), b.end());
    return a;
}

// By position: type 0, sender 7 in four bytes, time 0x010203 in three, then X -1, Y -32768 and Z 5
// in two each, rotations X and Z, round trip time, a zero and the flags. In the last byte, 0x95,
// the low three bits are the fire count 5 and the higher ones hold flags such as reloading.
const Bytes UNIT = {0, 0, 0, 0, 7, 0x01, 0x02, 0x03, 0xFF, 0xFF, 0x80, 0, 0, 5, 192, 128, 12, 0, 0x95};

TEST(StatusUnits, AreNineteenBytes) {
    StatusUnit fresh;
    // Sender -2 is written as two's complement. A fresh unit isn't all zeros: its X rotation
    // starts at 192, three quarters of a turn.
    EXPECT_THAT(bytesOf(fresh.toSendableSU(-2)),
                ElementsAreArray(Bytes{0, 0xFF, 0xFF, 0xFF, 0xFE, 0, 0, 0, 0, 0, 0, 0, 0, 0, 192, 0, 0, 0, 0}));

    Ref<ByteArray> ba = make<ByteArray>(UNIT);
    ba->setPosition(1);
    // Peeking must leave the position alone, because the full read that follows starts with the
    // sender at position 1.
    EXPECT_EQ(StatusUnit::peekDeltaTime(*ba), 0x010203);
    EXPECT_EQ(ba->position(), 1u);
    StatusUnit unit;
    EXPECT_EQ(unit.fromSendableSU(*ba), 7);
    EXPECT_EQ(ba->position(), 19u);
    EXPECT_EQ(unit.deltaTime, 0x010203);
    EXPECT_EQ(unit.executorStatus(StatusUnit::CHAPOSX).toInt32(), -1);
    EXPECT_EQ(unit.executorStatus(StatusUnit::CHAPOSY).toInt32(), -32768);
    // A turn has 256 steps, so 192 is 1.5 PI. The round trip time counts tens, so 12 is read as
    // 120.
    EXPECT_DOUBLE_EQ(unit.executorStatus(StatusUnit::CHAROTX).toNumber(), PI * 1.5);
    EXPECT_EQ(unit.executorStatus(StatusUnit::RTTTOSERVER).toInt32(), 120);
    EXPECT_TRUE(unit.executorStatus(StatusUnit::CHARELOAD).isTrue() &&
                unit.executorStatus(StatusUnit::CHAONROOF).isTrue());
    EXPECT_FALSE(unit.executorStatus(StatusUnit::CHAONWALL).isTrue());
    EXPECT_EQ(unit.executorStatus(StatusUnit::CHAFIRECOUNT).toInt32(), 5);
    EXPECT_THAT(bytesOf(unit.toSendableSU(7)), ElementsAreArray(UNIT));

    // Each cut has to throw, from no body at all up to the one that lacks just the flags byte.
    for (uint32_t length = 1; length < UNIT.size(); ++length) {
        ba->setLength(length);
        ba->setPosition(1);
        EXPECT_THROW(unit.fromSendableSU(*ba), RangeError) << length;
    }
}

TEST(StatusUnits, HoldEachValueWithinItsBytes) {
    struct Case {
        int state;
        double value;
        size_t at;
        int byte;
    };
    const double step = PI / 128, never = std::numeric_limits<double>::infinity();
    // Angles are rounded to the nearest step and then wrap: 255.6 becomes 256 and so 0, and one
    // step below zero becomes 255 even after ten extra turns. Values that aren't finite give 0.
    // Round trip times drop the last digit and are clamped to 0 to 255, so 19 gives 1 and 3000
    // gives 255. The fire count wraps at 8, so 9 gives 1.
    for (const Case& c : {Case{StatusUnit::CHAROTZ, 2 * PI, 15, 0},
                          {StatusUnit::CHAROTZ, PI, 15, 128},
                          {StatusUnit::CHAROTZ, 255.6 * step, 15, 0},
                          {StatusUnit::CHAROTZ, 255.4 * step, 15, 255},
                          {StatusUnit::CHAROTZ, -step - 20 * PI, 15, 255},
                          {StatusUnit::CHAROTX, never, 14, 0},
                          {StatusUnit::CHAROTX, std::nan(""), 14, 0},
                          {StatusUnit::RTTTOSERVER, 9, 16, 0},
                          {StatusUnit::RTTTOSERVER, 19, 16, 1},
                          {StatusUnit::RTTTOSERVER, 2555, 16, 255},
                          {StatusUnit::RTTTOSERVER, 3000, 16, 255},
                          {StatusUnit::RTTTOSERVER, -100, 16, 0},
                          {StatusUnit::CHAFIRECOUNT, 9, 18, 1},
                          {StatusUnit::CHAPOSZ, 32768, 12, 0x80}}) {
        StatusUnit unit;
        unit.setExecutorStatus(c.state, c.value);
        EXPECT_EQ(bytesOf(unit.toSendableSU(1))[c.at], c.byte) << c.state << " " << c.value;
    }
}

TEST(StatusUnits, AreClonedWholeButForTheirBulletHoles) {
    StatusUnit unit;
    unit.deltaTime = 40;
    // The X rotation doesn't start at 0, and the text expected at the end has no entry for it once
    // it is 0.
    unit.setExecutorStatus(StatusUnit::CHAROTX, 0);
    unit.setExecutorStatus(StatusUnit::CHARELOAD, true);
    Ref<StatusUnit> copy = unit.clone();
    EXPECT_TRUE(copy->isEqual(unit));
    List<Value> holes{Value(make<HitGroundContent>())};
    // The entries move: the caller's list ends up empty and the unit holds the one hole. That is
    // also what makes the unit differ from the earlier copy.
    unit.copyHitGroundContentAndResetSrc(holes);
    EXPECT_TRUE(holes.empty());
    EXPECT_EQ(unit.executorStatus(StatusUnit::CHAHITGROUND).size(), 1);
    EXPECT_TRUE(unit.clone()->executorStatus(StatusUnit::CHAHITGROUND).none());
    EXPECT_FALSE(unit.isEqual(*copy));
    EXPECT_EQ(copy->toString(), "deltaTime:40\n ExecutorState: 12:true ");
}

TEST(RemoteCalls, ComeBackAsTheBytesThatWereRead) {
    const Bytes effect = {0x3F, 0x80, 0, 0, 0xC0, 0, 0, 0, 0, 0, 0, 0}; // 1, -2, 0
    // The sender's id, 256, which follows the two type bytes in every call.
    const Bytes head = {0, 0, 1, 0};
    struct Case {
        uint8_t type;
        Bytes fields;
    };
    // The pair 3, 0xE9 is weapon id 1001. Type 9 has the same three vectors as type 8 but no
    // weapon id before them.
    for (const Case& c : {Case{0, {}},
                          {1, {0, 30, 0xFF, 0xFF}},
                          {2, {5, 1, 3, 0xE9}},
                          {3, {5, 2, 3, 0xE9}},
                          {4, {5, 0}},
                          {5, {5, 7}},
                          {6, {2, 0x3F, 0x80, 0, 0}},
                          {7, {1, 0x3F, 0, 0, 0}},
                          {8, Bytes{5, 10, 3, 0xE9} + effect + effect + effect},
                          {9, Bytes{5, 10} + effect + effect + effect}}) {
        const Bytes sent = Bytes{1, c.type} + head + c.fields;
        // The extra 99 shows that a call stops at its own end, which batches rely on because their
        // items follow each other without lengths.
        Ref<ByteArray> ba = make<ByteArray>(sent + Bytes{99});
        ba->setPosition(1);
        Ref<RPC> rpc = RPC::createRPC(*ba);
        EXPECT_EQ(ba->position(), sent.size()) << int(c.type);
        EXPECT_EQ(rpc->bid, 256);
        Ref<ByteArray> again = make<ByteArray>();
        rpc->encode(*again);
        EXPECT_THAT(bytesOf(again), ElementsAreArray(sent)) << int(c.type);
    }
}

TEST(Batches, DamagedBatchesKeepWhatCameBeforeTheDamage) {
    const Bytes call = {1, 4, 0, 0, 0, 9, 5, 1};
    struct Case {
        Bytes batch;
        size_t items;
    };
    // The first byte is the number of items, and 0x80 gives none. Reading ends at an unknown item
    // type (2), an unknown call type (10), an item that lacks its last byte, or the end of the
    // data when the count promised more. The intact call after the unknown item is lost as well,
    // since nothing tells where it starts.
    for (const Case& c : {Case{Bytes{2} + UNIT + call, 2},
                          {Bytes{0}, 0},
                          {Bytes{0x80} + UNIT, 0},
                          {Bytes{}, 0},
                          {Bytes{3} + UNIT + Bytes{2, 0, 0} + call, 1},
                          {Bytes{3} + call + Bytes{1, 10} + UNIT, 1},
                          {Bytes{2} + call + Bytes(UNIT.begin(), UNIT.end() - 1), 1},
                          {Bytes{3} + call + UNIT, 2}}) {
        Ref<ByteArray> batch = make<ByteArray>(c.batch);
        EXPECT_EQ(StatusUnitEnvelope::readBatch(*batch).size(), c.items);
    }
    Ref<ByteArray> batch = make<ByteArray>(Bytes{2} + UNIT + call);
    auto items = StatusUnitEnvelope::readBatch(*batch);
    EXPECT_EQ(items[0].bid, 7);
    EXPECT_TRUE(items[0].su && !items[0].rpc && !items[1].su);
    EXPECT_TRUE(items[1].rpc.as<CharacterAbilityRPC>());
}

TEST(Monsters, AreReadWithTheirPaths) {
    // A monster has twelve bytes whose last one counts the path points, each of six bytes. This
    // one has none; the next has a single point, 1, -1, 3.
    const Bytes still = {0x80, 0, 1, 3, 0, 0, 0, 0, 90, 0, 4, 0};
    const Bytes walking = {0, 2, 2, 5, 0, 7, 0xD0, 1, 0, 0, 4, 1, 0, 1, 0xFF, 0xFF, 0, 3};
    // Type 2, the time 0x0003E8 = 1000 and a count of three, but only two bytes are left for the
    // third monster.
    Ref<ByteArray> batch = make<ByteArray>(Bytes{2, 0, 3, 0xE8, 3} + still + walking + Bytes{0, 3});
    batch->setPosition(1);
    MStatusArray monsters;
    monsters.fromSendableSU(*batch);
    EXPECT_EQ(monsters.deltaTime, 1000);
    EXPECT_EQ(monsters.executorStatus(MStatusArray::MONSTERNUM).toInt32(), 2) << "the third one breaks off";
    ASSERT_EQ(monsters.monsters.size(), 2u);
    EXPECT_EQ(monsters.monsters[0]->bid, -32768);
    EXPECT_TRUE(monsters.monsters[0]->positions.empty());
    const MStatusUnit& walker = *monsters.monsters[1];
    // Neither time is among the walker's own bytes; both come from the array that carries it.
    EXPECT_EQ(walker.beginTime, 1000);
    EXPECT_EQ(walker.deltaTime, 1000);
    EXPECT_EQ(walker.executorStatus(MStatusUnit::TRANSFERTIME).toInt32(), 2000);
    EXPECT_EQ(walker.executorStatus(MStatusUnit::SPEED).toInt32(), 256);
    EXPECT_THAT(walker.positions, ElementsAre(Vector3{1, -1, 3}));
}

TEST(RelayMessages, AreWrittenAsTheRelayReadsThem) {
    JoinBroadcastChannel join;
    join.mbid = 258;
    join.tp = JoinBroadcastChannel::SURVIVAL;
    join.xSverNum = 2;
    join.xSver = {40000, 1};
    join.bID = {3, 4};
    // The id 258 takes four bytes, then come the type and the number of servers. Server 40000 is
    // written as 0x9C40, above the range of a signed short. The last byte is the number of peers.
    EXPECT_THAT(bytesOf(join.encode()), ElementsAre(0, 0, 1, 2, 2, 2, 0x9C, 0x40, 0, 1, 0, 0, 0, 3, 0, 0, 0, 4, 0));
    // The count must agree with the list: one peer is announced but none is there.
    join.peersNum = 1;
    EXPECT_THROW(join.encode(), RangeError);

    ChangePeers change;
    change.cnt = 1;
    EXPECT_THAT(bytesOf(change.encode()), ElementsAre(0, 1, 0));
    change.peersNum = 1;
    change.peers = {-1};
    EXPECT_THAT(bytesOf(change.encode()), ElementsAre(0, 1, 1, 0xFF, 0xFF, 0xFF, 0xFF));
}

} // namespace
} // namespace qm
