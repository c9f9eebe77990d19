// The two workers of a battle, on two threads, with a small session in the battle's place.
#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/QMBattleMessageDispatcher.h"
#include "battle/logic/QMLogicThread.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/protocol/RenderCtrlCmd.h"
#include "battle/protocol/RenderCtrlCmdData.h"
#include "battle/render/QMRenderThread.h"
#include "config/ToolConfig.h"
#include "platform/loop/EventLoop.h"
#include "platform/loop/Worker.h"
#include "zgamenet/logicServerData/Battle.h"

#include <gmock/gmock.h>

#include <atomic>
#include <chrono>
#include <thread>

using namespace qm;
using testing::ElementsAre;
using testing::StartsWith;

namespace {

// What the test and its session tell each other, besides the real commands.
constexpr int32_t SAY = 9001, BREAK = 9002, ASK = 9003, SAID = 9004;
// Written on one thread and read on the other, hence atomic: the worker raises inStep once it is
// stuck in a step, and the test raises mayLeave to let it out.
std::atomic<bool> inStep, mayLeave;

// Reports its calls as SAID commands, so the order in which the worker does its work can be read
// from the texts that reach the test.
struct TestBattle : QMBattle {
    explicit TestBattle(QMLogicThread& thread);
    void say(const std::string& text) { thread.addOneRenderCtrlCmd(make<RenderCtrlCmd>(SAID, text)); }
    // Reports before it throws, so a failing place is still heard of. The whole text must match:
    // with breaksAt "step 10" a step of 1.0 fails, while one of 1.4 says "step 14" and goes on.
    void at(const std::string& place) {
        say(place);
        // No handler of this battle tells of a changed volume, so the volumes are read from the
        // settings on request.
        if (place == "volumes")
            say(std::to_string(userConfig->bgMusicVol) + " " + std::to_string(userConfig->efMusicVol));
        if (breaksAt == place) throw Error("broken");
    }

    void handleStatusUnit(ByteArray& unit) override { at("unit " + std::to_string(unit.readInt16())); }
    void handleRemoteCall(ByteArray&) override { at("call"); }
    void handleMonsterStatusArray(ByteArray& array) override { at("monsters " + std::to_string(array.readUint8())); }
    void handleMouseMove(int32_t dx, int32_t dy) override {
        at("look " + std::to_string(dx) + " " + std::to_string(dy));
    }
    void handleInput(const std::string& key, bool down) override { at("key " + key + (down ? " down" : " up")); }
    void onEnterFrame(double deltaTime) override {
        // Holds the worker inside its step. The loop looks at mayLeave alone, so the test has to
        // raise it before the worker can get out.
        if (breaksAt == "hang") {
            inStep = true;
            while (!mayLeave) std::this_thread::yield();
        }
        // A whole number of tenths keeps the text simple: a deltaTime of 1.4 becomes "step 14".
        at("step " + std::to_string(toInt32(deltaTime * 10)));
    }
    void encodeDrawData(ByteArray& ba) override {
        at("draw");
        ba.writeUTFBytes("DRAW");
    }
    void handleBattleBeginState(const Ref<BattleBeginState>& state) override {
        say("begins " + toText(state->bST) + " in " + s().EnterFrameStackInfo);
    }
    void setBrightness(int32_t brightness) override { say("brightness " + std::to_string(brightness)); }
    void setQuality(int32_t quality) override { say("quality " + std::to_string(quality)); }
    void refreshAllResource() override { say("refresh"); }
    void quit() override {
        // The record is with the collector before the battle is marked as ending, so the last
        // frame can still carry it.
        QMStatusDataCollector::instance().addStatusData(make<BattleQuitData>());
        isRunning = false;
        ending = true;
    }

