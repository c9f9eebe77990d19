// What the render side's commands do to a battle, and that they harm nothing where there is none.
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleLocalNpcController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/QMDiscardedWeapon.h"
#include "platform/scene/Node3D.h"
#include "platform/sound/Sound3D.h"
#include "tests/battle/logic/BattleRoad.h"
#include "zgamenet/logicServerData/Hit.h"

using namespace qm;
using testing::IsEmpty;

namespace {

// Sends the render side's control commands to the logic worker and checks their effect. sendAll
// holds one common series of commands, which one test sends into a running battle and another
// sends with no battle begun. The first looks for the effects in the battle's objects and in the
// frame of the next step, the second only for the absence of errors. A third test stops a sound by
// its id and needs no battle either.
struct Commands : BattleRoad {
    // Makes a message of type Data and sets the members given as pairs of member pointer and
    // value, from left to right. Members that aren't named keep their defaults, and with no pairs
    // the message goes out as it was made.
    template <class Data, class... Members>
    void send(int32_t type, Members... members) {
        auto data = make<Data>();
        ((data.get()->*members.first = members.second), ...);
        worker.send(type, data);
    }
    void sendAll() {
        using Cmd = LogicCtrlCmd;
        // The values in this series are looked for again in EachTakesEffectInARunningBattle, for
        // example view level 2 and the place (10, 20, 300). Change them in both places.
        send<ChgWpPackData>(Cmd::TYPE_CHG_WP_PACK_DATA, std::pair(&ChgWpPackData::packIndex, 2));
        send<CanChgWpPackData>(Cmd::TYPE_CAN_CHG_WP_PACK_DATA, std::pair(&CanChgWpPackData::packIndex, 7));
        send<FullScreenData>(Cmd::TYPE_FULL_SCREEN_DATA, std::pair(&FullScreenData::fullScreen, true));
        send<ResizeData>(Cmd::TYPE_RESIZE_DATA, std::pair(&ResizeData::viewLevel, 2),
                         std::pair(&ResizeData::width, 640.), std::pair(&ResizeData::height, 360.));
        send<PullBackData>(Cmd::TYPE_PULL_BACK_DATA, std::pair(&PullBackData::x, 10.), std::pair(&PullBackData::y, 20.),
                           std::pair(&PullBackData::z, 300.));
        send<BitmapTextureUploadDataRe>(Cmd::TYPE_BITMAP_TEXTURE_UPLOADRE_DATA,
                                        std::pair(&BitmapTextureUploadDataRe::type, 3),
                                        std::pair(&BitmapTextureUploadDataRe::bid, 77));
        send<AddDebugPlayerData>(Cmd::TYPE_ADDDEBUGPLAYER_DATA, std::pair(&AddDebugPlayerData::debugType, 1),
                                 std::pair(&AddDebugPlayerData::num, 2));
        // The same command once more with its defaults only.
        send<AddDebugPlayerData>(Cmd::TYPE_ADDDEBUGPLAYER_DATA);
        worker.send(Cmd::TYPE_SEEBEHINDWALL_DATA);
        worker.send(Cmd::TYPE_CLOSE_SKYBOX_DATA);
        send<DiscardedWeaponData>(Cmd::TYPE_DISCARDEDWEAPON_DATA);
        send<DebugInfoData>(Cmd::TYPE_DEBUGINFO_DATA, std::pair(&DebugInfoData::info, std::string("getspeed")));
        // These types come without data and must pass without an error, in a battle as well as
        // without one.
        for (int32_t unknown : {Cmd::TYPE_UNDEFINED, 15, 600, int32_t{Cmd::TYPE_VIP_CONFIG_DATA}}) worker.send(unknown);
    }
};

} // namespace

TEST_F(Commands, EachTakesEffectInARunningBattle) {
    beginOnServer();
    // Player 2 is born as well, because the weapon dropped below is his and his character is
    // looked at after the commands.
    receive(reborn(1), reborn(2));
    auto weapon = make<DiscardWeaponRe>();
    weapon->bID = 2, weapon->id = 5, weapon->wId = 305;
    weapon->x = weapon->y = 0, weapon->z = 300;
    receive(weapon);
    // Makes sure that the weapon really lies there; otherwise the later check for an empty list
    // would prove nothing.
    ASSERT_EQ(battle().weaponController->discardedWeapons().size(), 1);
    // Counted before the commands, so the check rests on the two children added and not on how
    // many the sample map has.
    const size_t scenery = battle().world->map->children().size();

    sendAll();
    EXPECT_TRUE(battle().isFullScreenInteractive);
    EXPECT_EQ(battle().cameraController->currentCamera->viewLevel(), 2);
    EXPECT_EQ(character().model->position(), Vector3(10, 20, 300));
    EXPECT_EQ(battle().world->map->children().size(), scenery + 2);
    EXPECT_TRUE(battle().localNpcController);
    EXPECT_TRUE(battle().playerController->getNetPlayerByBid(2)->character()->canBeSeenBehindWall());
    EXPECT_THAT(battle().weaponController->discardedWeapons(), IsEmpty());
    // Some answers can't be read from the battle's objects: the pack change and the debug text are
    // records of the frame, so one more step is made to collect them.
    const LogicWorker::Frame frame = worker.step();
    EXPECT_TRUE(frame.picture);
    ASSERT_TRUE(frame.find<BtlChgPkgData>()) << "the new pack is told to the server";
    std::vector<std::string> lines;
    // A frame holds records of several kinds; only the debug texts are kept, among them the reply
    // to "getspeed".
    for (const Ref<FrameRecord>& record : frame.records)
        if (const auto line = record.as<DebugTextData>()) lines.push_back(line->txt);
    EXPECT_THAT(lines, testing::Contains(testing::StartsWith("local speed: ")));
    EXPECT_THAT(worker.errors(), IsEmpty());
}

TEST_F(Commands, DoNothingWithoutABattle) {
    // begin was never called, so each command has to cope with a missing battle, and so does the
    // quit that follows.
    sendAll();
    worker.send(LogicCtrlCmd::TYPE_BATTLEQUIT_DATA);
    EXPECT_THAT(worker.errors(), IsEmpty());
}

// The list names one of the two sounds and also 32000, which stands for no sound made here. The
// named one must stop, and the other must play on.
TEST_F(Commands, EndSoundsThatAreOver) {
    const auto over = make<Sound3D>("over"), other = make<Sound3D>("other");
    over->play();
    other->play();
    send<SoundStopData>(LogicCtrlCmd::TYPE_SOUND_STOP_DATA,
                        std::pair(&SoundStopData::sounds, List<int32_t>::of({over->id, 32000})));
    EXPECT_FALSE(over->playing());
    EXPECT_TRUE(other->playing());
}
