/*
 * Sends a bundle of two commands through a channel whose two ends are both the current worker,
 * then reads it back and checks the fields. One payload arrives as its own class, the other only
 * as a record whose fields are read by key, so both ways a payload can cross are covered.
 */
#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/registerMessageClass.h"
#include "platform/loop/Worker.h"

#include <gmock/gmock.h>

using namespace qm;

TEST(Commands, KeepTheirRecordsOnTheWayToTheOtherWorker) {
    registerMessageClass();
    auto channel = Channel::create(Worker::current(), Worker::current());
    auto map = make<MapInitData>();
    map->name = "map";
    map->modelNames = {"floor", "wall"};
    map->models = {make<ByteArray>("f"), nullptr};
    map->materialIDs = {7};
    auto debug = make<DebugInfoData>();
    debug->info = "fps";
    debug->paras = {"a", "b"};
    auto bundle = make<LogicCmdBundle>();
    bundle->ctrlCmds = {make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_MAP_INIT_DATA, map),
                        make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_DEBUGINFO_DATA, debug)};
    bundle->sync = 3;
    channel->send(bundle);
    // Emptied between send and receive, so the size of 2 expected below holds only if the channel
    // does not share this list with the sender.
    bundle->ctrlCmds.clear(); // the sender uses it again

    auto got = channel->receive().as<LogicCmdBundle>();
    ASSERT_TRUE(got);
    EXPECT_EQ(got->sync, 3);
    ASSERT_EQ(got->ctrlCmds.size(), 2);
    auto copy = got->ctrlCmds.at(0)->data.as<MapInitData>();
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->modelNames.at(1), "wall");
    EXPECT_EQ(copy->models.at(0)->toString(), "f");
    EXPECT_FALSE(copy->models.at(1));
    EXPECT_EQ(copy->materialIDs.at(0), 7);
    const Value plain = got->ctrlCmds.at(1)->data; // its class has no alias
    EXPECT_TRUE(plain.isRecord());
    EXPECT_EQ(plain["info"], Value("fps"));
    EXPECT_EQ(plain["paras"][1], Value("b"));
}
