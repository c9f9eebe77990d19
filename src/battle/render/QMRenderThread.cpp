/*
 * Keeps the link to the logic worker and turns what happens on the render side into commands for
 * it. A command travels in one of two ways: at once, in a bundle of its own, or collected in the
 * current bundle, which goes out with the next step. Key and mouse input, network messages and
 * most commands during a battle are collected; the configuration and the start of a battle are
 * sent at once. `initThread()` connects the network inbox to the collecting methods, and the
 * channels have to exist before `handleLoadLogicThread()` can listen to them.
 */
#include "battle/render/QMRenderThread.h"

#include "battle/protocol/BattleInit.h"
#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/QMDebugInfoHandler.h"
#include "battle/protocol/registerMessageClass.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "config/GameBoxConfig.h"
#include "config/ServerConfig.h"
#include "hub/QMDebugInfo.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/loop/Worker.h"
#include "platform/render/View3D.h"
#include "zgamenet/zgame/LogicInbox.h"
#include "zgamenet/ZNetManager.h"

// The link to the logic worker, and the commands that go over it.
namespace qm {

QMRenderThread::QMRenderThread()
    : battleInfoManager(make<QMBattleInfoManager>()),
      uiManager(make<QMBattleUIManager>()),
      ioManager(make<QMBattleIOManager>()) {
    // Each place gets its bundle now, because `bundle()` dereferences it without a check.
    for (Ref<LogicCmdBundle>& bundle : bundles_) bundle = make<LogicCmdBundle>();
}
QMRenderThread::~QMRenderThread() = default;

void QMRenderThread::initThread() {
    // The message classes are registered before the inbox can deliver anything.
    registerMessageClass();
    LogicInbox& inbox = LogicInbox::s();
    inbox.addOneSU = bind(this, &QMRenderThread::addOneSU);
    inbox.addOneMSA = bind(this, &QMRenderThread::addOneMSA);
    inbox.addOneCtrlCmd = bind(this, &QMRenderThread::addOneCtrlCmd);
}

// --- The link ----------------------------------------------------------------------------------------------------

void QMRenderThread::handleLoadLogicThread() {
    // The console needs a `Stage`. Without one, the link is set up all the same.
    if (const Ref<Stage>& stage = QMGameEngine::s()._stage) DebugConsole::startOnStage(stage);
    if (logicToRenderChannel)
        logicToRenderChannel->addEventListener(Channel::CHANNEL_MESSAGE, bind(this, &QMRenderThread::handleRenderCmd));
}

// Undoes the link in order: first the listener, then the channels, then the data left from this
// worker. It may be called again, since channels that are already gone are skipped.
void QMRenderThread::handleLogicThreadTerminated() {
    // The listener is named by the same object and method as in `handleLoadLogicThread()`, so that
    // the channel can find it.
    if (logicToRenderChannel)
        logicToRenderChannel->removeEventListener(Channel::CHANNEL_MESSAGE,
                                                  bind(this, &QMRenderThread::handleRenderCmd));
    // The loop goes over pointers to the members, so that it clears the members themselves and not
    // copies. With `renderToLogicChannel` null, later sends do nothing.
    for (Ref<Channel>* channel : {&renderToLogicChannel, &logicToRenderChannel, &renderDataChannel}) {
        if (*channel) (*channel)->close();
        *channel = nullptr;
    }
    renderData_.clear();
    isLogicRunning = false;
}

// Without a channel the bundle is dropped, and the caller isn't told.
void QMRenderThread::sendCmdToLogic(const Ref<LogicCmdBundle>& bundle) {
    if (renderToLogicChannel) renderToLogicChannel->send(bundle);
}

/// Sends the command in a bundle of its own.
static void sendAtOnce(QMRenderThread& thread, int32_t type, const Ref<Record>& data) {
    // A separate bundle leaves the collected one untouched. The command therefore overtakes
    // whatever still waits there for the next step.
    auto bundle = make<LogicCmdBundle>();
    bundle->ctrlCmds.push(make<LogicCtrlCmd>(type, data));
    thread.sendCmdToLogic(bundle);
}

// During a battle the command lines up behind those already collected, so their order is kept.
// Outside a battle it doesn't wait for a step and goes out immediately.
void QMRenderThread::sendNowOrQueue(int32_t type, const Ref<Record>& data) {
    if (inBattle) addOneCtrlCmd(make<LogicCtrlCmd>(type, data));
    else sendAtOnce(*this, type, data);
}

// --- Before a battle ---------------------------------------------------------------------------------------------

namespace {
/// Makes a `Data` record and puts a configuration table into its field.
template <class Data, class Field>
Ref<Record> table(Field Data::* field, const Value& content) {
    // The type of the field, deduced from the member pointer, decides at compile time how the
    // content is converted: parsed as XML, taken as bytes, or stored as it is.
    auto data = make<Data>();
    if constexpr (std::is_same_v<Field, Xml>) (*data).*field = Xml::fromValue(content);
    else if constexpr (std::is_same_v<Field, Ref<ByteArray>>) (*data).*field = content.bytes();
    else (*data).*field = content;
    return data;
}
} // namespace

// Appends the configuration to the caller's bundle and sends the whole bundle, including any
// commands that it already held. The tables come from `XMLsToLogic`, which therefore has to be
// filled before the call; only the resource address comes from `ServerConfig`.
void QMRenderThread::sendPreResourceToLogic(const Ref<LogicCmdBundle>& bundle) {
    const Value& xmls = XMLsToLogic;
    auto add = [&bundle](int32_t type, const Ref<Record>& data) {
        bundle->ctrlCmds.push(make<LogicCtrlCmd>(type, data));
    };
    using Cmd = LogicCtrlCmd;

    auto server = make<ServerConfigData>();
    server->res_url = ServerConfig::s().res_url;
    add(Cmd::TYPE_SERVER_CONFIG_DATA, server);
    add(Cmd::TYPE_VERSION_CONFIG_DATA, table(&VersionConfigData::versionConfig, xmls["versionConfig"]));
    add(Cmd::TYPE_PROP_CONFIG_DATA, table(&PropConfigData::propConfig, xmls["propConfig"]));
    // Three tables travel in one command here and two in the next, so the records are filled by
    // hand: `table()` fills only one field.
    auto anim = make<AnimConfigData>();
    anim->animConfig = Xml::fromValue(xmls["animConfig"]);
    anim->evilAnimConfig = Xml::fromValue(xmls["evilAnimConfig"]);
    anim->showAnimConfig = Xml::fromValue(xmls["showAnimConfig"]);
    add(Cmd::TYPE_ANIM_CONFIG_DATA, anim);
    auto monster = make<MonsterConfigData>();
    monster->monsterConfig = Xml::fromValue(xmls["monsterConfig"]);
    monster->monsterAnimConfig = Xml::fromValue(xmls["monsterAnimConfig"]);
    add(Cmd::TYPE_MONSTER_CONFIG_DATA, monster);
    add(Cmd::TYPE_ROOM_CONFIG_DATA, table(&RoomConfigData::roomConfig, xmls["roomConfig"]));
    add(Cmd::TYPE_CHALLENGE_CONFIG_DATA, table(&ChallengeConfigData::challengeConfig, xmls["challengeConfig"]));
    add(Cmd::TYPE_VIP_CONFIG_DATA, table(&VipConfigData::vipConfig, xmls["vipConfig"]));
    add(Cmd::TYPE_LANGUAGE_DATA, table(&LanguageData::language, xmls["language"]));
    add(Cmd::TYPE_PAINT_CONFIG_DATA, table(&PaintConfigData::paintBA, xmls["paintConfig"]));
    add(Cmd::TYPE_MAP_WAY_POINT_CONFIG_DATA,
        table(&MapWayPointConfigData::mapWayPointConfig, xmls["mapWayPointConfig"]));
    add(Cmd::TYPE_BOX_WEAPON_CONFIG_DATA, table(&BoxWeaponConfigData::wpBA, xmls["boxWeaponConfig"]));
    // Abilities and boxes use the same record class as the props above. Only the command's type
    // tells the three apart.
    add(Cmd::TYPE_ABILITY_CONFIG_DATA, table(&PropConfigData::propConfig, xmls["abilityConfig"]));
    add(Cmd::TYPE_BOX_CONFIG_DATA, table(&PropConfigData::propConfig, xmls["boxConfig"]));
    sendCmdToLogic(bundle);
}

// Tells the logic worker under which ids this player is known to the network, and stores the same
// ids in the player's own record, so that both sides agree. `chaPlayer` must be set before the
// call.
void QMRenderThread::sendHostIDToLogic() {
    auto data = make<HostIDData>();
    data->bID = toInt32(ZNetManager::instance().selfBroadcastID());
    data->p2pID = ZNetManager::instance().selfZAddr();
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    player.bID = data->bID;
    player.address = data->p2pID;
    sendAtOnce(*this, LogicCtrlCmd::TYPE_HOSTID_DATA, data);
}

static Ref<RenderModeData> renderModeData(int32_t renderMode, int32_t isConstrained) {
    auto data = make<RenderModeData>();
    data->renderMode = renderMode;
    data->isConstrained = isConstrained;
    return data;
}

// Sends what a new logic worker needs, with the battle's own data last, so that the settings, the
// render mode and the platform are sent ahead of it. Only then does the render side begin the
// battle, with the same arguments.
void QMRenderThread::sendBattleInitToLogic(int32_t initType, const Ref<RoomVO>& room,
                                           const HashMap<Ref<PlayerBattleVO>>& players,
                                           const Ref<ToolConfig>& userToolData, const Ref<ChallengeLevel>& challenge,
                                           const Ref<LadderBattleVO>& ladder) {
    // The battle needs the server's time from its first step on: the next answer may come too late.
    const auto& engine = QMGameEngine::s();
    // 0 means that no server time is known yet, and then none is sent. This call goes through
    // `sendNowOrQueue()`: it precedes the battle's data only while `inBattle` is false, and would
    // otherwise wait for the next step.
    if (engine.serverTime > 0)
        sendServerTimeToLogic(engine.lastReqTimeLocalTime, engine.serverTime, engine.rttToServer);
    sendAtOnce(*this, LogicCtrlCmd::TYPE_GAMEBOX_CONFIG_DATA,
               table(&GameBoxConfigData::settings, GameBoxConfig::instance().gbSettings));
    // Sent again for each battle, because its logic worker is new.
    sendAtOnce(*this, LogicCtrlCmd::TYPE_RENDER_MODE_DATA, renderModeData(engine.renderMode, engine.isConstrained));
    sendPlatformToLogic(engine.platform, engine.innerSID);

    // The challenge is passed as its id alone. The field stays empty in a battle without one.
    BattleInit init{initType, room, players, userToolData, {}, ladder};
    if (challenge) init.challenge = challenge->id;
    sendAtOnce(*this, LogicCtrlCmd::TYPE_BATTLEINIT_DATA, table(&BattleInitData::initData, Value(init.encode())));
    debugLine("Send battle init to logic thread!");
    // Comes after the sends: from here on the render side sets up its own part of the battle.
    battleInit(initType, room, players, userToolData, ladder);
}

// --- At any time -------------------------------------------------------------------------------------------------

void QMRenderThread::sendRenderModeToLogic(int32_t renderMode, int32_t isConstrained) {
    // Only the message depends on `inBattle`. The resources below are renewed in any case.
    sendNowOrQueue(LogicCtrlCmd::TYPE_RENDER_MODE_DATA, renderModeData(renderMode, isConstrained));

    // This is called for each new GPU context, which holds none of the old one's resources.
    QMRenderAssetsManager& assets = QMRenderAssetsManager::instance();
    assets.refreshAll3DResources();
    assets.uploadAll3DResources();
}

// `lrtlTime` and `serverTime` belong together: the first is this side's run time in ms at the
// moment when the second was set. `synchronise()` in `QMGameEngineClock.cpp` calls this after each
// accepted answer, in or out of a battle, which is why the command may be queued.
void QMRenderThread::sendServerTimeToLogic(int32_t lrtlTime, double serverTime, int32_t rttToServer) {
    auto data = make<ServerTimeData>();
    data->lrtlTime = lrtlTime;
    data->serverTime = serverTime;
    data->rttToServer = rttToServer;
    sendNowOrQueue(LogicCtrlCmd::TYPE_SERVER_TIME_DATA, data);
}

void QMRenderThread::sendPlatformToLogic(int32_t platform, const std::string& innerSID) {
    auto data = make<PlatformData>();
    data->platform = platform;
    data->innerSID = innerSID;
    sendAtOnce(*this, LogicCtrlCmd::TYPE_PLATFORM_DATA, data);
}

// --- With the next step ------------------------------------------------------------------------------------------

LogicCmdBundle& QMRenderThread::bundle() { return *bundles_.at(cmdIndex_); }

// The command waits in the current bundle until a step takes it along, so it is of use only while
// steps are being sent.
void QMRenderThread::addOneCtrlCmd(const Ref<LogicCtrlCmd>& cmd) { bundle().ctrlCmds.push(cmd); }

// The command carries no data. It stands behind the commands already collected for this step.
void QMRenderThread::sendBattleQuitToLogic() { addOneCtrlCmd(make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_BATTLEQUIT_DATA)); }

