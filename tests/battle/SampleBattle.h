/*
 * Runs the battle logic in a test without a render side. The constructor prepares content, room
 * settings and the local player; a test adds others with `join`, begins with one of the `play`
 * methods, and then alternates `step` with reading `told`. Players have to join before the
 * beginning, since `init` is handed the list then. The battle is a singleton that the static
 * helpers reach, so two samples cannot be in play at the same time.
 */
#pragma once
#include "battle/logic/battle/QMChallenge.h"
#include "battle/logic/battle/QMRobotBattle.h"
#include "battle/logic/battle/QMTrain.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleRobotController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponThrowExplosionAbility.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/data/QMBattlePlayerRecord.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponGrenadeExplosionCalculator.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/logic/util/QMWeaponPoolUtil.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/ToolConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/loop/Clock.h"
#include "platform/scene/Node3D.h"
#include "tests/battle/SampleContent.h"
#include "tests/battle/SampleParticipant.h"
#include "zgamenet/logicServerData/Battle.h"

namespace qm {

/// A battle on a sample map, played in the test's own worker. Its clock moves by `step` alone.
class SampleBattle {
public:
    // Matches the id that `join` gives to the first player, which the constructor adds itself.
    static constexpr int32_t LOCAL = 1; // battle id; the others follow

    explicit SampleBattle(const std::string& mode = "duikang", const std::string& map = "gongdi") {
        content.addFighters();
        auto settings = make<RoomSetVO>();
        // Stands as the default if none of the names for 0 to 14 equals `mode`.
        settings->modeId = RoomSetVO::modeKeyIndex(0);
        for (int32_t id = 0; id <= 14; ++id)
            if (RoomSetVO::modeNameId(id) == mode) settings->modeId = id;
        settings->map = content.addMap(map);
        settings->winRule = qm::text("rule_kill");
        settings->winTarget = 50;
        settings->totalTime = 600;
        settings->roomState = 2;
        room->mode = settings;

        auto& engine = QMGameEngine::s();
        // Members are built before this body runs, so `clock` is already in place when these times
        // are read.
        engine.serverTime = static_cast<double>(Clock::wallMs());
        engine.lastReqTimeLocalTime = static_cast<int32_t>(Clock::runtimeMs());
        QMBattleSoundController::instance().init(settings_);
        join(1);
        // `join` stored the entry under the text of its id, here "1"; the lookup relies on that
        // call having come first.
        engine.chaPlayer = players.getValue(toText(LOCAL))->player;
    }
    ~SampleBattle() {
        // The singleton outlives this object, so it is cleared here; otherwise the next test would
        // find the old battle.
        QMBattle::s()._instance = nullptr;
        QMBattle::setBattleType(QMBattle::BATTLE_UNKNOWN);
    }

    /// One more player, before the battle begins. The first one is the local player.
    Ref<PlayerBattleVO> join(int32_t team) {
        // Ids follow from the size: 1, 2, 3 and so on. They stay unique as long as nobody is taken
        // out of `players`.
        const int32_t bid = players.size() + 1;
        Ref<PlayerBattleVO> entry = sampleParticipant(bid, team);
        players.push(toText(bid), entry);
        return entry;
    }

    // --- Begins it -----------------------------------------------------------------------------------------------
    void playRobots(int32_t level = 12) {
        constexpr int32_t robot = 4;
        // The role is set before `init` sees the list. The local player keeps the role it came
        // with.
        for (const Ref<PlayerBattleVO>& entry : players.getArray())
            if (entry->player->bID != LOCAL) entry->curRole = robot;
        const Ref<QMRobotBattle> robots = QMRobotBattle::creatNewInstance();
        robots->init(room, players, settings_);
        robots->robotController->setLevel(level);
    }
    void playTraining() {
        // Changes the room's own settings, so training does not use the mode chosen in the
        // constructor.
        room->mode->setModeName("TrainMode");
        QMTrain::creatNewInstance()->init(room, players, settings_);
    }
    void playChallenge(const Ref<ChallengeLevel>& level) {
        QMChallenge::creatNewInstance(level)->init(room, players, settings_);
    }
    void playOnServer() {
        const Ref<QMBattle> battle = QMBattle::creatNewInstance();
        battle->init(room, players, settings_);
        auto state = make<BattleBeginState>();
        state->fm = make<BattleModeData>();
        // One reading of the time goes into all three fields, so they cannot differ by a moment.
        state->fm->bgnT = state->bST = state->cST = QMGameEngine::getServerTime();
        battle->handleBattleBeginState(state);
    }
    /// As the server lets a player come to life.
    void bear(int32_t bid, const Vector3& place, int32_t hp = 100) {
        auto message = make<PlayerReborn>();
        message->bid = bid;
        message->hp = hp;
        // The message carries whole numbers, so fractions of `place` are lost. Tests that compare
        // positions do best with whole coordinates.
        message->x = toInt32(place.x), message->y = toInt32(place.y), message->z = toInt32(place.z);
        // `bid` must have joined, and its package "1" must hold a primary weapon, since both are
        // used directly below.
        const Ref<PlayerBattleVO> entry = players.getValue(toText(bid));
        message->sd = entry->team;
        message->pk = 1;
        message->wp = entry->packages.getValue("1")->primaryWeapon->id;
        controller().handlePlayerReborn(message);
    }