    QMLogicThread& thread;
    std::string breaksAt;
};

struct TestDispatcher : QMBattleMessageDispatcher {
    explicit TestDispatcher(TestBattle& battle) : battle(battle) {}
    void dispatch(const Value& message) override { battle.at("message " + message.bytes()->toString()); }
    void handleBattleMsgQueue() override { battle.at("queue"); }
    // A plain reference, because the battle holds its dispatcher and a counted one back would keep
    // both alive.
    TestBattle& battle;
};
struct TestAssets : QMAssetsManager {
    explicit TestAssets(TestBattle& battle) : battle(battle) {}
    void parseOneMesh3DModel() override { battle.say("parse"); }
    TestBattle& battle;
};

TestBattle::TestBattle(QMLogicThread& thread) : thread(thread) {
    isRunning = true;
    // The tests press this key as code 1 of a key list; it then arrives as "key ml down".
    userConfig->shot = make<KeyCode>("ml", "");
}

/// In place of the application's own start.
void startWorker() {
    QMThreadProxy::instance().startLogicThread();
    QMLogicThread& logic = *QMThreadProxy::instance().logicThread();
    // Replaces the handler for real battle data, which is ignored here. The dispatcher and the
    // assets report through the battle, so it is made first.
    logic.ctrlCmdHandlers[LogicCtrlCmd::TYPE_BATTLEINIT_DATA] = [&logic](const Value&) {
        auto battle = make<TestBattle>(logic);
        battle->messageDispatcher = make<TestDispatcher>(*battle);
        logic.assetsManager = make<TestAssets>(*battle);
        logic.battle = battle;
    };
    // SAY and BREAK go straight to the battle, so begin() has to come before them.
    logic.ctrlCmdHandlers[SAY] = [&logic](const Value& text) { logic.battle.as<TestBattle>()->at(text.toText()); };
    logic.ctrlCmdHandlers[BREAK] = [&logic](const Value& at) { logic.battle.as<TestBattle>()->breaksAt = at.toText(); };
    // Unlike SAY this works without a battle. The last word of the answer is also the mark at
    // which said() stops reading.
    logic.ctrlCmdHandlers[ASK] = [&logic](const Value&) {
        const std::string held = QMBattle::s().LEFT_MOUSE_DOWN ? "held" : "free";
        logic.sendRenderCtrlCmd(make<RenderCtrlCmd>(SAID, held + (logic.battle ? " battle" : " nothing")));
    };
    // Comes last: the test may send commands as soon as it hears of the start, and the handlers
    // must be in place by then.
    QMThreadProxy::instance().sendLogicStarted();
}

Ref<ByteArray> bytes(std::initializer_list<uint8_t> list) { return make<ByteArray>(std::vector<uint8_t>(list)); }

// The test thread plays the render side here and turns its own event loop. Every test gets a new
// worker from the constructor and ends it in the destructor.
struct Link : testing::Test {
    Link() {
        // The flags are globals and would otherwise keep their values from the test before.
        inStep = mayLeave = false;
        // Must precede load(), which starts a worker that runs this function.
        Worker::setStart(&startWorker);
        QMThreadProxy::instance().startRenderThread();
        load();
    }
    ~Link() override {
        // Comes before the end of the worker, which may still be held in a step by "hang".
        mayLeave = true;
        QMThreadProxy::terminateLogicThread();
    }

    /// A new worker; from its first word on the test itself reads what comes.
    void load() {
        QMThreadProxy::instance().loadLogicThread();
        EXPECT_FALSE(render().isLogicRunning);
        wait([&] { return render().isLogicRunning; });
        // Until now this listener was needed to take in the word that the worker runs. Left in
        // place it would also take the commands that command() wants to receive.
        render().logicToRenderChannel->removeEventListener(
            Channel::CHANNEL_MESSAGE, bind(QMThreadProxy::instance().renderThread(), &QMRenderThread::handleRenderCmd));
    }
    QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }

    static void wait(const std::function<bool()>& done) {
        const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!done() && std::chrono::steady_clock::now() < deadline) EventLoop::current().turn(1);
        // A failed assertion leaves only this function, so callers go on after the time-out and
        // must cope with a condition that does not hold.
        ASSERT_TRUE(done());
    }

    Ref<LogicCmdBundle> bundle(double deltaTime, std::vector<Ref<LogicCtrlCmd>> cmds = {}) {
        auto made = make<LogicCmdBundle>();
        made->ctrlCmds = List<Ref<LogicCtrlCmd>>::of(std::move(cmds));
        made->deltaTime = deltaTime;
        // Only bundles with a step use up a number. begin() sends a deltaTime of 0, so the first
        // real step of a test has number 0, which its frame repeats at the start.
        if (deltaTime > 0) made->sync = sync++;
        return made;
    }
    void send(double deltaTime, std::vector<Ref<LogicCtrlCmd>> cmds = {}) {
        render().sendCmdToLogic(bundle(deltaTime, std::move(cmds)));
    }
    void begin() { send(0, {make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_BATTLEINIT_DATA)}); }

    // Null after a time-out, which ends the loop in said().
    Ref<RenderCtrlCmd> command() {
        wait([&] { return render().logicToRenderChannel->messageAvailable(); });
        return render().logicToRenderChannel->receive().as<RenderCtrlCmd>();
    }
    /// Everything up to the answer to a question: all work before it is done then.
    std::vector<std::string> said() {
        // The question travels in a bundle of its own behind the earlier ones, so its answer comes
        // after whatever they gave rise to.
        send(0, {make<LogicCtrlCmd>(ASK)});
        std::vector<std::string> all;
        while (auto cmd = command()) {
            // Errors become their type and text, such as "13 HandleCtrlCmd.broken", and so fit
            // into the same list as the other words.
            if (auto error = cmd->data.as<ThrowErrorData>())
                all.push_back(std::to_string(cmd->type) + " " + error->errorInfo);
            else all.push_back(cmd->data.toText());
            // The text of any command counts here, so nothing a test lets the battle say may end
            // in these words.
            if (all.back().ends_with(" battle") || all.back().ends_with(" nothing")) break;
        }
        return all;
    }
    // Does not wait. Call it once command() or said() has shown that the worker is far enough.
    Ref<ByteArray> frame() { return render().renderDataChannel->receive().bytes(); } // none when there is none

    // Starts at 0 with each test, but goes on counting when load() brings a second worker within
    // one.
    int32_t sync = 0;
};

// Cuts off the 8 bytes in front: the number of the step as an int32 and its deltaTime as a float.
std::string body(const Ref<ByteArray>& frame) { return frame ? frame->toString().substr(8) : "none"; }

/// What a frame says of a message without a known id.
std::string unknown(const std::string& message) {
    const std::string line = "cannot decode the message " + message;
    // A record is its type, the length in two bytes with the low one first, and the text. For "m"
    // the length is 26 + 1 = 27; the high byte is fixed at 0, so the line must stay below 256
    // bytes.
    return std::string{char(StatusData::TYPE_DEBUGTEXT), char(line.size()), '\0'} + line;
}

} // namespace

TEST_F(Link, WorksOffABundleInItsOrder) {
    begin();
    // Nobody handles type 600; it leaves no word and does not keep "two" from being said.
    auto all = bundle(1.4, {make<LogicCtrlCmd>(SAY, "one"), make<LogicCtrlCmd>(600), make<LogicCtrlCmd>(SAY, "two")});
    all->netCmd = make<NetCmd>();
    all->netCmd->serMsgList = {make<ByteArray>("\xfa"), make<ByteArray>("\xfb")};
    // The first byte selects the handler: 0 gives a unit, whose bytes 1 and 2 read as 1 * 256 + 2
    // = 258, and 1 gives a call. The entry starting with 7 is passed over.
    all->netCmd->suList = {bytes({0, 1, 2}), bytes({7, 7}), bytes({1})};
    all->netCmd->msaList = {bytes({2, 9})};
    all->userCmd = make<UserCmd>();
    // Pairs of key code and state: code 1 goes down, code 32 goes up. The former is why the answer
    // below begins with "held".
    all->userCmd->keyList = bytes({1, 1, 32, 0});
    // Little-endian pairs of 16 bits, 1 -2 and 5 5. Just the first of them leads to a look.
    all->userCmd->mouseMoveList = bytes({1, 0, 0xfe, 0xff, 5, 0, 5, 0});
    render().sendCmdToLogic(all);

    const auto first = command();
    EXPECT_EQ(first->data, Value("one"));
    auto sent = frame(); // before the commands that the work gave rise to
    ASSERT_TRUE(sent);
    EXPECT_THAT(said(), ElementsAre("two", "unit 258", "call", "monsters 9", "message \xfa", "message \xfb", "queue",
                                    "look 1 -2", "key ml down", "key 32 up", "step 14", "draw", "held battle"));
    sent->setEndian(Endian::little);
    sent->setPosition(0);
    EXPECT_EQ(sent->readInt32(), 0);
    EXPECT_FLOAT_EQ(sent->readFloat(), 1.4f);
    // The records stand between "ss" and "se". A lone byte fa or fb is not valid UTF-8, so the
    // record shows the replacement character, although the dispatcher got the byte unchanged.
    EXPECT_EQ(body(sent), "DRAWss" + unknown("\uFFFD") + unknown("\uFFFD") + "seusuensne");
}