// The player is entered on the render side at once, while the logic worker learns of it with the
// next step.
void QMRenderThread::sendAddPlayerToLogic(const Ref<PlayerBattleVO>& player) {
    battleInfoManager->addNetPlayer(player);
    auto data = make<AddPlayerData>();
    data->player = make<ByteArray>();
    // The byte order has to be set before `encode()` writes, because it applies to the writes that
    // follow.
    data->player->setEndian(Endian::little);
    player->encode(*data->player);
    addOneCtrlCmd(make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_ADDPLAYER_DATA, data));
}

// The logic worker is told in either case. With `tabRemove` false, the player stays in the render
// side's `battleInfoManager`.
void QMRenderThread::sendRemovePlayerToLogic(int32_t bid, bool tabRemove) {
    if (tabRemove) battleInfoManager->removeNetPlayer(bid);
    auto data = make<RemovePlayerData>();
    data->bID = bid;
    addOneCtrlCmd(make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_REMOVEPLAYER_DATA, data));
}

namespace {
// Creates the network part at its first use, so a bundle that has carried no messages has none.
// `clearCmdList()` keeps it for later steps.
NetCmd& netOf(LogicCmdBundle& bundle) {
    if (!bundle.netCmd) bundle.netCmd = make<NetCmd>();
    return *bundle.netCmd;
}
UserCmd& userOf(LogicCmdBundle& bundle) {
    if (!bundle.userCmd) bundle.userCmd = make<UserCmd>();
    return *bundle.userCmd;
}
// Takes the reference itself, not a copy, so that a new buffer is stored in the command. The byte
// order is set once, at creation, which is enough because the buffer is emptied later and not
// replaced.
ByteArray& inputOf(Ref<ByteArray>& list) {
    if (!list) {
        list = make<ByteArray>();
        list->setEndian(Endian::little);
    }
    return *list;
}
} // namespace

