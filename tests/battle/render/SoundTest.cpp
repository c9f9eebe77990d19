/*
 * Checks that sounds start, change, stop and load as frames from the logic worker demand. tell()
 * only adds an item to the status collector; apply() sends all of them as one frame, lets the
 * stage run and returns the ended ids found in the answers. load() puts a ready driver into the
 * store, whereas ask() and isLoaded() go through the assets manager and a file.
 */
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/RenderCtrlCmdData.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "platform/loop/EventLoop.h"
#include "platform/services/Files.h"
#include "platform/sound/SoundDriver.h"
#include "platform/sound/SoundStore.h"
#include "tests/battle/render/PlayedBattle.h"

using namespace qm;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Sounds : PlayedBattle {
    static constexpr int32_t PLAY = SoundPlayData::STATE_PLAY, STOP = SoundPlayData::STATE_STOP;

    // One frame of the stage is run and its bundles dropped, so that apply() finds only later
    // answers.
    Sounds() {
        begin();
        pass();
        while (bundle()) {}
    }
    /// Half a second of silence.
    static Ref<ByteArray> silence() {
        constexpr int rate = 8000, length = rate / 2;
        const auto bytes = make<ByteArray>();
        ByteArray& wave = *bytes;
        wave.setEndian(Endian::little);
        wave.writeUTFBytes("RIFF");
        // A RIFF size leaves out its own first 8 bytes: 44 of header less 8 is 36, so 4036 here.
        wave.writeInt32(36 + length);
        wave.writeUTFBytes("WAVEfmt ");
        // Pairs of 16-bit fields share a number, the low half first: format 1 with one channel,
        // then one byte a block with 8 bits a sample.
        for (int number : {16, 1 | 1 << 16, rate, rate, 1 | 8 << 16}) wave.writeInt32(number); // one byte a sample
        wave.writeUTFBytes("data");
        wave.writeInt32(length);
        // Samples of 8 bits are unsigned with silence at 128, which has the same bits as -128.
        for (int i = 0; i < length; ++i) wave.writeInt8(-128);
        return bytes;
    }
    Ref<SoundDriver> load(int id) {
        auto clip = make<SoundClip>();
        clip->decode(*silence());
        auto driver = make<SoundDriver>(id, clip, 1);
        SoundStore::instance().add(driver);
        return driver;
    }
    template <class Data, class... A>
    void tell(A... fields) {
        QMStatusDataCollector::instance().addStatusData(make<Data>(fields...));
    }
    /// Ids that the logic worker learns have ended.
    std::vector<int32_t> apply() {
        frame(sync_++);
        pass(2);
        std::vector<int32_t> ended;
        while (const Ref<LogicCmdBundle> sent = bundle())
            for (const Ref<LogicCtrlCmd>& cmd : sent->ctrlCmds.items())
                if (const auto data = cmd->data.as<SoundStopData>()) ended = data->sounds.items();
        // A later list replaces an earlier one instead of adding to it.
        return ended;
    }

    static void ask(int32_t id, const std::string& url) {
        auto request = make<SoundLoadData>();
        request->id = id, request->url = url, request->volume = 1;
        QMRenderAssetsManager::instance().loadSound(request);
    }
    /// Asks for a sound's file, and waits for it.
    static bool isLoaded(int32_t id, const std::string& url) {
        QMRenderAssetsManager& assets = QMRenderAssetsManager::instance();
        ask(id, url);
        // Starts the request just queued; the event loop must then be turned by hand until the
        // loading is over.
        assets.checkLoadSound();
        while (assets.isLoadingSound) EventLoop::current().turn(5);
        return SoundStore::instance().get(id)->valid();
    }

private:
    int32_t sync_ = 0;
};

} // namespace

TEST_F(Sounds, PlayAsTheLogicWorkerSays) {
    const Ref<SoundDriver> shot = load(1), wind = load(2);
    tell<SoundPlayData>(1, PLAY, 0);
    tell<SoundUpdateData>(1, -0.5, 2.0);
    // The largest count marks an endless sound, and only such a one is started again by the
    // updates below.
    tell<SoundPlayData>(2, PLAY, INT32_MAX);
    EXPECT_THAT(apply(), IsEmpty());
    EXPECT_TRUE(shot->playing());
    EXPECT_EQ(shot->pan(), -0.5);
    EXPECT_EQ(shot->volume(), 2);

    shot->stop(), wind->stop(); // whatever silenced them
    tell<SoundUpdateData>(1, 0.0, 1.0);
    tell<SoundUpdateData>(2, 0.0, 1.0);
    apply();
    EXPECT_FALSE(shot->playing());
    EXPECT_TRUE(wind->playing()) << "goes on for ever";
    tell<SoundPlayData>(2, STOP, 0);
    apply();
    EXPECT_FALSE(wind->playing());
}

TEST_F(Sounds, AreLoadedAnewAfterAFailure) {
    const std::string url = Files::address("steps.wav");
    EXPECT_FALSE(isLoaded(1, url)) << "no file";
    Files::write("steps.wav", ByteArray(std::string_view("half a file")));
    EXPECT_FALSE(isLoaded(2, url));
    Files::write("steps.wav", *silence());
    EXPECT_TRUE(isLoaded(3, url));
    Files::remove("steps.wav");
    // The clip decoded for id 3 serves the same address again, though the file is gone.
    EXPECT_TRUE(isLoaded(4, url)) << "once is enough";
    ask(5, url);
    EXPECT_TRUE(SoundStore::instance().get(5)->valid()) << "it need not wait for its turn";
}

TEST_F(Sounds, WhatCannotPlayIsReportedAsEnded) {
    tell<SoundPlayData>(7, PLAY, 0);
    tell<SoundPlayData>(8, PLAY, 0);
    tell<SoundPlayData>(9, STOP, 0);
    // Neither 7 nor 8 has a driver. The later one is reported first, each of them once, and
    // stopping the unknown 9 reports nothing.
    EXPECT_THAT(apply(), ElementsAre(8, 7));
    EXPECT_THAT(apply(), IsEmpty());
}
