/*
 * Checks when SoundManager starts a sound, by counting the mixer channels that play. The fixture
 * writes a long wave file, the tests ask the singleton to play it by name and address, and the
 * event loop is turned until loading has had its effect.
 */
#include "uikit/SoundManager.h"

#include "platform/core/ByteArray.h"
#include "platform/loop/EventLoop.h"
#include "platform/services/Files.h"

#include <gtest/gtest.h>
#include <SDL2/SDL_mixer.h>

#include <chrono>

using namespace qm;

class SoundManagerTest : public testing::Test {
protected:
    SoundManagerTest() {
        constexpr uint32_t rate = 8000, samples = rate * 30; // longer than the test
        ByteArray wave;
        wave.setEndian(Endian::little);
        wave.writeUTFBytes("RIFF");
        wave.writeUint32(36 + samples);
        wave.writeUTFBytes("WAVEfmt ");
        // Little-endian words pack two 16-bit fields: 0x10001 is PCM with one channel, 0x80001 is
        // one byte per frame with 8 bits per sample.
        for (uint32_t word : {16u, 0x10001u, rate, rate, 0x80001u}) wave.writeUint32(word);
        wave.writeUTFBytes("data");
        wave.writeUint32(samples);
        wave.setLength(44 + samples);
        Files::write("click.wav", wave);
    }
    /// Whether so many voices come to sound, and stay as many.
    static bool voices(int count) {
        turnUntil([count] { return Mix_Playing(-1) == count; }, 10'000);
        // Turning on for another 100 ms lets a surplus voice show up, which a check at the first
        // match would miss.
        turnUntil([] { return false; }, 100);
        return Mix_Playing(-1) == count;
    }
    static void turnUntil(const std::function<bool()>& done, int ms) {
        auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(ms);
        while (!done() && std::chrono::steady_clock::now() < end) EventLoop::current().turn(5);
    }
    SoundManager& sounds = SoundManager::instance();
    const std::string click = Files::address("click.wav");
};

TEST_F(SoundManagerTest, AnEffectWaitsForItsFirstLoadAndThenOverlaps) {
    sounds.playEffect("buttonOver", click);
    sounds.playEffect("buttonOver", click); // still loading
    EXPECT_TRUE(voices(1));
    sounds.playEffect("buttonOver");
    // A name already loaded plays from what is held, so the other address does not matter.
    sounds.playEffect("buttonOver", "file://elsewhere");
    EXPECT_TRUE(voices(3));
    sounds.effectOpen = false;
    sounds.playEffect("buttonOver");
    // A play refused while effects are off must not bind the name to this address, or the next
    // play of buttonDown would add a fourth voice.
    sounds.playEffect("buttonDown", click);
    EXPECT_TRUE(voices(3));
    sounds.effectOpen = true;
    sounds.playEffect("buttonDown", "file://nowhere.wav");
    EXPECT_TRUE(voices(3));
    sounds.playEffect("buttonDown", click); // the first address stays
    EXPECT_TRUE(voices(3));
}

TEST_F(SoundManagerTest, MusicStartsAgainWhileItLoads) {
    sounds.playMusic("lobby", click);
    sounds.playMusic("lobby");
    EXPECT_TRUE(voices(2));
    sounds.musicOpen = false;
    sounds.playMusic("lobby");
    EXPECT_TRUE(voices(2));
}
