// The commands that bring the logic worker its configuration tables and what it must know of the client.
#include "battle/logic/QMLogicThread.h"

#include "battle/protocol/LogicCtrlCmd.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "config/AbilityConfig.h"
#include "config/AnimConfig.h"
#include "config/BoxConfig.h"
#include "config/BoxWeaponConfig.h"
#include "config/ChallengeConfig.h"
#include "config/GameBoxConfig.h"
#include "config/LanManager.h"
#include "config/MapWayPointConfig.h"
#include "config/MonsterConfig.h"
#include "config/PaintConfig.h"
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "config/ServerConfig.h"
#include "config/VersionConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/loop/Clock.h"

namespace qm {

// --- Tables, filled as in the lobby's worker ---------------------------------------------------------------------

void QMLogicThread::addTableCommands() {
    using Cmd = LogicCtrlCmd;
    // Handlers are keyed by command type, so a later assignment for the same type replaces the
    // earlier one. Each handler gets an untyped `Value` and casts it to the data class that
    // belongs to its command.
    auto& on = ctrlCmdHandlers;
    on[Cmd::TYPE_SERVER_CONFIG_DATA] = [](const Value& data) {
        ServerConfig::s().res_url = data.as<ServerConfigData>()->res_url;
    };
    on[Cmd::TYPE_LANGUAGE_DATA] = [](const Value& data) {
        LanManager::instance().setText(data.as<LanguageData>()->language);
    };
    on[Cmd::TYPE_VERSION_CONFIG_DATA] = &initVersionConfig;
    on[Cmd::TYPE_PROP_CONFIG_DATA] = &initPropsConfig;
    on[Cmd::TYPE_ABILITY_CONFIG_DATA] = &initAbilityConfig;
    on[Cmd::TYPE_BOX_CONFIG_DATA] = &initBoxConfig;
    on[Cmd::TYPE_ANIM_CONFIG_DATA] = &initAnimConfig;
    on[Cmd::TYPE_MONSTER_CONFIG_DATA] = &initMonsterConfig;
    on[Cmd::TYPE_ROOM_CONFIG_DATA] = &initRoomConfig;
    on[Cmd::TYPE_CHALLENGE_CONFIG_DATA] = &initChallengeConfig;
    on[Cmd::TYPE_MAP_WAY_POINT_CONFIG_DATA] = &initMapWayPointConfig;
    on[Cmd::TYPE_VIP_CONFIG_DATA] = &initVipConfig;
    // The parser takes the bytes by reference, so the message has to carry `paintBA`. The same
    // holds for `wpBA` in the box weapon command below.
    on[Cmd::TYPE_PAINT_CONFIG_DATA] = [](const Value& data) {
        PaintConfig::init(*data.as<PaintConfigData>()->paintBA);
    };
    on[Cmd::TYPE_BOX_WEAPON_CONFIG_DATA] = [](const Value& data) {
        BoxWeaponConfig::init(*data.as<BoxWeaponConfigData>()->wpBA);
    };
}

void QMLogicThread::initVersionConfig(const Value& data) {
    VersionConfig::fill(data.as<VersionConfigData>()->versionConfig);
}
// This has to run before models arrive: `QMAssetsManager` looks up characters, weapons, adornments
// and the infected in `PropConfig`, and silently drops a model whose id it doesn't find.
void QMLogicThread::initPropsConfig(const Value& data) { PropConfig::fill(data.as<PropConfigData>()->propConfig); }
// The ability table travels in a `PropConfigData`, as the box table does below. Only the command
// type tells the three apart, so casting to a class named after the table would not match the
// message.
void QMLogicThread::initAbilityConfig(const Value& data) {
    AbilityConfig::instance().init(data.as<PropConfigData>()->propConfig);
}
void QMLogicThread::initBoxConfig(const Value& data) {
    BoxConfig::instance().init(data.as<PropConfigData>()->propConfig);
}
// One message brings three tables. They have to be in before the animations: `initAnimation`
// throws if a name has no entry in `AnimConfig`, and an infected's animation without an entry gets
// no movements.
void QMLogicThread::initAnimConfig(const Value& data) {
    const auto files = data.as<AnimConfigData>();
    AnimConfig::fill(files->animConfig);
    AnimConfig::fillEvil(files->evilAnimConfig);
    AnimConfig::fillShow(files->showAnimConfig);
}
// `initMonsterAnimation` reads a monster's frame ranges from `MonsterConfig` when the animation
// arrives, so this command has to come before it.
void QMLogicThread::initMonsterConfig(const Value& data) {
    const auto files = data.as<MonsterConfigData>();
    MonsterConfig::fill(files->monsterConfig);
    MonsterConfig::fillAnimations(files->monsterAnimConfig);
}
void QMLogicThread::initRoomConfig(const Value& data) { RoomConfig::fill(data.as<RoomConfigData>()->roomConfig); }
void QMLogicThread::initChallengeConfig(const Value& data) {
    ChallengeConfig::fill(data.as<ChallengeConfigData>()->challengeConfig);
}
void QMLogicThread::initMapWayPointConfig(const Value& data) {
    MapWayPointConfig::fill(data.as<MapWayPointConfigData>()->mapWayPointConfig);
}

// --- The client --------------------------------------------------------------------------------------------------

void QMLogicThread::addClientCommands() {
    using Cmd = LogicCtrlCmd;
    auto& on = ctrlCmdHandlers;
    on[Cmd::TYPE_HOSTID_DATA] = [](const Value& data) {
        Ref<PlayerVO>& player = QMGameEngine::s().chaPlayer;
        // The player is made on the first message only. Later messages change the same object, so
        // what else is stored in it, and references to it, stay valid.
        if (!player) player = make<PlayerVO>();
        player->bID = data.as<HostIDData>()->bID;
        player->address = data.as<HostIDData>()->p2pID;
    };
    on[Cmd::TYPE_RENDER_MODE_DATA] = [](const Value& data) {
        QMGameEngine::s().renderMode = data.as<RenderModeData>()->renderMode;
        QMGameEngine::s().isConstrained = data.as<RenderModeData>()->isConstrained;
    };
    on[Cmd::TYPE_SERVER_TIME_DATA] = [](const Value& data) { handleServerTime(*data.as<ServerTimeData>()); };
    on[Cmd::TYPE_PLATFORM_DATA] = [](const Value& data) {
        QMGameEngine::s().platform = data.as<PlatformData>()->platform;
        QMGameEngine::s().innerSID = data.as<PlatformData>()->innerSID;
    };
    on[Cmd::TYPE_GAMEBOX_CONFIG_DATA] = [](const Value& data) {
        GameBoxConfig::instance().gbSettings = data.as<GameBoxConfigData>()->settings;
    };
}

/// Takes over the server's time. `timeBias`, which is added to that time, is how far this worker's clock is behind the
/// render side's, or 0 if this clock is ahead. Up to 100 ms are ignored: they may be the message's travel time.
void QMLogicThread::handleServerTime(const ServerTimeData& time) {
    auto& clock = QMGameEngine::s();
    clock.serverTime = time.serverTime;
    clock.lastReqTimeLocalTime = time.lrtlTime;
    clock.rttToServer = time.rttToServer;
    // The cast gives a signed 32-bit difference, so that a clock that is ahead yields a negative
    // number. With `lrtlTime` 5000 and a local clock of 4700 the bias is 300; with a local clock
    // of 5300 it is -300.
    const auto bias = static_cast<int32_t>(time.lrtlTime - Clock::runtimeMs());
    // Cleared before the early return, so that a message with a small difference also ends a bias
    // set by an earlier message.
    clock.timeBias = 0;
    if (std::abs(bias) <= 100) return;
    debugLine(" time bias appears!!!!            bias = " + toText(bias));
    // Of the differences beyond the limit only positive ones count: 300 stays 300, while -300
    // becomes 0. A difference of exactly 100 has already returned above, 101 gets here.
    clock.timeBias = std::max(bias, 0);
}

} // namespace qm