TEST_F(Link, AFailureAnywhereIsOneReportAndNoFrame) {
    begin();
    // Where to break, and the work that the report must name. The step itself counts as part of
    // HandleUserCmd.
    const std::pair<const char*, const char*> places[] = {{"command", "HandleCtrlCmd"},
                                                          {"message m", "HandleNetCmd"},
                                                          {"key 32 down", "HandleUserCmd"},
                                                          {"step 10", "HandleUserCmd"},
                                                          {"draw", "EncodeRenderData"}};
    for (auto [place, work] : places) {
        SCOPED_TRACE(place);
        // BREAK leads the bundle, so the place of the previous round is replaced before anything
        // can fail at it.
        auto failing = bundle(1, {make<LogicCtrlCmd>(BREAK, place), make<LogicCtrlCmd>(SAY, "command")});
        failing->netCmd = make<NetCmd>();
        failing->netCmd->serMsgList = {make<ByteArray>("m")};
        failing->userCmd = make<UserCmd>();
        failing->userCmd->keyList = bytes({32, 1});
        render().sendCmdToLogic(failing);
        auto heard = said();
        // Parsing happens in some steps only and would shift the positions counted from the end
        // below.
        std::erase(heard, "parse");
        // The indexes below are unsigned and would wrap around in a shorter list.
        ASSERT_GE(heard.size(), 3);
        EXPECT_EQ(heard[heard.size() - 3], place); // what came before the failure goes out before its report
        EXPECT_EQ(heard[heard.size() - 2], std::string("13 ") + work + ".broken");
        EXPECT_EQ(std::ranges::count_if(heard, [](auto& text) { return text.starts_with("13 "); }), 1);
        EXPECT_FALSE(frame());
    }
    send(1, {make<LogicCtrlCmd>(BREAK, "")});
    said();
    // Records wait in the collector until a frame takes them. Of the five failed bundles the first
    // broke off before its message; the other four left one record each, and this frame brings
    // them all.
    const std::string m = unknown("m"); // of each step whose commands went well
    EXPECT_EQ(body(frame()), "DRAWss" + m + m + m + m + "seusuensne") << "the worker goes on";
}

TEST_F(Link, AnotherPlayersGarbageEndsNothing) {
    begin();
    auto garbled = bundle(1);
    garbled->netCmd = make<NetCmd>();
    // The empty unit and the one with a single byte after its 0 end in a failed read, before the
    // battle can say anything. The last holds 0 and 5 and is read as 5.
    garbled->netCmd->suList = {bytes({}), bytes({0, 1}), bytes({0, 0, 5})};
    garbled->netCmd->msaList = {bytes({2}), bytes({2, 3})};
    render().sendCmdToLogic(garbled);
    // These reports have type 14, not 13: the entry is given up, but the next ones, the step and
    // the drawing still follow.
    EXPECT_THAT(said(), ElementsAre(StartsWith("14 HandleNetCmd."), StartsWith("14 HandleNetCmd."), "unit 5",
                                    StartsWith("14 HandleNetCmd."), "monsters 3", "step 10", "draw", "free battle"));
    EXPECT_TRUE(frame());
}

TEST_F(Link, FramesUseThreeBuffersAndTheLastHasNoPicture) {
    begin();
    std::vector<const ByteArray::Storage*> buffers;
    int parsed = 0;
    for (int i = 0; i < 5; ++i) {
        send(0); // yields nothing
        send(1);
        for (auto& text : said()) parsed += text == "parse";
        auto sent = frame();
        ASSERT_TRUE(sent);
        // The addresses are compared but not read through, so it does not matter that the frame is
        // let go at the end of the round.
        buffers.push_back(sent->storage().get());
        EXPECT_FALSE(frame());
    }
    EXPECT_EQ(parsed, 2); // in the second and the fourth
    EXPECT_NE(buffers[0], buffers[1]);
    EXPECT_NE(buffers[0], buffers[2]);
    // Three different buffers in turn: the fourth frame comes in the storage of the first, the
    // fifth in that of the second.
    EXPECT_NE(buffers[1], buffers[2]);
    EXPECT_EQ(buffers[3], buffers[0]);
    EXPECT_EQ(buffers[4], buffers[1]);

    send(1, {make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_BATTLEQUIT_DATA)});
    EXPECT_EQ(said().back(), "free nothing");
    auto last = frame();
    std::vector<int> codes;
    last->setEndian(Endian::little);
    // Records follow the 8 bytes of the header at once, with neither a picture nor the letters
    // that otherwise surround them.
    last->setPosition(8);
    QMStatusDataCollector::decode(*last, [&](const Ref<StatusData>& record) { codes.push_back(record->type); });
    EXPECT_THAT(codes, ElementsAre(StatusData::TYPE_BATTLEQUIT, StatusData::TYPE_DEBUGTEXT));
    send(1);
    said();
    EXPECT_FALSE(frame()); // the battle is gone
}