void QMRenderThread::addOneKeyEvent(const std::string& keyCode, bool pushDown) {
    ByteArray& keys = inputOf(userOf(bundle()).keyList);
    // An event is the key's code followed by its state, and events follow each other without a
    // separator. Pressing key "87" writes 87 and true, releasing it 87 and false. Whoever reads
    // the list depends on this order.
    keys.writeInt8(toInt32(keyCode));
    keys.writeBoolean(pushDown);
}

void QMRenderThread::addMouseMoveEvent(double dx, double dy, int32_t mouseEventFeature) {
    UserCmd& input = userOf(bundle());
    // There is one value for the whole step: a later move overwrites it, while the moves
    // themselves are all kept.
    input.mouseEventFeature = mouseEventFeature;
    ByteArray& moves = inputOf(input.mouseMoveList);
    // Each move takes four bytes, first `dx`, then `dy`. Fractions are dropped, so 3.7 is sent as
    // 3.
    moves.writeInt16(toInt32(dx));
    moves.writeInt16(toInt32(dy));
}

// The three kinds of messages have lists of their own. Order is kept within a list, but which of
// two messages in different lists came first is lost.
void QMRenderThread::addOneSerMsg(const Ref<ByteArray>& message) { netOf(bundle()).serMsgList.push(message); }
void QMRenderThread::addOneSU(const Ref<ByteArray>& envelope) { netOf(bundle()).suList.push(envelope); }
void QMRenderThread::addOneMSA(const Ref<ByteArray>& batch) { netOf(bundle()).msaList.push(batch); }

