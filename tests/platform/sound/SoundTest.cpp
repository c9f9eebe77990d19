/*
 * Tests sound playback from decoding to mixed output, using generated WAVE tones of constant
 * level. SoundDriver plays a decoded clip, StreamedSound loads its own bytes, and SoundStore
 * collects in "ended" the ids of drivers that ended without being stopped. Most tests turn the
 * loop in real time and look at that list. The output tests let SDL write to a file, then measure
 * the level and length of what was heard.
 */
#include "platform/core/PerWorker.h"
#include "platform/loop/EventLoop.h"
#include "platform/services/Files.h"
#include "platform/sound/SoundDriver.h"
#include "platform/sound/SoundStore.h"
#include "platform/sound/StreamedSound.h"

#include <gmock/gmock.h>

#include <chrono>
#include <cstdlib>
#include <fstream>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int RATE = 44100;

/// A mono WAVE file of that length and level.
Ref<ByteArray> tone(int ms, int16_t level = 10000) {
    // 20 ms make 882 samples. The product is computed as int, so ms must stay below about 48,000.
    uint32_t samples = static_cast<uint32_t>(RATE * ms / 1000);
    auto wave = make<ByteArray>();
    // WAVE numbers are little-endian, so this must precede the first number written.
    wave->setEndian(Endian::little);
    wave->writeUTFBytes("RIFF");
    // Counts what follows this field: 36 bytes of headers plus two per sample.
    wave->writeUint32(36 + samples * 2);
    wave->writeUTFBytes("WAVEfmt ");
    wave->writeUint32(16);
    // Uncompressed PCM, one channel.
    for (int word : {1, 1}) wave->writeInt16(word);
    wave->writeUint32(RATE);
    wave->writeUint32(RATE * 2);
    // Two bytes per frame, 16 bits per sample.
    for (int word : {2, 16}) wave->writeInt16(word);
    wave->writeUTFBytes("data");
    wave->writeUint32(samples * 2);
    for (uint32_t i = 0; i < samples; ++i) wave->writeInt16(level);
    return wave;
}

class SoundTest : public testing::Test {
protected:
    Ref<SoundClip> clip(int ms) {
        auto made = make<SoundClip>();
        made->decode(*tone(ms));
        return made;
    }
    void runFor(int ms) {
        runUntil([] { return false; }, ms);
    }
    // Gives up silently after the time limit, so callers check the outcome themselves. Real time
    // must pass, since playback does not follow a test clock.
    void runUntil(const std::function<bool()>& done, int ms = 20000) {
        auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(ms);
        while (!done() && std::chrono::steady_clock::now() < end) loop.turn(5);
    }
    EventLoop& loop = EventLoop::current();
    SoundStore& store = SoundStore::instance();
};

} // namespace

// Restarting and stopping add nothing to the list, while a clip without samples ends within
// play(). The restarted driver is listed once although it was played twice.
TEST_F(SoundTest, ReportsEndsThatNobodyAskedFor) {
    Ref<SoundClip> brief = clip(20), endless = clip(100);
    auto once = make<SoundDriver>(1, brief, 5), looped = make<SoundDriver>(2, endless, 5);
    auto stopped = make<SoundDriver>(3, brief, 5), empty = make<SoundDriver>(4, make<SoundClip>(), 5);
    once->play();
    once->play(); // a restart
    looped->play(INT32_MAX);
    stopped->play();
    stopped->stop();
    EXPECT_THAT(store.ended, IsEmpty());
    empty->play();
    EXPECT_FALSE(empty->valid());
    EXPECT_THAT(store.ended, ElementsAre(4));
    runUntil([&] { return !once->playing(); });
    // Longer than the looped clip of 100 ms, so it passes its end at least once without being
    // reported.
    runFor(150);
    EXPECT_THAT(store.ended, ElementsAre(4, 1));
    EXPECT_TRUE(looped->playing());
    EXPECT_EQ(looped->loops(), INT32_MAX);
    // Stopping everything at once is reported, unlike stop() on a single driver.
    stopAllSounds();
    EXPECT_FALSE(looped->playing());
    EXPECT_THAT(store.ended, ElementsAre(4, 1, 2));
}

TEST_F(SoundTest, PausingIsNotReportedAsTheEnd) {
    auto driver = make<SoundDriver>(1, clip(60), 5);
    driver->play();
    driver->pause();
    EXPECT_FALSE(driver->playing());
    // Far longer than the 60 ms clip, so a pause that let it run on would show up as an end.
    runFor(200);
    EXPECT_THAT(store.ended, IsEmpty());
    driver->play();
    EXPECT_TRUE(driver->playing());
    runUntil([&] { return !driver->playing(); });
    EXPECT_THAT(store.ended, ElementsAre(1));
}

TEST_F(SoundTest, SoundsBeyondTheLastVoiceEndImmediately) {
    Ref<SoundClip> shared = clip(10000);
    std::vector<Ref<SoundDriver>> drivers;
    // Makes one driver more than there are voices. The ids start at 0, so the one left over has
    // the id VOICES. The clip lasts ten seconds to keep the voices occupied meanwhile.
    for (int id = 0; id <= Mixer::VOICES; ++id) {
        drivers.push_back(make<SoundDriver>(id, shared, 5));
        drivers.back()->play();
    }
    EXPECT_THAT(store.ended, ElementsAre(Mixer::VOICES));
    // A freed voice can be taken by the driver that was turned away.
    drivers[7]->stop();
    drivers.back()->play();
    EXPECT_TRUE(drivers.back()->playing());
}

