/*
 * Writes small files.txt and tones.txt descriptions into a temporary folder, packs them with
 * makeSounds and measures the result. The fixture's write() must run before pack(), because pack()
 * reads those two files, and samples() reads the tree that the last pack() left. Peaks, lengths
 * and pitch are then compared with the numbers in the descriptions.
 */
#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"

#include "platform/core/ByteArray.h"

#include <fstream>
#include <gmock/gmock.h>
#include <unistd.h>

namespace fs = std::filesystem;
using testing::ElementsAre, testing::HasSubstr;

namespace {

// Turns seconds into sample indexes, so 0.1 seconds is index 2205. It has to equal the rate of the
// packed sounds, or the time windows and pitches below shift.
constexpr int RATE = 22050;

/// Packs sounds of its own.
class Sounds : public testing::Test {
protected:
    Sounds() { fs::create_directories(folder_ / "sounds"); }
    ~Sounds() override { fs::remove_all(folder_); }

    void write(const std::string& files, const std::string& tones) {
        std::ofstream(folder_ / "sounds/files.txt") << files;
        std::ofstream(folder_ / "sounds/tones.txt") << tones;
    }
    // Starts from an empty tree, so a second call makes the sounds again instead of finding the
    // first ones.
    void pack() {
        fs::remove_all(folder_ / "tree");
        ResourceTree tree(folder_ / "tree");
        makeSounds(folder_, tree);
        tree.finish();
    }
    std::vector<int> samples(const std::string& name) const {
        for (auto& entry : fs::recursive_directory_iterator(folder_ / "tree/mobile/tempResource1")) {
            if (!entry.path().string().ends_with("/" + name + ".mp3")) continue;
            ByteArray bytes(readFile(entry.path()));
            bytes.setEndian(Endian::little);
            // The samples start at byte 44 and run to the end as 16-bit values, although the file
            // name ends in .mp3.
            bytes.setPosition(44);
            std::vector<int> found;
            while (bytes.bytesAvailable() > 0) found.push_back(bytes.readInt16());
            return found;
        }
        // This records the failure without stopping the test, which goes on with an empty list.
        ADD_FAILURE() << "no " << name;
        return {};
    }
    static int loudest(const std::vector<int>& samples, double from, double to) {
        int peak = 0;
        for (auto i = static_cast<size_t>(from * RATE); i < static_cast<size_t>(to * RATE) && i < samples.size(); ++i)
            peak = std::max(peak, std::abs(samples[i]));
        return peak;
    }
    /// In hertz, of a plain tone.
    static double pitch(const std::vector<int>& samples) {
        // Counts the rises through zero, one per wave. Half a second at 400 hertz has about 200 in
        // 11025 samples, and 200 * 22050 / 11025 = 400. One rise missed at the edge costs 2 hertz,
        // within the tolerance of 4.
        int turns = 0;
        for (size_t i = 1; i < samples.size(); ++i) turns += samples[i - 1] < 0 && samples[i] >= 0;
        return turns * double(RATE) / double(samples.size());
    }

    const fs::path folder_ = fs::temp_directory_path() / ("sounds-test-" + std::to_string(getpid()));
};

} // namespace

TEST_F(Sounds, PartsStartAtTheirStatedTimes) {
    // The tone has strength 1 and the sound loud=0.5, so the first pip peaks at half of 32768. The
    // second has strength 0.5 and peaks at a quarter.
    write("weapon c4/ beep",
          "pip\n  tone 0.1 1000 1 steady\nbeep loud=0.5 lasts=1 pitch=1\n  pip 0 1\n  pip 0.4 0.5\n");
    pack();
    const std::vector<int> beep = samples("beep");
    EXPECT_EQ(beep.size(), RATE) << "the pause behind it belongs to it";
    EXPECT_NEAR(loudest(beep, 0, 0.1), 16384, 50);
    EXPECT_EQ(loudest(beep, 0.11, 0.39), 0);
    EXPECT_NEAR(loudest(beep, 0.4, 0.5), 8192, 50);
    EXPECT_EQ(loudest(beep, 0.51, 1), 0);
}

TEST_F(Sounds, AreReproducibleAndDifferFromEachOther) {
    write("character human/common/ step1..2", "step\n  noise 0.1 3000-500 1\n  ring 0.1 900 1\n  echo 0.1 0.3\n");
    pack();
    const std::vector<int> one = samples("step1"), two = samples("step2");
    pack();
    EXPECT_EQ(samples("step1"), one);
    EXPECT_NE(one, two);
}

TEST_F(Sounds, NumberedSoundsRiseInPitch) {
    // The factor applies once more per number: 400, 400 * 1.5 = 600, 600 * 1.5 = 900.
    write("character human/ kill1..3", "kill rises=1.5\n  tone 0.5 400 1 steady\n");
    pack();
    EXPECT_NEAR(pitch(samples("kill1")), 400, 4);
    EXPECT_NEAR(pitch(samples("kill2")), 600, 4);
    EXPECT_NEAR(pitch(samples("kill3")), 900, 4);
}

TEST_F(Sounds, CallsAreSpokenInTwoVoices) {
    write("radio english/male/ Go\nradio english/female/ Go", "Go \"Go $(true); 'now'!\"\n");
    pack();
    // Keyed by the bytes, so two equal voices would fall into one entry and fail the count.
    std::map<std::string, int> sizes;
    for (auto& entry : fs::recursive_directory_iterator(folder_ / "tree/mobile/tempResource1/assets"))
        if (entry.is_regular_file()) sizes[readFile(entry.path())] = static_cast<int>(entry.file_size());
    ASSERT_EQ(sizes.size(), 2u);
    // At two bytes a sample, RATE bytes are 11025 samples.
    for (auto& [bytes, size] : sizes) EXPECT_GT(size, RATE) << "half a second";
}

TEST_F(Sounds, UnknownWordsAreRefusedWithTheirLine) {
    // The second case shows that blank lines count towards the line number. In the last, clunk is
    // used before its own description.
    const struct {
        const char *tones, *fault;
    } cases[] = {
        {"clack\n  noise 0.1 900 1 steedy\n", "tones.txt:2: nobody knows the word steedy"},
        {"clack\n\n  noise 0.1 900 1 rize=2 # far\n", "tones.txt:3: nobody knows the word rize=2"},
        {"clack laud=1\n  noise 0.1 900 1\n", "tones.txt:1: nobody knows the word laud=1"},
        {"clack\n  noise 0.1 900\n", "tones.txt:2: 3 numbers"},
        {"clack\n  clunk 0 1\nclunk\n  noise 0.1 900 1\n", "tones.txt:2: neither"},
    };
    for (const auto& one : cases) {
        write("weapon rifle/ clack", one.tones);
        EXPECT_THAT([&] { pack(); }, testing::ThrowsMessage<FormatError>(HasSubstr(one.fault)));
    }
}

TEST_F(Sounds, UndescribedSoundsAreReported) {
    // The * entry does not count as a description: fire has an entry of its own, spin does not.
    write("weapon rifle/ fire spin", "*\n  tone 0.1 440 1\nfire\n  noise 0.1 900 1\n");
    EXPECT_THAT(undescribedSounds(folder_), ElementsAre(HasSubstr("rifle/spin")));
}
