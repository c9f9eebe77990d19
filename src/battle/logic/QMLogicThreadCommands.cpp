// Handles the contents of a bundle from the render side: commands, network messages and input.
#include "battle/logic/QMLogicThread.h"

#include "battle/logic/QMBattle.h"
#include "battle/logic/QMBattleMessageDispatcher.h"
#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "config/ToolConfig.h"
#include "hub/QMGameEngine.h"
#include "platform/core/Log.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/CompressUtil.h"

namespace qm {

// --- Commands ----------------------------------------------------------------------------------------------------

void QMLogicThread::handleCtrlCmd(const List<Ref<LogicCtrlCmd>>& cmds) {
    // The label is shared and not tied to the current battle, so it can be set before there is
    // one.
    QMBattle::s().EnterFrameStackInfo = "HandleCtrlCmd";
    // Commands run in list order, so those after a battle init already see the new battle. An
    // exception from a handler ends the whole bundle, and handleLogicCmd reports it.
    for (int i = 0; i < cmds.size(); ++i) {
        const Ref<LogicCtrlCmd> cmd = cmds.at(i);
        // Calls a copy of the handler, so one that changes the table can't destroy the function
        // that is running.
        if (auto found = ctrlCmdHandlers.find(cmd->type); found != ctrlCmdHandlers.end())
            CtrlCmdHandler(found->second)(cmd->data);
    }
}

void QMLogicThread::inBattle(int32_t type, CtrlCmdHandler handler) {
    // The test is made when the command arrives, not when it is registered: initThread registers
    // the handlers once, before there is a battle.
    ctrlCmdHandlers[type] = [this, handler = std::move(handler)](const Value& data) {
        if (battle) handler(data);
    };
}

void QMLogicThread::addBattleCommands() {
    ctrlCmdHandlers[LogicCtrlCmd::TYPE_BATTLEINIT_DATA] = [this](const Value& data) {
        handleBattleInit(*data.as<BattleInitData>()->initData);
    };
    inBattle(LogicCtrlCmd::TYPE_BATTLEQUIT_DATA, [this](const Value&) {
        // A battle that is already ending isn't told to quit again. The object itself stays until
        // sendFrame has encoded its last frame.
        if (!battle->ending) battle->quit();
    });
    inBattle(LogicCtrlCmd::TYPE_FULL_SCREEN_DATA,
             [this](const Value& data) { battle->isFullScreenInteractive = data.as<FullScreenData>()->fullScreen; });
    inBattle(LogicCtrlCmd::TYPE_RESIZE_DATA, [this](const Value& data) {
        auto size = data.as<ResizeData>();
        battle->onResize(size->viewLevel, size->width, size->height);
    });
    inBattle(LogicCtrlCmd::TYPE_TOOL_CONFIG_DATA,
             [this](const Value& data) { handleToolConfig(*data.as<ToolConfigData>()->toolData); });
    inBattle(LogicCtrlCmd::TYPE_TOOL_CONFIG_DATA_CHANGE,
             [this](const Value& data) { handleToolVolumes(*data.as<ToolConfigData>()->toolData); });
    // Registered without inBattle so that a missing battle is logged instead of passed over in
    // silence.
    ctrlCmdHandlers[LogicCtrlCmd::TYPE_BATTLE_BEGIN_STATE_DATA] = [this](const Value& data) {
        handleBattleBeginState(data);
    };
}

void QMLogicThread::handleBattleBeginState(const Value& message) {
    const auto state = castTo<BattleBeginState>(CompressUtil::decode(message).object());
    QMBattle::s().EnterFrameStackInfo = "QMBattleMessageDispatcher.BattleBeginState";
    if (battle) battle->handleBattleBeginState(state);
    else Log::debug("handle BattleBeginState error, battle is null!!!");
}

void QMLogicThread::handleToolConfig(ByteArray& settings) {
    settings.setEndian(Endian::little);
    settings.setPosition(0);
    const Ref<ToolConfig> changed = ToolConfig::decode(settings), current = battle->userConfig;
    // Compared before cloneTo, which overwrites the current values and would make both differences
    // vanish. Copying into the existing object lets all who hold it see the new settings.
    const bool brighter = changed->brightness != current->brightness, better = changed->quality != current->quality;
    changed->cloneTo(*current);
    if (brighter) battle->setBrightness(current->brightness);
    if (better) battle->setQuality(current->quality);
    // One refresh covers both settings. If only the brightness changes, setBrightness and the
    // refresh run and setQuality doesn't.
    if (brighter || better) battle->refreshAllResource();
}

void QMLogicThread::handleToolVolumes(ByteArray& volumes) {
    volumes.setEndian(Endian::little);
    volumes.setPosition(0);
    // Reads only a part of the settings into the existing object, and unlike a full change it
    // refreshes no resources.
    battle->userConfig->decodePart(volumes);
}

// --- From the net ------------------------------------------------------------------------------------------------

void QMLogicThread::handleNetCmd(const NetCmd& cmd) {
    QMBattle::s().EnterFrameStackInfo = "HandleNetCmd";
    // Data for a battle that isn't running is dropped, not kept for later.
    if (!battle || !battle->isRunning) return;
    handleForeign(cmd.suList, [this](ByteArray& unit) {
        constexpr uint8_t statusUnit = 0, remoteCall = 1;
        // The first byte tells the kind of the unit, and the battle reads on from the second.
        // Units of another kind are skipped.
        const uint8_t kind = unit.readUint8();
        if (kind == statusUnit) battle->handleStatusUnit(unit);
        else if (kind == remoteCall) battle->handleRemoteCall(unit);
    });
    handleForeign(cmd.msaList, [this](ByteArray& array) {
        // Skips the first byte, which isn't needed here as this list holds just one kind of entry.
        array.setPosition(1);
        battle->handleMonsterStatusArray(array);
    });
    if (!cmd.serMsgList.none()) handleServerMessages(cmd.serMsgList);
}

/// What another player sent must not end this player's battle: what can't be read is reported and left out.
void QMLogicThread::handleForeign(const List<Ref<ByteArray>>& entries, const std::function<void(ByteArray&)>& handle) {
    for (int i = 0; i < entries.size(); ++i) {
        // Inside the loop, so that one bad entry costs only itself: if the second of three throws,
        // the third is still handled. What the bad entry changed before it threw stays changed.
        // The byte order is big here, unlike the little-endian settings and mouse data.
        try {
            entries.at(i)->setEndian(Endian::big);
            entries.at(i)->setPosition(0);
            handle(*entries.at(i));
        } catch (const std::exception& error) {
            createLogErrorMessage(QMBattle::s().EnterFrameStackInfo + "." + error.what());
        }
    }
}

void QMLogicThread::handleServerMessages(const List<Ref<ByteArray>>& messages) {
    const Ref<QMBattleMessageDispatcher> dispatcher = battle->messageDispatcher;
    // Removes what an earlier bundle may have left behind if it failed before its queue was
    // handled.
    dispatcher->battleMsgQueue.clear();
    // All messages are dispatched before the queue is worked off, so queued ones take effect after
    // those handled at once. An exception here isn't caught per message as in handleForeign; it
    // ends the bundle before its step.
    for (int i = 0; i < messages.size(); ++i) dispatcher->dispatch(CompressUtil::decode(messages.at(i)));
    dispatcher->handleBattleMsgQueue();
}

// --- Input -------------------------------------------------------------------------------------------------------

void QMLogicThread::handleUserCmd(const UserCmd& cmd) {
    QMBattle::s().EnterFrameStackInfo = "HandleUserCmd";
    if (!battle || !battle->isRunning) return;
    if (const Ref<ByteArray>& move = cmd.mouseMoveList; move && move->length() > 0) {
        move->setEndian(Endian::little);
        move->setPosition(0);
        // Reads one pair of signed 16-bit numbers, x first. An empty list is skipped above, as
        // there would be nothing to read.
        const int32_t dx = move->readInt16(), dy = move->readInt16();
        // A move of 0 by 0 says nothing about the device, so the earlier answer is kept; the
        // battle still gets the move.
        if (dx != 0 || dy != 0) battle->isTurnedByMouse = cmd.mouseEventFeature == UserCmd::BY_MOUSE;
        battle->handleMouseMove(dx, dy);
    }
    if (cmd.keyList) handleKeys(*cmd.keyList);
}

void QMLogicThread::handleKeys(ByteArray& keys) {
    keys.setPosition(0);
    // Each entry has two bytes, the key and whether it went down. The bytes 87, 1, 87, 0 mean that
    // key 87 was pressed and released within one bundle, and both reach the battle in that order.
    while (keys.bytesAvailable() > 0) {
        const int32_t key = keys.readUint8();
        const bool pushDown = keys.readBoolean();
        std::string code = std::to_string(key);
        // The two attack values are replaced by the codes that the user has set for these actions,
        // so handleInput needs no special case for them. Other keys keep their number as text,
        // such as "87". The flags record the held state apart from that.
        if (key == UserCmd::PRIMARY_ATTACK) {
            code = battle->userConfig->shot->code;
            QMBattle::s().LEFT_MOUSE_DOWN = pushDown;
        } else if (key == UserCmd::SECONDARY_ATTACK) {
            code = battle->userConfig->weaponSp->code;
            QMBattle::s().RIGHT_MOUSE_DOWN = pushDown;
        }
        battle->handleInput(code, pushDown);
    }
}

} // namespace qm
