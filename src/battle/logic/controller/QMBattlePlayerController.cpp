/*
 * Keeps the local player and all the others of a battle, from their creation to their removal. The
 * constructor picks out the local player's entry, init creates the players, and start places those
 * who are already fighting. After that, update ticks everybody and then reports their status to
 * the render side, while server messages bring players in, revive them or take them out. Other
 * players are stored by xid in netPlayers, and _bid2xid leads from a battle id to the xid, so the
 * two maps must change together.
 */
#include "battle/logic/controller/QMBattlePlayerController.h"

#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/ability/characterAbility/QMBattleEvilAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattlePveAbility.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/data/QMBattlePlayerRecord.h"
#include "battle/logic/model/player/QMBattleLocalNPCPlayer.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleRobotPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/loop/Clock.h"
#include "platform/scene/Node3D.h"
#include "zgamenet/logicServerData/Battle.h"

namespace qm {

static void addStatus(const Ref<StatusData>& data) { QMStatusDataCollector::instance().addStatusData(data); }
// Leaves the name of the running step in the battle object.
static void inStep(const char* step) { QMBattle::s().EnterFrameStackInfo = step; }

QMBattlePlayerController::QMBattlePlayerController() = default;
QMBattlePlayerController::~QMBattlePlayerController() = default;

// The list must contain the local player, whose entry is read at once. The hub's chaPlayer
// supplies the id for the search and is then replaced by the list's own object, so that both sides
// share one PlayerVO from here on.
QMBattlePlayerController::QMBattlePlayerController(const HashMap<Ref<PlayerBattleVO>>& list) : playerList(list) {
    localPlayerVO = list.getValue(toText(QMGameEngine::s().chaPlayer->bID));
    localPackages = localPlayerVO->packages;
    QMGameEngine::s().chaPlayer = localPlayerVO->player;
}

// --- Who is there ------------------------------------------------------------------------------------------------

bool QMBattlePlayerController::isLocalPlayer(const QMBattleCharacter& character) const {
    // A character may have no owner, and then it isn't the local player's.
    const auto player = character.belongTo();
    return player && isLocalPlayerByBid(player->bid());
}
bool QMBattlePlayerController::isLocalPlayerByBid(BattleId bid) const {
    return bid == QMGameEngine::s().chaPlayer->bID;
}
bool QMBattlePlayerController::isLocalPlayerByXid(std::string_view xid) const {
    return xid == QMGameEngine::s().chaPlayer->address;
}

// Gives an empty string for an unknown id, and for the local player too, because only `enter`
// fills the map.
std::string QMBattlePlayerController::getP2pIDFromBroadcastID(BattleId bid) const {
    const auto found = _bid2xid.find(bid);
    return found == _bid2xid.end() ? std::string() : found->second;
}

Ref<QMBattleNetPlayer> QMBattlePlayerController::getNetPlayerByXid(std::string_view xid) const {
    const auto found = netPlayers.find(xid);
    return found == netPlayers.end() ? nullptr : found->second;
}
// Two lookups, from battle id to xid and from xid to player; a miss in either gives null.
Ref<QMBattleNetPlayer> QMBattlePlayerController::getNetPlayerByBid(BattleId bid) const {
    const auto found = _bid2xid.find(bid);
    return found == _bid2xid.end() ? nullptr : getNetPlayerByXid(found->second);
}
bool QMBattlePlayerController::isNetPlayerByXid(std::string_view xid) const { return netPlayers.contains(xid); }
bool QMBattlePlayerController::isNetPlayerByBid(BattleId bid) const {
    return static_cast<bool>(getNetPlayerByBid(bid));
}

// The result for the local player's id is null too while localPlayer doesn't exist, that is before
// init and after dispose.
Ref<IQMBattlePlayer> QMBattlePlayerController::getPlayerByBid(BattleId bid) const {
    if (const auto player = getNetPlayerByBid(bid)) return player;
    if (isLocalPlayerByBid(bid)) return localPlayer;
    return {};
}
Ref<QMBattleCharacter> QMBattlePlayerController::getCharaterByBid(BattleId bid) const {
    const Ref<IQMBattlePlayer> player = getPlayerByBid(bid);
    return player ? player->character() : nullptr;
}
// Searches the other players only, not the local one. If two share a name, the one that comes
// first in the map is returned.
Ref<QMBattleCharacter> QMBattlePlayerController::getCharaterByName(std::string_view name) const {
    for (const auto& [xid, player] : netPlayers)
        if (player->name() == name) return player->character();
    return {};
}

// Living partners only: players without a character or without hp are left out, and so is the
// local player himself.
std::vector<Ref<QMBattleNetPlayer>> QMBattlePlayerController::playersInSameSide() const {
    std::vector<Ref<QMBattleNetPlayer>> partners;
    const Ref<QMBattleMode>& mode = QMBattle::getInstance()->modeController->mode;
    for (const auto& [xid, player] : netPlayers)
        if (const auto character = player->character();
            character && character->hp > 0 && mode->isPartnership(localPlayer, player))
            partners.push_back(player);
    return partners;
}

// --- The set-up --------------------------------------------------------------------------------------------------

void QMBattlePlayerController::init(const Ref<BattleBeginState>& bs) {
    // Kept because start reads the players' states from it later.
    _bs = bs;
    createLocalPlayer();
    localPlayer->setSueBattleCnt(bs->bcc);
    localPlayer->setSueDayCnt(bs->dcc);
    // In a robot battle everybody else in the list becomes a robot, whatever his status.
    if (QMBattle::battleType() == QMBattle::BATTLE_ROBOT) return createRobots();

    const int64_t begin = Clock::runtimeMs();
    for (const Ref<PlayerBattleVO>& entry : playerList.getArray()) {
        constexpr int32_t entering = 3;
        // Players with another status aren't created here; addPlayer can still bring them in from
        // the same list.
        if (entry == localPlayerVO || (entry->status != entering && entry->status != PlayerBattleVO::INBATTLE))
            continue;
        entry->status = PlayerBattleVO::INBATTLE;
        createOtherPlayer(entry);
    }
    debugLine("create net players cost:" + toText(Clock::runtimeMs() - begin));
}

void QMBattlePlayerController::createLocalPlayer() {
    const int64_t begin = Clock::runtimeMs();
    localPlayerVO->status = PlayerBattleVO::INBATTLE;
    localPlayer = make<QMBattleLocalPlayer>();
    localPlayer->init(localPlayerVO);
    debugLine("create local player cost:" + toText(Clock::runtimeMs() - begin));
}

/// Gives each robot its own `index`, which chooses its paths on the map.
void QMBattlePlayerController::createRobots() {
    // Team 1 counts from 0 and team 2 from 6, so teams 1, 2, 1 get the indices 0, 6, 1. The local
    // player is skipped and uses up no number.
    int32_t nextIndex[] = {0, 6}, index = 0;
    for (const Ref<PlayerBattleVO>& entry : playerList.getArray()) {
        if (entry == localPlayerVO) continue;
        if (entry->team == 1 || entry->team == 2) index = nextIndex[entry->team - 1]++;
        entry->index = index;
        const std::string& address = entry->player->address;
        enter(make<QMBattleRobotPlayer>(address, toText(entry->player->bID), address), entry);
    }
}

/// Adds a player to the battle, and makes the render side tell the relay servers that this client wants his data.
void QMBattlePlayerController::enter(const Ref<QMBattleNetPlayer>& player, const Ref<PlayerBattleVO>& entry) {
    // Both maps are filled before the player's init runs, so lookups by either id already find him
    // there. The render side hears of the player first and of the connection to him last.
    // removeOtherPlayer undoes all this.
    const int32_t bid = entry->player->bID;
    netPlayers[player->xid()] = player;
    _bid2xid[bid] = player->xid();
    addStatus(make<AddOtherPlayerData>(player->xid(), bid));
    player->init(entry);
    addStatus(make<SessionConnectToData>(player->xid()));
}

/// Places the players who are already fighting where the server says; the others appear with their reborn message.
void QMBattlePlayerController::start() {
    // Reads no further than the shorter of the announced length and the actual list.
    for (int32_t i = 0; i < std::min(_bs->len, _bs->ps.size()); ++i) {
        const PlayerBattleState& state = *_bs->ps.at(i);
        const Ref<QMBattleNetPlayer> player = getNetPlayerByBid(state.bid);
        // The dead wait for their reborn message, and a state whose player wasn't created is
        // passed over.
        if (!player || state.hp <= 0) continue;
        // Wraps the state in a reborn message, so that reset can place the player as it would
        // after a death.
        auto place = make<PlayerReborn>();
        place->bid = state.bid;
        place->hp = state.hp;
        place->x = toInt32(state.x), place->y = toInt32(state.y), place->z = toInt32(state.z);
        place->wp = state.wp;
        place->lc = state.lc;
        player->playerRecount()->totalDeadCnt = state.dcnt;
        player->playerRecount()->totalKillCnt = state.kcnt;
        player->setCharacterType(state.ct);
        player->character()->changeRole(state.bcId, state.ct, state.hp, 0);
        player->reset(place);
        // Comes after reset to have the last word: this player was already in the fight and gets
        // no protection.
        player->setInvincible(false);
    }
}

// --- A step ------------------------------------------------------------------------------------------------------

void QMBattlePlayerController::update(double deltaTime) {
    inStep("PlayerControllerUpdate.LocalPlayerOnTick");
    localPlayer->onTick(deltaTime);
    inStep("PlayerControllerUpdate.NetPlayerOnTick");
    for (auto next = netPlayers.begin(); next != netPlayers.end();) {
        // The iterator moves on before the tick, and the copied Ref keeps the player alive, so a
        // tick may remove its own player from the map. It must not remove the next one, to which
        // `next` already points.
        const Ref<QMBattleNetPlayer> player = (next++)->second;
        player->onTick(deltaTime);
    }
    // Sent after all the ticks, so the render side gets the positions of this step.
    sendStatus();
    resetNameboards();
}

// Collects what the render side needs to know about one player. `local` is the point of view:
// partnership and foe are judged from his side.
static Ref<PlayerStatusData> statusOf(const Ref<IQMBattlePlayer>& player, const Ref<QMBattleLocalPlayer>& local) {
    const bool isLocal = player == local;
    const Ref<QMBattleMode>& mode = QMBattle::getInstance()->modeController->mode;
    const Ref<QMBattleCharacter> character = player->character();
    auto status = make<PlayerStatusData>();
    status->bid = toInt32(player->bid());
    status->rttToServer = player->rttToServer();
    status->characterType = player->characterType();
    status->isHostPartner = mode && mode->isPartnership(local, player);
    status->sueBattleCnt = player->sueBattleCnt();
    status->sueDayCnt = player->sueDayCnt();
    status->playerRecount = player->playerRecount()->toStatus(isLocal);
    status->foe = player->bid() == local->foe;
    // Without a character there is no body to describe, so the fields below keep their defaults.
    if (!character) return status;
    status->hp = character->hp;
    status->rotateX = character->rotateX, status->rotateZ = character->rotateZ;
    status->isFiring = character->isFiring;
    if (character->evilAbility) status->evilAbilityLevel = character->evilAbility->level();
    if (const Ref<Node3D>& model = character->model) {
        status->x = model->x, status->y = model->y, status->z = model->z;
        status->modelRotationZ = model->rotationZ;
        status->visible = model->visible;
    }
    return status;
}

static void sendLocalPveAbility(const QMBattlePveAbility& ability) {
    addStatus(make<LocalPveAbilityData>(ability.firingRateLevel, ability.harmfulnessLevel, ability.reloadRateLevel,
                                        ability.moveSpeedLevel, ability.grenadeVolumeLevel));
}

/// Sends the render side the local player's status in every second step, and also the other players' in every tenth.
void QMBattlePlayerController::sendStatus() {
    // The old value decides what this step sends. In a round from 1 to 10, the steps 2, 4, 6 and 8
    // send the local player alone and step 10 sends everybody.
    const int32_t count = _synCount++;
    if (count % 2 != 0) return;
    auto array = make<PlayerStatusArrayData>();
    array->players.push(statusOf(localPlayer, localPlayer));
    if (count % 10 == 0) {
        // Back to 1 and not to 0, because 0 would pass as a tenth step as well and send everybody
        // again in the very next step.
        _synCount = 1;
        for (const auto& [xid, player] : netPlayers) array->players.push(statusOf(player, localPlayer));
    }
    addStatus(array);
    // Tests the copy, since _synCount has been reset by now.
    if (count % 10 == 0 && QMBattle::battleType() == QMBattle::BATTLE_SURVIVAL)
        if (const auto& ability = localPlayer->character()->pveAbility) sendLocalPveAbility(*ability);
}

void QMBattlePlayerController::resetNameboards() {
    for (const auto& [xid, player] : netPlayers)
        if (const auto character = player->character()) character->resetNameboard();
}

// --- Coming ------------------------------------------------------------------------------------------------------

void QMBattlePlayerController::addPlayer(BattleId bid, bool isNpc) {
    // The player must be in playerList already, as createOtherPlayer reads his entry at once.
    createOtherPlayer(playerList.getValue(toText(bid.number)), isNpc);
}

// Calling this again for the same address is harmless: the existing player is returned unchanged,
// and `isNpc` then has no effect.
Ref<QMBattleNetPlayer> QMBattlePlayerController::createOtherPlayer(const Ref<PlayerBattleVO>& entry, bool isNpc) {
    const int64_t begin = Clock::runtimeMs();
    const PlayerVO& info = *entry->player;
    if (const auto known = getNetPlayerByXid(info.address)) {
        debugLine("!!!!!!!!!!!player already exists!!!!!!!!!!!!!");
        return known;
    }
    const std::string bid = toText(info.bID);
    Ref<QMBattleNetPlayer> player;
    if (isNpc) player = make<QMBattleLocalNPCPlayer>(info.address, bid, info.account);
    else player = make<QMBattleNetPlayer>(info.address, bid, info.account);
    enter(player, entry);
    debugLine("-----------create one other player cost:" + toText(Clock::runtimeMs() - begin));
    return player;
}

void QMBattlePlayerController::handlePlayerReborn(const Ref<PlayerReborn>& reborn) {
    const Ref<QMBattle>& battle = QMBattle::getInstance();
    // The message carries the side that the player is on now. A character still on the other one
    // switches before he is revived.
    if (const auto character = getCharaterByBid(reborn->bid); character && character->belongTo()->team() != reborn->sd)
        character->changeSide();
    if (isLocalPlayerByBid(reborn->bid) && localPlayer) {
        // A change of sides that is still pending for the battle takes effect when the local
        // player returns, and before he is placed.
        if (battle->needChangeSide) battle->changeSideImmediately();
        localPlayer->reborn(reborn);
    } else if (const auto player = getNetPlayerByBid(reborn->bid)) {
        player->reborn(reborn);
    }
    // Sides may have changed above, for one player or for the whole battle, so all the nameboards
    // are renewed.
    resetNameboards();
    // The mode comes last and finds the player already revived.
    battle->modeController->mode->handleReborn(reborn);
}

// Switches everybody at once, unlike handlePlayerReborn, which switches one player at a time. Each
// player must have a character by now.
void QMBattlePlayerController::changeSide() {
    localPlayer->character()->changeSide();
    for (const auto& [xid, player] : netPlayers) player->character()->changeSide();
    QMBattle::getInstance()->changeSideImmediately();
}

/// Hides the third-person body of a player whom the server has asked to choose a name. The local player's body is
/// usually hidden already: then it isn't shown at his next death, either.
void QMBattlePlayerController::hideThirdPersonBody(BattleId bid) {
    const auto character = getCharaterByBid(bid);
    const Ref<Node3D> body = character ? character->tpModel : nullptr;
    if (!body) return;
    if (!body->visible) {
        // The mark needs a record to live in; userData of another kind is replaced by an empty
        // one.
        if (!body->userData.isRecord()) body->userData = Value::record({});
        body->userData.set("hideNextShow", true);
    }
    body->visible = false;
}

// --- Going -------------------------------------------------------------------------------------------------------

void QMBattlePlayerController::removePlayer(BattleId bid) {
    debugLine("---------------remove player bid : " + toText(bid.number));
    // The local player isn't in netPlayers, so his id does nothing here.
    if (const auto player = getNetPlayerByBid(bid)) removeOtherPlayer(player);
}

void QMBattlePlayerController::removeOtherPlayer(const Ref<QMBattleNetPlayer>& gone) {
    const Ref<QMBattleNetPlayer> player = gone; // a copy: `gone` may refer to the entry that is erased below
    debugLine("remove player " + player->bid() + " !\n");
    addStatus(make<RemoveOtherPlayerData>(player->xid()));
    // The mode hears of the departure before dispose, while the player still has his character.
    // There may be no mode when the battle is being taken down.
    if (const auto& modes = QMBattle::getInstance()->modeController; modes && modes->mode)
        modes->mode->handlePlayerQuit(player->character());
    player->dispose();
    netPlayers.erase(player->xid());
    // Goes together with the erase above; an id left here would lead to an xid without a player.
    _bid2xid.erase(toInt32(player->bid()));
}

// The local player just sees that he has lost and stays in the battle. Another player is announced
// at once but removed only after noticeTime, three seconds later.
void QMBattlePlayerController::handleCompetitionEliminateBattle(const Ref<CompetitionEliminateBattle>& message) {
    constexpr int64_t noticeTime = 3000;
    QMUIDataCollector& hud = QMUIDataCollector::instance();
    const int32_t bid = message->bid;
    if (isLocalPlayerByBid(bid)) {
        hud.addUIData(make<VanishTextTipShowData>("race_eliminate_self"));
        hud.addUIData(make<ShowEndAnimData>(BattleResultVo::LOSE));
        return;
    }
    const auto player = getNetPlayerByBid(bid);
    if (!player) return;
    debugLine("eliminate: " + player->name());
    hud.addUIData(make<VanishTextTipShowData>("race_eliminate", player->name()));
    hud.addUIData(make<RaceEliminateData>(bid));
    // A repeated message restarts the wait, so there is never more than one removal pending for a
    // player.
    EventLoop::current().cancel(_timer[bid]);
    _timer[bid] = EventLoop::current().after(noticeTime, guarded(this, [this, bid] {
                                                 // Forgets the call that is running now, so _timer
                                                 // holds only calls that dispose still has to cancel.
                                                 _timer.erase(bid);
                                                 removePlayer(bid);
                                             }));
}

void QMBattlePlayerController::dispose() {
    // Pending removals are cancelled first, or they would run after the players are gone.
    for (const auto& [bid, call] : _timer) EventLoop::current().cancel(call);
    _timer.clear();
    // localPlayer is already null while he is being disposed of, and also while the others are
    // removed below, so code called from there must not count on him.
    if (const auto player = std::exchange(localPlayer, nullptr)) player->dispose();
    while (!netPlayers.empty()) removeOtherPlayer(netPlayers.begin()->second);
    _bid2xid.clear();
    playerList = {};
    localPlayerVO = nullptr;
    // Follows the removal messages of all the other players, which removeOtherPlayer has sent by
    // now.
    addStatus(make<SessionQuitData>());
}

} // namespace qm
