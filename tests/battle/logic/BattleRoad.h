/*
 * The common ground of the battle logic tests: it prepares a battle's start data with four players
 * and drives the logic through its worker. A test may still change init after construction, then
 * calls begin or beginOnServer, which encode and send it. After that it goes on with receive for
 * server messages, press and look for input, and run for plain steps; apart from run, these return
 * the frame of their single step. The static accessors read the running battle directly for the
 * checks.
 */
#pragma once
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/BattleInit.h"
#include "config/ToolConfig.h"
#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "tests/battle/logic/LogicWorker.h"
#include "tests/battle/SampleContent.h"
#include "tests/battle/SampleParticipant.h"
#include "zgamenet/logicServerData/Battle.h"

#include <gmock/gmock.h>

namespace qm {

/// A battle of players 1 to 4, of whom the first sits here; 1 and 3 are of team 2. Everything goes by commands and
/// bundles, as from the render side.
struct BattleRoad : testing::Test {
    BattleRoad() {
        content.addFighters();
        init.initType = BattleInitData::INIT_BATTLE;
        init.room = make<RoomVO>();
        init.room->mode = make<RoomSetVO>();
        RoomSetVO& mode = *init.room->mode;
        mode.map = content.addMap("gongdi");
        mode.winRule = qm::text("rule_kill");
        mode.winTarget = 50;
        mode.totalTime = 600;
        mode.roomState = 2;
        // The team is 1 + bid % 2, so bids 2 and 4 are in team 1. reborn uses the same sum and has
        // to stay in step with it.
        for (int32_t bid = 1; bid <= 4; ++bid) init.players.push(toText(bid), sampleParticipant(bid, 1 + bid % 2));
        init.userToolData = settings();
    }

    // The other keys of the config stay unset here; a test that needs them has to bind them in
    // init.userToolData before the battle begins.
    static Ref<ToolConfig> settings() {
        auto config = make<ToolConfig>();
        config->forward = make<KeyCode>("87", "W");
        config->jump = make<KeyCode>("32", "");
        config->shot = make<KeyCode>("ml", "");
        config->switchLastWeapon = make<KeyCode>("81", "Q");
        config->switchPrimaryWeapon = make<KeyCode>("49", "1");
        config->switchSecondaryWeapon = make<KeyCode>("50", "2");
        config->efMusicVol = 50;
        config->mouseMoveSpeed = 75;
        config->sniperMoveSpeed = 15;
        return config;
    }

    // --- The beginning -------------------------------------------------------------------------------------------
    void begin() {
        auto host = make<HostIDData>();
        host->bID = 1;
        host->p2pID = "peer1";
        worker.send(LogicCtrlCmd::TYPE_HOSTID_DATA, host);
        auto time = make<ServerTimeData>();
        time->serverTime = serverTime;
        // Pairs the server's time with the local clock's reading of the same moment.
        time->lrtlTime = static_cast<int32_t>(Clock::runtimeMs());
        worker.send(LogicCtrlCmd::TYPE_SERVER_TIME_DATA, time);
        auto data = make<BattleInitData>();
        data->initData = init.encode();
        worker.send(LogicCtrlCmd::TYPE_BATTLEINIT_DATA, data);
    }
    // Begins and also reports the battle as running. The three times are equal, so no time has
    // passed yet at its start.
    void beginOnServer() {
        begin();
        auto state = make<BattleBeginState>();
        state->fm = make<BattleModeData>();
        state->fm->bgnT = state->bST = state->cST = serverTime;
        worker.send(LogicCtrlCmd::TYPE_BATTLE_BEGIN_STATE_DATA, state->encode());
        worker.said();
    }

    // --- Its course ----------------------------------------------------------------------------------------------
    template <class... Message>
    LogicWorker::Frame receive(const Ref<Message>&... messages) {
        auto net = make<NetCmd>();
        net->serMsgList = List<Ref<ByteArray>>::of({messages->encode()...});
        return worker.step({}, net);
    }
    static Ref<PlayerReborn> reborn(int32_t bid) {
        auto message = make<PlayerReborn>();
        message->bid = bid;
        message->hp = 100;
        message->sd = 1 + bid % 2;
        // Players are placed 100 apart, player 1 at x 100 and player 4 at x 400, so they don't
        // start inside each other. A test that wants them standing still should let some steps run
        // first.
        message->x = 100 * bid, message->z = 300;
        message->pk = 1, message->wp = 305;
        return message;
    }
    // Sends only the change, for one step. A key that went down stays down in later steps until it
    // is sent again with false.
    LogicWorker::Frame press(uint8_t key, bool down = true) {
        auto input = make<UserCmd>();
        input->keyList = make<ByteArray>(std::vector<uint8_t>{key, down});
        return worker.step(input);
    }
    LogicWorker::Frame look(int16_t dx, int16_t dy, int32_t by = UserCmd::BY_FINGER) {
        auto input = make<UserCmd>();
        input->mouseEventFeature = by;
        input->mouseMoveList = make<ByteArray>();
        // The byte order has to be set before the two numbers are written: dx 10 goes out as the
        // bytes 10 and 0, followed by dy.
        input->mouseMoveList->setEndian(Endian::little);
        input->mouseMoveList->writeInt16(dx);
        input->mouseMoveList->writeInt16(dy);
        return worker.step(input);
    }
    void run(int steps) {
        for (int i = 0; i < steps; ++i) worker.step();
    }

    // These three follow pointers without a check, so they may be used only once a battle with its
    // local player exists.
    static QMBattle& battle() { return *QMBattle::getInstance(); }
    static QMBattleLocalPlayer& local() { return *battle().playerController->localPlayer; }
    static QMBattleLocalCharacter& character() { return *local().localCharacter(); }

    static constexpr double serverTime = 1'400'000'000'000;
    // Members are destroyed in reverse order: init goes first and the worker last.
    LogicWorker worker;
    SampleContent content;
    BattleInit init;
};

} // namespace qm
