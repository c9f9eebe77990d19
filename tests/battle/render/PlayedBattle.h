/*
 * Runs the render side of a battle against channels whose far ends the test holds: it receives the
 * command bundles, and sends control commands and frames. begin() sends the battle's setup,
 * reports the logic worker ready and empties the channel. After that pass() drives the stage,
 * while frame() packs what the data collectors hold. next() joins the two and reads back the keys
 * and looks that came of the touches. The stage and the channels are handed to singletons, so each
 * fixture sets them up again in its constructor.
 */
#pragma once
#include "battle/protocol/BattleInit.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/protocol/RenderCtrlCmd.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/QMRenderThread.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/input/Input.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Worker.h"
#include "tests/battle/render/loadSkins.h"
#include "tests/mvc/models/Lobby.h"

namespace qm {

/// A battle on the render side alone: the test plays the logic worker, and the server too.
struct PlayedBattle : PlayedLobby {
    static constexpr int32_t OTHER = 100000; // battle id

    PlayedBattle() {
        loadSkins({"uiReel"}); // of the chat, and of what keys open
        QMGameEngine::s()._stage = stage;
        UIManager::instance().setStage(stage);
        QMThreadProxy::instance().startRenderThread();
        // Named from the render side: it writes to bundles_ and reads from commands_ and frames_.
        // They have to be in place before the logic thread is reported as loaded.
        render().renderToLogicChannel = bundles_;
        render().logicToRenderChannel = commands_;
        render().renderDataChannel = frames_;
        render().handleLoadLogicThread();
        // Codes are decimal text, and the 87 of forward is what next() reports as 87+ or 87-.
        settings->forward = key("87"), settings->back = key("83"), settings->left = key("65"),
        settings->right = key("68"), settings->shot = key("ml"), settings->weaponSp = key("mr");
        settings->switchPackage = key("66"), settings->checkStatistics = key("9");
    }

    /// Until the logic worker is ready; nothing has been sent since.
    void begin(int32_t initType = BattleInitData::INIT_BATTLE, int32_t mode = 0) {
        // Settings that a test has put into the room beforehand are kept; only their mode is
        // overwritten.
        if (!room->mode) room->mode = make<RoomSetVO>();
        room->mode->modeId = mode;
        players.push("1", participant(QMGameEngine::s().chaPlayer, 1));
        auto other = make<PlayerVO>();
        other->bID = OTHER;
        other->address = "there";
        other->name = "Bo";
        players.push("2", participant(other, 2));
        render().sendBattleInitToLogic(initType, room, players, settings);
        command(RenderCtrlCmd::TYPE_LOGIC_READY);
        clock.advance(1);
        // Drops the bundles of the start, so the first one that a test reads was sent after it.
        while (bundle()) {}
    }

    // Both of these need the render thread that the constructor starts.
    static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
    static QMBattleInfoManager& info() { return *render().battleInfoManager; }
    static Ref<KeyCode> key(const char* code) { return make<KeyCode>(code, ""); }

    // --- The logic worker's end ----------------------------------------------------------------------------------
    Ref<LogicCmdBundle> bundle() { return bundles_->receive().as<LogicCmdBundle>(); } // empty when none waits
    void command(int32_t type, const Value& data = {}) { commands_->send(make<RenderCtrlCmd>(type, data)); }
    /// A frame with what was added to the collectors.
    void frame(int32_t sync) {
        // Sync number in bytes 0 to 3, a float in 4 to 7, then status, interface and net data, in
        // that order and without separators.
        auto bytes = make<ByteArray>();
        bytes->setEndian(Endian::little);
        bytes->writeInt32(sync);
        bytes->writeFloat(1);
        QMStatusDataCollector::instance().encode(*bytes);
        QMUIDataCollector::instance().encode(*bytes);
        QMNetDataCollector::instance().encode(*bytes);
        frames_->send(bytes);
    }

    /// One of the stage's, some 27 a second.
    void pass(int count = 1) {
        for (int i = 0; i < count; ++i) {
            // The clock goes first, so that the frame already sees the new time: 1000 / 37 gives
            // the 27.
            clock.advance(37);
            stage->frame();
        }
    }

    // --- The player's fingers, and what the logic worker hears of them -------------------------------------------
    void down(int id, double x, double y) { stage->input().touchBegin(id, {x, y}); }
    // The id has to be that of an earlier down(), as it tells one finger from another.
    void move(int id, double x, double y) { stage->input().touchMove(id, {x, y}); }
    void up(int id, double x, double y) { stage->input().touchEnd(id, {x, y}); }

    using Look = std::pair<int, int>;
    // Entries keep the order of the bundle, so a key tapped within one step gives 87+ and then
    // 87-.
    struct Heard {
        std::vector<std::string> keys; // "87+", "87-"
        std::vector<Look> looks;
        bool byMouse = false;
    };
    /// What the next step brings.
    Heard next() {
        // Of several waiting bundles only the newest is read. If none came, last_ is still that of
        // the former call, so the first call needs one in the channel.
        pass();
        while (const Ref<LogicCmdBundle> earlier = bundle()) last_ = earlier;
        frame(last_->sync);
        Heard heard;
        heard.byMouse = last_->userCmd && last_->userCmd->mouseEventFeature == UserCmd::BY_MOUSE;
        if (const Ref<ByteArray> keys = last_->userCmd ? last_->userCmd->keyList : nullptr) {
            keys->setPosition(0);
            while (keys->bytesAvailable()) {
                // Two bytes an entry: a signed code, then whether the key went down.
                const int code = keys->readInt8();
                heard.keys.push_back(std::to_string(code) + (keys->readBoolean() ? "+" : "-"));
            }
        }
        if (const Ref<ByteArray> looks = last_->userCmd ? last_->userCmd->mouseMoveList : nullptr) {
            looks->setPosition(0);
            looks->setEndian(Endian::little);
            while (looks->bytesAvailable()) {
                // Read into a variable of its own, because C++ does not fix the order in which two
                // arguments of one call are evaluated, and dx comes first in the bytes.
                const int dx = looks->readInt16();
                heard.looks.emplace_back(dx, looks->readInt16());
            }
        }
        return heard;
    }

    Ref<Stage> stage = make<Stage>(1000, 500);
    Ref<ToolConfig> settings = make<ToolConfig>();
    Ref<RoomVO> room = make<RoomVO>();
    HashMap<Ref<PlayerBattleVO>> players;

private:
    static Ref<PlayerBattleVO> participant(const Ref<PlayerVO>& player, int32_t team) {
        auto entry = make<PlayerBattleVO>();
        entry->player = player;
        entry->team = team;
        return entry;
    }
    // Both ends belong to the current worker, so the test can send and receive without a second
    // thread.
    static Ref<Channel> channel() { return Channel::create(Worker::current(), Worker::current()); }
    Ref<LogicCmdBundle> last_;
    Ref<Channel> bundles_ = channel(), commands_ = channel(), frames_ = channel();
};

} // namespace qm
