// The commands that begin a battle and change who and what is in it.
#include "battle/logic/QMLogicThread.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/battle/QMChallenge.h"
#include "battle/logic/battle/QMLadder.h"
#include "battle/logic/battle/QMRobotBattle.h"
#include "battle/logic/battle/QMTrain.h"
#include "battle/logic/controller/QMBattleLocalNpcController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleRobotController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/character/QMBattleNetCharacter.h"
#include "battle/logic/model/effect/QMBattleKillerBoard.h"
#include "battle/logic/model/object/paint/Polygon2D.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/scene/QMBattleScene.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/protocol/BattleInit.h"
#include "battle/protocol/LogicCtrlCmd.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/QMDebugInfoHandler.h"
#include "battle/protocol/RenderCtrlCmdData.h"
#include "config/ChallengeConfig.h"
#include "config/ToolConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/core/Log.h"
#include "platform/sound/Sound3D.h"
#include "platform/sound/SoundRegistry.h"

namespace qm {

// --- The beginning -----------------------------------------------------------------------------------------------

void QMLogicThread::handleBattleInit(ByteArray& initData) {
    debugLine("enter logice battle!");
    const BattleInit init = BattleInit::decode(initData);
    // Sound gets the user's settings and the shared assets are loaded and uploaded before the
    // battle is created.
    QMBattleSoundController::instance().init(init.userToolData);
    assetsManager->initFPCharacter();
    assetsManager->loadSound();
    assetsManager->uploadGeometry();
    // createBattle has already set the member for the types it knows. The assignment matters for
    // an unknown type: the null result then also removes a battle that was still there.
    battle = createBattle(init);
    debugLine("Logic: battle init, battle = " + (battle ? "type " + toText(init.initType) : std::string("null")));
}

// A template, so that `init` is called on the concrete kind of battle while the member and the
// result hold it as a plain QMBattle.
template <class Kind>
static Ref<QMBattle> begun(const Ref<Kind>& made, const BattleInit& init, Ref<QMBattle>& current) {
    // Set before `init`: commands for the render side are queued only while there is a current battle.
    current = made;
    made->init(init.room, init.players, init.userToolData);
    return made;
}

Ref<QMBattle> QMLogicThread::createBattle(const BattleInit& init) {
    using Data = BattleInitData;
    switch (init.initType) {
    case Data::INIT_LADDER_CHANGESIDE:
    case Data::INIT_LADDER: {
        const Ref<QMLadder> ladder = QMLadder::creatNewInstance();
        // Ladders don't go through `begun`, because their init takes the ladder data as well. The
        // member is therefore set here, before that init, for the same reason as there.
        battle = ladder;
        ladder->initLadder(init.room, init.players, init.userToolData, init.ladder);
        // Both ladder types are set up alike; the side change is asked for only once the ladder
        // has been initialised.
        if (init.initType == Data::INIT_LADDER_CHANGESIDE) ladder->changeSideNextReborn();
        return ladder;
    }
    case Data::INIT_BATTLE: return begun(QMBattle::creatNewInstance(), init, battle);
    case Data::INIT_CHALLENGE: {
        // The id is turned into text because the table of challenges is searched by text keys.
        const std::string id = init.challenge ? toText(*init.challenge) : "";
        return begun(QMChallenge::creatNewInstance(ChallengeConfig::s().challenges.getValue(id)), init, battle);
    }
    case Data::INIT_ROBOT1:
    case Data::INIT_ROBOT2:
    case Data::INIT_ROBOT3: {
        const Ref<QMRobotBattle> robots = QMRobotBattle::creatNewInstance();
        // The result is ignored, as `robots` keeps the concrete type that the next line needs. The
        // level is set after init, so the robot controller has to exist by then.
        begun(robots, init, battle);
        // The first robot type gives 2, and each type number above it adds 3: offsets 0, 1 and 2
        // give levels 2, 5 and 8. The formula relies on the type numbers following each other.
        robots->robotController->setLevel(2 + 3 * (init.initType - Data::INIT_ROBOT1));
        return robots;
    }
    case Data::INIT_TRAIN: return begun(QMTrain::creatNewInstance(), init, battle);
    // Returns null, which handleBattleInit then stores as the current battle.
    default: Log::debug("Logic: battle init error, initType = " + toText(init.initType)); return {};
    }
}

// --- Players -----------------------------------------------------------------------------------------------------

void QMLogicThread::handleAddPlayer(ByteArray& player) {
    if (!battle->playerController) return;
    // Byte order and position belong to the array, not to this reader, so both are set before
    // decoding.
    player.setEndian(Endian::little);
    player.setPosition(0);
    const Ref<PlayerBattleVO> entry = PlayerBattleVO::decode(player);
    HashMap<Ref<PlayerBattleVO>>& list = battle->playerController->playerList;
    // The list is keyed by bID, so a returning player is searched by account. If an account was
    // listed under 7 and comes back as 12, entry "7" is removed before "12" is added; otherwise
    // the player would be listed twice. The loop stops at the first match, as an account has at
    // most one entry.
    for (const std::string& key : list.keys()) { // players who come back may have a new id
        if (list.getValue(key)->player->account != entry->player->account) continue;
        list.remove(key);
        break;
    }
    list.push(toText(entry->player->bID), entry);
    // Gets only the id, so the entry must be in the list before this call.
    battle->playerController->addPlayer(entry->player->bID);
}
void QMLogicThread::handleRemovePlayer(int32_t bID) {
    if (battle->playerController) battle->playerController->removePlayer(bID);
}

// Gives null while the battle has no player controller or no local player yet; callers must test
// the result.
static Ref<QMBattleLocalCharacter> localCharacter(const QMBattle& battle) {
    const Ref<QMBattlePlayerController>& players = battle.playerController;
    return players && players->localPlayer ? players->localPlayer->localCharacter() : nullptr;
}

void QMLogicThread::addPlayerCommands() {
    using Cmd = LogicCtrlCmd;
    // Handlers registered through inBattle may use `battle` without a test. The two at the end of
    // this method are registered directly, so they also run outside battles and have to check for
    // themselves.
    inBattle(Cmd::TYPE_ADDPLAYER_DATA,
             [this](const Value& data) { handleAddPlayer(*data.as<AddPlayerData>()->player); });
    inBattle(Cmd::TYPE_REMOVEPLAYER_DATA,
             [this](const Value& data) { handleRemovePlayer(data.as<RemovePlayerData>()->bID); });
    inBattle(Cmd::TYPE_CHG_WP_PACK_DATA,
             [this](const Value& data) { changePack(data.as<ChgWpPackData>()->packIndex); });
    inBattle(Cmd::TYPE_CAN_CHG_WP_PACK_DATA,
             [this](const Value& data) { changePack(data.as<CanChgWpPackData>()->packIndex); });
    inBattle(Cmd::TYPE_PULL_BACK_DATA, [this](const Value& data) {
        const auto to = data.as<PullBackData>();
        if (const auto character = localCharacter(*battle)) character->pullBack(to->x, to->y, to->z);
    });
    ctrlCmdHandlers[Cmd::TYPE_SOUND_STOP_DATA] = &handleSoundStop;
    ctrlCmdHandlers[Cmd::TYPE_BITMAP_TEXTURE_UPLOADRE_DATA] = [this](const Value& data) {
        handleBitmapTextureUploadRe(*data.as<BitmapTextureUploadDataRe>());
    };
}

/// Stops the sounds that the render side reports as ended.
void QMLogicThread::handleSoundStop(const Value& data) {
    data.as<SoundStopData>()->sounds.each([](int32_t id) {
        // An id that the registry no longer knows is skipped, since a sound may be gone on this
        // side before the report arrives.
        if (const Ref<Sound3D> sound = SoundRegistry::instance().get(id)) sound->stop();
    });
}

void QMLogicThread::changePack(int32_t packIndex) {
    // Both weapon pack commands end here. Without a local character the request is dropped.
    if (const auto character = localCharacter(*battle)) character->proposeChangeWeaponPack(packIndex);
}

/// Sets a texture that the render side has uploaded at this worker's request: for sprayed pictures, the killer board or
/// a player's name board.
void QMLogicThread::handleBitmapTextureUploadRe(const BitmapTextureUploadDataRe& texture) {
    using Asked = BitmapTextureUploadData;
    // The answer comes some time after the request, so the state may have changed. The paint and
    // killer board textures are set through static methods and need no battle.
    switch (texture.type) {
    case Asked::TYPE_PAINTMASK: return Polygon2D::setTexture(texture.textureID);
    case Asked::TYPE_KILLERINDICTION: return QMBattleKillerBoard::setKillerTexture(texture.textureID);
    case Asked::TYPE_SINGLEACE: return QMBattleKillerBoard::setAceTexture(texture.textureID);
    case Asked::TYPE_NAMEBOARD_1:
    case Asked::TYPE_NAMEBOARD_2: {
        if (!battle || !battle->playerController) return;
        // The player is looked up by id and not remembered from the request: whoever has left
        // meanwhile is not found, and the texture is then not used.
        const Ref<QMBattleNetPlayer> player = battle->playerController->getNetPlayerByBid(texture.bid);
        if (player && player->netCharacter()) player->netCharacter()->setNameboardTexture(texture.textureID);
        return;
    }
    default: return;
    }
}

// --- Developers --------------------------------------------------------------------------------------------------

static void addDebugPlayers(QMBattle& battle, const AddDebugPlayerData& asked) {
    // Type 1 adds copies of the map and type 0 adds players; other types do nothing. A count of 0
    // or less adds no map copy.
    if (asked.debugType == 1) {
        for (int32_t copy = 0; copy < asked.num; ++copy) battle.world->addMapCopy();
    } else if (asked.debugType == 0) {
        // Made at the first request and kept, so later requests add their players to the same
        // controller.
        if (!battle.localNpcController) {
            battle.localNpcController = make<QMBattleLocalNpcController>();
            battle.localNpcController->init();
        }
        battle.localNpcController->addDebugPlayers(asked.num);
    }
}

void QMLogicThread::addDebugCommands() {
    using Cmd = LogicCtrlCmd;
    inBattle(Cmd::TYPE_CLOSE_SKYBOX_DATA, [this](const Value&) {
        if (battle->scene) battle->scene->removeSkybox();
    });
    inBattle(Cmd::TYPE_ADDDEBUGPLAYER_DATA,
             [this](const Value& data) { addDebugPlayers(*battle, *data.as<AddDebugPlayerData>()); });
    inBattle(Cmd::TYPE_SEEBEHINDWALL_DATA, [this](const Value&) {
        if (!battle->playerController) return;
        // Flips each player's own setting, so players whose settings differ still differ
        // afterwards.
        for (const auto& [xid, player] : battle->playerController->netPlayers)
            player->character()->setCanBeSeenBehindWall(!player->character()->canBeSeenBehindWall());
    });
    inBattle(Cmd::TYPE_DISCARDEDWEAPON_DATA, [this](const Value& data) {
        // Only op 0 clears the weapons; another op is ignored.
        if (battle->weaponController && data["op"].toInt32() == 0) battle->weaponController->clearDiscardedWeapons();
    });
    inBattle(Cmd::TYPE_DEBUGINFO_DATA, [](const Value& data) {
        std::vector<std::string> paras;
        // Keeps the order of the parameters, because the handler picks them by index.
        data["paras"].items().each([&](const Value& one) { paras.push_back(one.toText()); });
        QMDebugInfoHandler::instance().handleDebugInfoInLogic(data["info"].toText(), paras);
    });
}

} // namespace qm
