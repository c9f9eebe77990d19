// Which sounds play, how loud, and what the render side is told of them.
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleMessageRadioSound.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/logic/sound/QMBattleSystemEffectSound.h"
#include "battle/logic/sound/QMC4Sound.h"
#include "battle/logic/sound/QMDaggerSound.h"
#include "battle/logic/sound/QMElectricGrenadeSound.h"
#include "battle/logic/sound/QMHumanCharacterSound.h"
#include "battle/logic/sound/QMShootingWeaponSound.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/QMThreadProxy.h"
#include "config/ToolConfig.h"
#include "platform/loop/Clock.h"
#include "platform/scene/Camera.h"
#include "platform/services/Random.h"
#include "platform/sound/SoundRegistry.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The mixer and the collector of records are shared by all tests, so the constructor sets the
// mixer up anew and drops the records waiting until then. The volume setting of 50 halves what a
// test asks for.
struct Sounds : testing::Test {
    Sounds() {
        settings->efMusicVol = 50;
        mixer.init(settings);
        told();
    }

    /// "play fire", "stop fire", "mute fire" ... by the file's name; updates are left out.
    std::vector<std::string> told() {
        auto bytes = make<ByteArray>();
        bytes->setEndian(Endian::little);
        // Encoding also empties the collector: a second call right after gives an empty list and
        // sets `updates` to 0.
        QMStatusDataCollector::instance().encode(*bytes);
        bytes->setPosition(0);
        std::vector<std::string> all;
        updates = 0;
        QMStatusDataCollector::decode(*bytes, [&](const Ref<StatusData>& record) {
            if (const auto play = record.as<SoundPlayData>()) {
                const char* word = play->play == 1 ? "play " : play->play == 2 ? "stop " : "pause ";
                all.push_back(word + name(play->id));
            } else if (const auto update = record.as<SoundUpdateData>()) {
                ++updates;
                // A mute is no record of its own but an update with volume 0, so it counts among
                // the updates as well.
                if (update->volume == 0) all.push_back("mute " + name(update->id));
            }
        });
        return all;
    }
    static std::string name(int32_t id) {
        const std::string url = SoundRegistry::instance().get(id)->url;
        // "a/12.mp3" gives "12". Without a slash `npos` + 1 wraps round to 0, so "fight.mp3" gives
        // "fight".
        return url.substr(url.rfind('/') + 1, url.rfind('.') - url.rfind('/') - 1);
    }
    static void end(const char* file) { // as the render side reports it
        // Stops every sound of that name, also several copies of one file, among the first 1000
        // ids.
        for (int32_t id = 0; id < 1000; ++id)
            if (const Ref<Sound3D> sound = SoundRegistry::instance().get(id); sound && name(id) == file) sound->stop();
    }

    StepClock clock;
    Ref<ToolConfig> settings = make<ToolConfig>();
    QMBattleSoundController& mixer = QMBattleSoundController::instance();
    int updates = 0;
};

} // namespace

TEST_F(Sounds, OnlyTheLoudestHundredAreHeard) {
    std::vector<Ref<Sound3D>> all;
    for (int i = 0; i < 102; ++i) {
        all.push_back(QMSoundResource::getSound3D("a/" + toText(i) + ".mp3", 100));
        // 102 sounds for 100 places; the first two are the quieter ones and have to give way.
        mixer.playObjectSound(all.back(), i < 2 ? 1 : 2, {});
    }
    told();
    mixer.update(1);
    EXPECT_THAT(told(), ElementsAre("mute 1", "mute 0")); // of equals those that began earlier
    // The two that fall silent are told once, with the 100 others. From the next update on just
    // the 100 audible ones are sent.
    EXPECT_EQ(updates, 102);
    mixer.update(1);
    EXPECT_THAT(told(), IsEmpty());
    EXPECT_EQ(updates, 100);
    // This frees one place, and of the two equally quiet sounds the later one gets it.
    all[50]->stop();
    mixer.update(1);
    told();
    EXPECT_FALSE(all[1]->muted);
    EXPECT_TRUE(all[0]->muted);
}

TEST_F(Sounds, SystemSoundsBeyondTwentyPlayOnByThemselves) {
    // Started before the twenty others. The alert is neither muted nor among the 20 updates, but
    // it can still be stopped, and though asked for twice it stops once.
    mixer.btlSysEffectSound->playTrainAlert();
    mixer.btlSysEffectSound->playTrainAlert();
    for (int i = 0; i < 20; ++i) mixer.playSystemSound(QMSoundResource::getSound3D("a/" + toText(i) + ".mp3", 100), 1);
    told();
    mixer.update(1);
    EXPECT_THAT(told(), IsEmpty());
    EXPECT_EQ(updates, 20);
    mixer.btlSysEffectSound->stopTrainAlert();
    EXPECT_THAT(told(), ElementsAre("stop alert"));
}