TEST_F(Link, AWorkerEndedInMidStepLeavesNothingToTheNext) {
    begin();
    // Keys are handled even with a deltaTime of 0, where no step follows.
    auto pressed = bundle(0);
    pressed->userCmd = make<UserCmd>();
    pressed->userCmd->keyList = bytes({1, 1});
    render().sendCmdToLogic(pressed);
    EXPECT_EQ(said().back(), "held battle");
    send(1, {make<LogicCtrlCmd>(BREAK, "hang")});
    // Without this wait the worker might be replaced before it has reached its step.
    wait([] { return inStep.load(); });

    // Held on to, so the new channel cannot get the same address and make the comparison below
    // meaningless.
    const Ref<Channel> old = render().renderToLogicChannel;
    load(); // while the old one is still in its step
    mayLeave = true;
    EXPECT_NE(render().renderToLogicChannel, old);
    // Neither the pressed button nor a battle nor a late word of the old worker shows up with the
    // new one.
    EXPECT_THAT(said(), ElementsAre("free nothing"));
    begin();
    send(1);
    said();
    EXPECT_EQ(body(frame()), "DRAWssseusuensne");

    // The destructor ends the worker once more after this, so the call has to bear being repeated.
    QMThreadProxy::terminateLogicThread();
    EXPECT_FALSE(render().isLogicRunning);
    EXPECT_FALSE(render().renderToLogicChannel);
    send(1); // dropped
}

TEST_F(Link, TheServersBeginStateReachesTheBattle) {
    auto state = make<BattleBeginState>();
    state->bST = 5000;
    const auto cmd = make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_BATTLE_BEGIN_STATE_DATA, state->encode());
    // No battle exists yet, so this one leaves no word; the single "begins" below comes from the
    // second sending.
    send(0, {cmd}); // too early
    begin();
    send(0, {cmd});
    EXPECT_THAT(said(), ElementsAre("begins 5000 in QMBattleMessageDispatcher.BattleBeginState", "free battle"));
}

TEST_F(Link, ChangedSettingsReachTheBattle) {
    begin();
    // The pointer to a member chooses between the whole settings and the part that changes during
    // play. The byte order is set before anything is written.
    auto command = [](int32_t type, void (ToolConfig::*encode)(ByteArray&) const, const ToolConfig& settings) {
        auto data = make<ToolConfigData>();
        data->toolData = make<ByteArray>();
        data->toolData->setEndian(Endian::little);
        (settings.*encode)(*data->toolData);
        return make<LogicCtrlCmd>(type, data);
    };
    auto settings = make<ToolConfig>();
    settings->brightness = 50;
    settings->bgMusicVol = 7;
    auto all = command(LogicCtrlCmd::TYPE_TOOL_CONFIG_DATA, &ToolConfig::encode, *settings);
    send(0, {all, all}); // the second time nothing is new
    // Only the brightness differs from what the battle had, so the quality is not announced.
    EXPECT_THAT(said(), ElementsAre("brightness 50", "refresh", "free battle"));
    settings->efMusicVol = 9;
    // SAY stands behind the settings in the same bundle and therefore reads the volumes after the
    // change.
    send(0, {command(LogicCtrlCmd::TYPE_TOOL_CONFIG_DATA_CHANGE, &ToolConfig::encodePart, *settings),
             make<LogicCtrlCmd>(SAY, "volumes")});
    EXPECT_THAT(said(), ElementsAre("volumes", "7 9", "free battle"));
}