/// Empties lists and buffers but keeps them: the next step fills them again.
void QMRenderThread::clearCmdList() {
    // This is the bundle that `cmdIndex_` selects at the time of the call, so it matters whether
    // the index is changed before or after.
    LogicCmdBundle& sent = bundle();
    if (sent.netCmd) {
        sent.netCmd->serMsgList.clear();
        sent.netCmd->suList.clear();
        sent.netCmd->msaList.clear();
    }
    // The loop copies the references, not the buffers, so the command's own lists are emptied. A
    // list is null as long as no such input has come.
    if (sent.userCmd)
        for (const Ref<ByteArray>& list : {sent.userCmd->keyList, sent.userCmd->mouseMoveList})
            if (list) list->setLength(0);
    sent.ctrlCmds.clear();
    sent.deltaTime = 0;
    sent.sync = 0;
}

// --- Developers --------------------------------------------------------------------------------------------------

void QMRenderThread::discardedWeapons(int32_t op) {
    // Without this check the command would stay in the bundle after a battle and go out with the
    // first step of a later one.
    if (!inBattle) return;
    auto data = make<DiscardedWeaponData>();
    data->op = op;
    addOneCtrlCmd(make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_DISCARDEDWEAPON_DATA, data));
}

// Gives the command to both sides: the logic worker gets it with the next step, the render side
// acts on it at once. Neither learns whether the other knows the command.
void QMRenderThread::handleDebugInfo(const std::string& info, const std::vector<std::string>& paras) {
    if (!inBattle) return;
    auto data = make<DebugInfoData>();
    data->info = info;
    data->paras = List<std::string>::of(paras);
    addOneCtrlCmd(make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_DEBUGINFO_DATA, data));
    QMDebugInfoHandler::instance().handleDebugInfoInRender(info, paras);
}

} // namespace qm
