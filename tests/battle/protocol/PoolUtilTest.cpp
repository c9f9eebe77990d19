/*
 * Checks that the pool hands out status units as a stack and takes apart the paths of monsters.
 * Both tests use the one shared instance, so what either leaves in it can reach the other.
 */
#include "battle/protocol/PoolUtil.h"

#include <gmock/gmock.h>

namespace qm {
namespace {

TEST(PoolUtil, handsOutLastWhatCameBackFirst) {
    PoolUtil& pool = PoolUtil::instance();
    EXPECT_EQ(pool.createVector3D(), Vector3());
    EXPECT_EQ(pool.createMStatusUnit()->beginTime, -1);

    const Ref<StatusUnit> first = pool.createStatusUnit(), second = pool.createStatusUnit();
    EXPECT_NE(first, second);
    EXPECT_EQ(first->deltaTime, 0);
    second->deltaTime = 40;
    pool.restoreStatusUnit(first);
    pool.restoreStatusUnit(second);
    EXPECT_EQ(pool.createStatusUnit(), second);
    // A unit comes back with its old values, so whoever takes one must set its fields.
    EXPECT_EQ(second->deltaTime, 40);
    EXPECT_EQ(pool.createStatusUnit(), first);
}

TEST(PoolUtil, takesTheirPathsFromMonsters) {
    PoolUtil& pool = PoolUtil::instance();
    const Ref<MStatusUnit> unit = pool.createMStatusUnit();
    unit->positions = {{5, 6, 7}, {1, 0, 0}, {2, 0, 0}};
    pool.restoreMStatusUnit(unit);
    EXPECT_TRUE(unit->positions.empty());
    // The points come out in the order of the path, {5, 6, 7} first, although units come back last
    // one first.
    for (const Vector3& point : {Vector3{5, 6, 7}, {1, 0, 0}, {2, 0, 0}}) EXPECT_EQ(pool.createVector3D(), point);
    EXPECT_EQ(pool.createMStatusUnit(), unit);
}

} // namespace
} // namespace qm