TEST_F(Sounds, TheSettingScalesEveryVolumeAndSwitchesEffectsOff) {
    const Ref<Sound3D> sound = QMSoundResource::getSound3D("a/b.mp3", 100);
    mixer.playObjectSound(sound, 4, {});
    // 4 * 50 / 100 = 2.
    EXPECT_EQ(sound->volume, 2);
    settings->efMusic = 1;
    mixer.playObjectSound(sound, 4, {});
    EXPECT_EQ(sound->volume, 0);
    // Three calls make two plays: a sound asked for at volume 0 does not start, while one silenced
    // by the setting does.
    mixer.playObjectSound(sound, 0, {});
    EXPECT_THAT(told(), ElementsAre("play b", "play b"));
}

TEST_F(Sounds, AmbientSoundsComeInTurnWhileItIsQuiet) {
    // Every number drawn is 0, which fixes the pauses, so the seconds below can be exact.
    Random::script(std::vector<double>(1000, 0));
    for (const char* file : {"amb/1.mp3", "amb/2.mp3"}) mixer.addAmbientSound(file, 1);
    std::vector<std::string> heard;
    int second = 0;
    const auto listen = [&](int seconds) {
        for (int i = 0; i < seconds; ++i) {
            clock.advance(1000);
            // 20 frames of 50 ms make up the 1000 ms by which the clock has moved.
            mixer.update(20);
            ++second;
            for (const std::string& one : told()) heard.push_back(toText(second) + " " + one);
            // Both are ended each second, so an ambient sound never holds up the next one.
            end("1"), end("2");
        }
    };
    listen(40);
    // The second file follows 3 seconds after the first, and the pair returns after 19 seconds: 17
    // to 36, 20 to 39.
    EXPECT_THAT(heard, ElementsAre("17 play 1", "20 play 2", "36 play 1", "39 play 2"));
    // These three are never ended, so it does not get quiet again and no ambient sound follows in
    // 30 seconds. The count of seconds goes on, hence 41.
    for (int i = 0; i < 3; ++i) mixer.playObjectSound(QMSoundResource::getSound3D("fight.mp3", 100), 1, {});
    heard.clear();
    listen(30);
    EXPECT_THAT(heard, ElementsAre("41 play fight", "41 play fight", "41 play fight"));
}

TEST_F(Sounds, MapObjectsPlayTheirSoundNearby) {
    // The sounds near the map's objects depend on the battle's camera, so a battle and its camera
    // are needed here.
    QMThreadProxy::instance().startLogicThread();
    const Ref<QMBattle> battle = QMBattle::creatNewInstance();
    battle->cameraController->init(settings);
    mixer.addMapItemSound("fountain.mp3", {500, 0, 0}, 1, 500);
    mixer.addMapItemSound("fountain.mp3", {0, 5000, 0}, 1, 500); // another one of the kind
    Camera& ear = *battle->cameraController->currentCamera->camera();
    // Exactly 500 away from the first fountain, which is not near enough yet. At x = 1 the
    // distance is 499 and it plays, at -1 it is 501 and it stops. The other one stays out of reach
    // throughout.
    ear.x = ear.y = ear.z = 0;
    told();
    mixer.update(1);
    EXPECT_THAT(told(), IsEmpty());
    ear.x = 1;
    mixer.update(1);
    // A second update while in reach must not start it again; the two updates of volume come from
    // the two calls.
    mixer.update(1);
    EXPECT_THAT(told(), ElementsAre("play fountain"));
    EXPECT_EQ(updates, 2);
    ear.x = -1;
    mixer.update(1);
    EXPECT_THAT(told(), ElementsAre("stop fountain"));
}

TEST_F(Sounds, StepsAlternateBetweenTwoSounds) {
    QMHumanCharacterSound human("male01/");
    std::vector<int> feet;
    for (int i = 0; i < 20; ++i) {
        human.playStep({}, {});
        // This call must not take a turn. If it did, two turns would pass per round and the first
        // sound of each round would always have the same parity.
        human.playStep({}, {}); // the first still plays
        const auto heard = told();
        ASSERT_FALSE(heard.empty());
        EXPECT_THAT(heard.front(), testing::StartsWith("play step"));
        // The last digit of the name: even numbers belong to one foot, odd ones to the other.
        feet.push_back(heard.front().back() - '0');
        end(("step" + toText(feet.back())).c_str());
    }
    EXPECT_EQ(feet[0] % 2, 0);
    for (size_t i = 1; i < feet.size(); ++i) EXPECT_NE(feet[i] % 2, feet[i - 1] % 2);
}