TEST_F(SoundTest, DisposingTheStoreEndsItsSoundsSilently) {
    Ref<SoundDriver> driver = make<SoundDriver>(7, clip(20), 5);
    store.add(driver);
    EXPECT_EQ(store.get(7), driver);
    EXPECT_FALSE(store.get(8));
    driver->play();
    // An end already waiting in the list must vanish too, and the wait below outlasts the 20 ms
    // clip.
    store.ended.push_back(9);
    store.disposeAll();
    runFor(100);
    EXPECT_FALSE(store.get(7));
    EXPECT_THAT(store.ended, IsEmpty());
}

TEST_F(SoundTest, TheWorkerMayEndWhileItPlays) {
    Ref<SoundDriver> driver = make<SoundDriver>(7, clip(1000), 5);
    store.add(driver);
    driver->play();
    // Discards the worker's shared objects in mid-play; the driver held here must still answer.
    WorkerStatics::current()->clear();
    EXPECT_TRUE(driver->playing());
}

TEST_F(SoundTest, BrokenBytesAreAnError) {
    auto silent = make<SoundClip>();
    EXPECT_THROW(silent->decode(ByteArray(std::string_view("no sound at all"))), FormatError);
    EXPECT_THROW(silent->decode(ByteArray()), FormatError);
    EXPECT_FALSE(silent->decoded());
}

TEST_F(SoundTest, StreamedSoundsLoadFromTheirAddress) {
    Files::write("tone.mp3", *tone(2000)); // what it is, its bytes tell
    auto sound = make<StreamedSound>(Files::address("tone.mp3"));
    auto broken = make<StreamedSound>(Files::address("nowhere.mp3"));
    std::vector<std::string> heard;
    for (std::string_view type : {"complete", "ioError"}) {
        sound->addEventListener(type, [&heard, type] { heard.push_back("sound " + std::string(type)); });
        broken->addEventListener(type, [&heard, type] { heard.push_back("broken " + std::string(type)); });
    }
    // Playing may be asked for before the bytes are there; nothing is loaded until the loop turns.
    sound->play(0, 0, 0.4);
    broken->play();
    EXPECT_EQ(sound->bytesLoaded(), 0);
    runUntil([&] { return heard.size() == 2; });
    // The two loads are independent, so their order is not fixed.
    EXPECT_THAT(heard, testing::UnorderedElementsAre("sound complete", "broken ioError"));
    EXPECT_GT(sound->bytesLoaded(), 0);
    EXPECT_EQ(sound->bytesLoaded(), sound->bytesTotal());
    broken->play();
}

/// Equal samples that are not silence.
struct Stretch {
    int left, right, ms;
    bool operator==(const Stretch&) const = default;
};
// GoogleTest finds this by its name and prints the values when a comparison fails.
void PrintTo(const Stretch& s, std::ostream* out) {
    *out << "{" << s.left << ", " << s.right << ", " << s.ms << " ms}";
}

/// What comes out of the mixer, written to a file instead of played.
class SoundOutputTest : public SoundTest {
protected:
    // SDL reads these variables when it opens the audio device, so they must be set before the
    // first sound plays. The file name is ready by then, as members are initialised before the
    // constructor's body.
    SoundOutputTest() {
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    }
    ~SoundOutputTest() override {
        // Later tests get the silent driver back.
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        std::remove(file.c_str());
    }
    // Splits the recording into runs of equal level and drops the silent ones. Call it last, since
    // it discards the worker's sound objects to complete the file.
    std::vector<Stretch> output() {
        WorkerStatics::current()->clear(); // closes the file
        std::ifstream in(file, std::ios::binary);
        std::vector<Stretch> stretches;
        int frames = 0, left = 0, right = 0;
        auto end = [&] {
            // Rounds to whole milliseconds: 2205 frames give (2,205,000 + 22,050) / 44,100 = 50.
            if (left || right) stretches.push_back({left, right, (frames * 1000 + RATE / 2) / RATE});
            frames = 0;
        };
        // Frames are counted after the body, so the frame that opens a new stretch belongs to it.
        for (int16_t frame[2]; in.read(reinterpret_cast<char*>(frame), sizeof frame); ++frames)
            if (std::abs(frame[0] - left) > 1 || std::abs(frame[1] - right) > 1) { // the decoder rounds
                end();
                left = frame[0];
                right = frame[1];
            }
        end();
        return stretches;
    }
    // The process id keeps test runs side by side from sharing a file.
    std::string file = testing::TempDir() + "sound-output-" + std::to_string(getpid());
};

TEST_F(SoundOutputTest, DriversPlayWithVolumePanAndLoops) {
    // Volume 5 is full and more is capped, so 20 leaves the tone at 10000 and 2 gives 4000. Pan -1
    // silences the right side; 0.5 halves the left to 2000. Two loops mean three passes, 150 ms.
    auto driver = make<SoundDriver>(1, clip(50), 20); // louder than full
    auto play = [&](int loops) {
        driver->play(loops);
        runUntil([&] { return !driver->playing(); });
    };
    play(0);
    driver->setVolume(2);
    driver->setPan(-1);
    play(2);
    driver->setPan(0.5);
    play(0);
    driver = {};
    EXPECT_THAT(output(), ElementsAre(Stretch{10000, 10000, 50}, Stretch{4000, 0, 150}, Stretch{2000, 4000, 50}));
}

TEST_F(SoundOutputTest, StreamedSoundsStartWhereTheyAreTold) {
    Files::write("tone.wav", *tone(100));
    auto sound = make<StreamedSound>(Files::address("tone.wav"));
    // Starts at 70 of 100 ms and repeats once from there: 2 × 30 = 60 ms at half level. The next
    // call starts beyond the end and adds nothing audible.
    sound->play(70, 1, 0.5);
    sound->play(500);
    sound = {}; // is heard all the same
    runFor(600);
    EXPECT_THAT(output(), ElementsAre(Stretch{5000, 5000, 60}));
}