    // --- Plays it ------------------------------------------------------------------------------------------------
    /// Logic steps of 50 ms.
    void step(int count = 1) {
        for (int i = 0; i < count; ++i) {
            // The time moves before the frame runs, so the logic sees the new time. `step(20)`
            // therefore plays one second.
            clock.advance(50);
            battle().onEnterFrame(1);
            // Gathered after every step, which keeps the records in the order in which the steps
            // made them.
            collect();
        }
    }
    /// A grenade that the local player has thrown goes off.
    static void blow(const Vector3& point, int32_t weapon = 801) {
        // The weapon comes from the pool in the name of the local character, so a battle must have
        // begun. Its id has to belong to a weapon with the ability "throw_and_explosion"; 801 is
        // among those that `addFighters` loads by default.
        const auto grenade = QMWeaponPoolUtil::instance().popWeapon(PropConfig::instance().getWeapon(weapon),
                                                                    controller().localPlayer->character());
        grenade->active();
        // The calculator is called directly, so the blast happens at `point` at once, with no
        // flight before it.
        make<QMBattleWeaponGrenadeExplosionCalculator>()->explosionCalculate(
            grenade->getAbilityByName("throw_and_explosion").as<QMBattleWeaponThrowExplosionAbility>(), point);
    }
    // Usable only after one of the `play` methods, as the instance is dereferenced.
    static QMBattle& battle() { return *QMBattle::getInstance(); }
    static QMBattlePlayerController& controller() { return *battle().playerController; }
    static QMBattleMode& mode() { return *battle().modeController->mode; }
    static Ref<IQMBattlePlayer> player(int32_t bid) { return controller().getPlayerByBid(bid); }

    // --- What the render side has been told since the last `forget` ----------------------------------------------
    template <class Kind>
    std::vector<Ref<Kind>> told() {
        // Fetches what was recorded outside `step` too, for example by `blow` or `bear`. Reading
        // removes nothing: a second call returns the same records again until `forget`.
        collect();
        std::vector<Ref<Kind>> found;
        for (const Ref<FrameRecord>& record : records_)
            if (auto one = record.as<Kind>()) found.push_back(one);
        return found;
    }
    void forget() {
        // Pending records are fetched first so that they are cleared as well, and do not turn up
        // in the next `told`.
        collect();
        records_.clear();
    }

    // Declared first, so it is built before the content and destroyed after it.
    StepClock clock;
    SampleContent content;
    Ref<RoomVO> room = make<RoomVO>();
    HashMap<Ref<PlayerBattleVO>> players;

private:
    const Ref<ToolConfig> settings_ = make<ToolConfig>();
    // Sends the records through their real encoding and back, so a test sees what would survive
    // the transfer. All three collectors share one buffer, so decoding must follow the order of
    // encoding: status, UI, net.
    void collect() {
        auto bytes = make<ByteArray>();
        bytes->setEndian(Endian::little);
        QMStatusDataCollector::instance().encode(*bytes);
        QMUIDataCollector::instance().encode(*bytes);
        QMNetDataCollector::instance().encode(*bytes);
        // Writing leaves the position at the end; reading has to start from the front.
        bytes->setPosition(0);
        auto keep = [this](const Ref<FrameRecord>& record) { records_.push_back(record); };
        QMStatusDataCollector::decode(*bytes, keep);
        QMUIDataCollector::decode(*bytes, keep);
        QMNetDataCollector::decode(*bytes, keep);
    }
    std::vector<Ref<FrameRecord>> records_;
};

} // namespace qm