TEST_F(Sounds, OneRecordingServesSeveralAtOnce) {
    QMHumanCharacterSound human("male01/");
    // Three copies may sound together; the fourth call stops one of them and starts it over.
    for (int i = 0; i < 4; ++i) human.playHeadShot({}, {});
    EXPECT_THAT(told(),
                ElementsAre("play headshot", "play headshot", "play headshot", "stop headshot", "play headshot"));
    // The count picks the file within limits: 0 is raised to 1 and 12 is lowered to 8.
    for (int32_t count : {0, 1, 8, 12}) human.playKill({}, {}, count);
    EXPECT_THAT(told(), ElementsAre("play kill1", "play kill1", "play kill8", "play kill8"));

    QMShootingWeaponSound gun;
    gun.init("rifle/ak47/");
    for (int i = 0; i < 3; ++i) gun.playFire({}, {});
    QMDaggerSound knife;
    knife.init("melee/axe/");
    for (int i = 0; i < 3; ++i) knife.playSlash({}, {});
    told();
    mixer.update(1);
    told();
    // Counts sounds still playing, not calls: three slashes share two copies, and four kills come
    // from two files.
    EXPECT_EQ(updates, 3 + 2 + 3 + 2); // shots, slashes, head shots, kills

    // The sixth hit begins again with the first of five files; the dagger goes round in two.
    for (int i = 0; i < 6; ++i) mixer.playBulletHitWall({1.9, -1.9, 0});
    for (int i = 0; i < 3; ++i) mixer.playDaggerHitWall({});
    EXPECT_THAT(told(), ElementsAre("play hit1", "play hit2", "play hit3", "play hit4", "play hit5", "play hit1",
                                    "play hitwall1", "play hitwall2", "play hitwall1"));
}

TEST_F(Sounds, TheBombTicksFasterAndThenExplodes) {
    QMC4Sound bomb;
    bomb.init("");
    bomb.playBeep(1, {});
    // The same beep again does not restart it.
    bomb.playBeep(1, {});
    bomb.playBeep(3, {});
    // Starts no sound of its own. Whatever beep still runs is stopped before the explosion plays.
    bomb.playBeep(6, {});
    bomb.playExplode({});
    EXPECT_THAT(told(), ElementsAre("play beep1", "stop beep1", "play beep3", "stop beep3", "play c4explode"));
}

TEST_F(Sounds, AnElectricBurstHasThreeParts) {
    const auto grenade = make<QMElectricGrenadeSound>();
    grenade->init("grenade/electric/");
    grenade->playBang({});
    EXPECT_THAT(told(), ElementsAre("play explosion_start"));
    // The middle part begins exactly 300 ms after the bang: nothing at 299, then one more
    // millisecond brings it.
    clock.advance(299);
    EXPECT_THAT(told(), IsEmpty());
    clock.advance(1);
    EXPECT_THAT(told(), ElementsAre("play electric_black_hole"));
    // 300 + 3700 = 4000 ms after the bang the middle part stops and the end follows in the same
    // moment.
    clock.advance(3700);
    EXPECT_THAT(told(), ElementsAre("stop electric_black_hole", "play explosion_end"));
}

TEST_F(Sounds, RadioCallsTakeTurnsBehindTheStagesStart) {
    QMBattleMessageRadioSound& radio = *mixer.btlMsgRadio;
    radio.playStageStartAdvCT(true);
    // Dropped and not queued: once the stage's call has ended, this one is not made up for.
    radio.playRoundStartCT(true);
    EXPECT_THAT(told(), ElementsAre("play Stage_Start_Adv_CT"));
    end("Stage_Start_Adv_CT");
    // Even turns go to CT and odd ones to T, but both draw on one counter from 1 to 5, so the
    // sixth call is T with 1.
    for (int i = 0; i < 6; ++i) i % 2 ? radio.playRoundStartT(false) : radio.playRoundStartCT(true);
    EXPECT_THAT(told(), ElementsAre("play Round_Start_CT_1", "play Round_Start_T_2", "play Round_Start_CT_3",
                                    "play Round_Start_T_4", "play Round_Start_CT_5", "play Round_Start_T_1"));
    radio.playThrowGrenade(true);
    radio.playThrowGrenade(true);
    told();
    // After its end the call can be heard anew. The win that follows does not wait for it, though
    // the grenade's call is still playing.
    end("Fireinthehole_Grenade");
    radio.playThrowGrenade(true);
    radio.playRoundEndWin(false);
    EXPECT_THAT(told(), ElementsAre("play Fireinthehole_Grenade", "play Round_End_Win"));
}
