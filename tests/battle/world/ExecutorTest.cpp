/*
 * Checks how queues of timed status units are kept, for remote players and for monsters. Units are
 * handed in one by one, and the times of the current, the next and the waiting ones are then read
 * as a single list. A remote player's queue also turns down units that lie too close to others,
 * while a monster's keeps them in order without asking for a distance.
 */
#include "battle/logic/model/player/executor/BaseNetExecutor.h"
#include "battle/logic/model/player/executor/BaseNPCExecutor.h"

#include <gmock/gmock.h>

namespace qm {
namespace {

using Times = std::vector<int32_t>; // the current unit, the next one, those behind it

struct Remote : BaseNetExecutor {
    Remote() : BaseNetExecutor("address", "7", "account") {}
    // Builds the state before a case by the same way that units arrive, so these times have to be
    // acceptable themselves.
    Remote(const Times& times) : Remote() {
        for (int32_t time : times) receive(time);
    }
    void receive(int32_t time) {
        Ref<StatusUnit> unit = make<StatusUnit>();
        unit->deltaTime = time;
        setGameStateClosure(unit);
    }
    // There is always a current unit, even before the first one arrives; the next one may be
    // missing.
    Times times() const {
        Times all{_currentSu->deltaTime};
        if (_nextSu) all.push_back(_nextSu->deltaTime);
        for (const Ref<StatusUnit>& unit : _toPlaySuList) all.push_back(unit->deltaTime);
        return all;
    }
};

TEST(RemoteExecutor, keepsUnitsInOrderAndApart) {
    // The distance needed depends on the place. Before the next unit 100 is too little: 1100 is
    // refused ahead of 1200, 1050 is taken. Between the next and the waiting ones 100 on both
    // sides will do, as for 1300. Behind the last it must be more than 100, so 1500 is refused
    // after 1400 and 1501 taken.
    const struct {
        Times before;
        int32_t unit;
        bool taken;
    } cases[] = {
        {{}, 1, true}, // the very first, whatever its time
        {{1000}, 1000, false},
        {{1000}, 900, false},
        {{1000, 1200}, 1150, false},
        {{1000, 1200}, 1100, false},
        {{1000, 1200}, 1050, true},
        {{1000, 1200, 1400}, 1350, false},
        {{1000, 1200, 1400}, 1300, true},
        {{1000, 1200, 1400}, 1450, false},
        {{1000, 1200, 1400}, 1500, false},
        {{1000, 1200, 1400}, 1501, true},
        {{1000, 1200, 1400, 1800}, 1600, true},
        {{1000, 1200, 1400, 1800}, 1500, true},
        {{1000, 1200, 1400, 1550}, 1450, false},
        {{1000, 1200}, 1200, true},
        {{1000, 1200, 1400}, 1400, false},
    };
    for (const auto& c : cases) {
        Ref<Remote> remote = make<Remote>(c.before);
        // A fresh executor shows a current time of 0. The first unit replaces that one instead of
        // lining up behind it.
        ASSERT_EQ(remote->times(), c.before.empty() ? Times{0} : c.before);
        remote->receive(c.unit);
        Times after = c.before;
        if (c.taken) after.insert(std::upper_bound(after.begin(), after.end(), c.unit), c.unit);
        EXPECT_EQ(remote->times(), after) << testing::PrintToString(c.before) << " and " << c.unit;
    }
}

TEST(RemoteExecutor, goesOnWhenTheNextUnitIsDue) {
    Ref<Remote> remote = make<Remote>(Times{1000, 1200, 1400});
    // A tick is 50 ms and the next unit is due 200 ms after the current one, so 195 isn't enough.
    // The further 4 ticks bring it on, but not the one after it.
    remote->onTick(3.9); // 195 ms
    EXPECT_EQ(remote->times(), (Times{1000, 1200, 1400}));
    remote->onTick(4);
    EXPECT_EQ(remote->times(), (Times{1200, 1400}));
}

TEST(MonsterExecutor, keepsUnitsInOrder) {
    // What isn't later than the current unit is dropped, like 900 and 1000. A time already waiting
    // is kept twice, like 1600.
    const struct {
        Times before;
        int32_t unit;
        Times after;
    } cases[] = {
        {{}, 500, {500}},
        {{1000, 1400}, 1200, {1000, 1200, 1400}},
        {{1000, 1400}, 900, {1000, 1400}},
        {{1000, 1400}, 1000, {1000, 1400}},
        {{1000, 1400, 1600, 1800}, 1600, {1000, 1400, 1600, 1600, 1800}},
        {{1000, 1400, 1600, 1800}, 2000, {1000, 1400, 1600, 1800, 2000}},
    };
    for (const auto& c : cases) {
        Ref<BaseNPCExecutor> monster = make<BaseNPCExecutor>(3);
        const auto receive = [&](int32_t time) {
            Ref<MStatusUnit> unit = make<MStatusUnit>();
            unit->deltaTime = time;
            monster->setGameStateClosure(unit);
        };
        for (int32_t time : c.before) receive(time);
        receive(c.unit);
        Times times{monster->msu->deltaTime};
        if (monster->nextMsu) times.push_back(monster->nextMsu->deltaTime);
        for (const Ref<MStatusUnit>& unit : monster->toPlayMsuList) times.push_back(unit->deltaTime);
        EXPECT_EQ(times, c.after);
    }
}

} // namespace
} // namespace qm
