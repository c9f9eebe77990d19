#pragma once
#include "battle/protocol/LogicCtrlCmd.h"

namespace qm {

/// What came from the net since the last frame; absent lists are empty.
struct NetCmd : Record {
    List<Ref<ByteArray>> serMsgList; // battle messages of the server, the first byte names them
    List<Ref<ByteArray>> suList;     // of other players: 0 and a status unit, or 1 and a remote call; big-endian
    List<Ref<ByteArray>> msaList;    // a byte of the relay's, then a monster status array; big-endian
    RECORD(NetCmd, (Record), (serMsgList, suList, msaList))
};

/// The input since the last frame, little-endian.
struct UserCmd : Record {
    /// Two bytes an event: low 8 bits of the key code, and whether it went down.
    static constexpr int32_t PRIMARY_ATTACK = 1, SECONDARY_ATTACK = 2; // whatever keys these are bound to
    static constexpr int32_t PREVIOUS_WEAPON = 3, NEXT_WEAPON = 4;     // no keys: swipes and the mouse wheel
    static constexpr int32_t BY_FINGER = 0, BY_MOUSE = 1;
    Ref<ByteArray> keyList;
    Ref<ByteArray> mouseMoveList;          // dx and dy, 16 bits each
    int32_t mouseEventFeature = BY_FINGER; // what turned the view
    RECORD(UserCmd, (Record), (keyList, mouseMoveList, mouseEventFeature))
};

/// One message to the logic worker. Without a time step it only carries out the commands.
struct LogicCmdBundle : Record {
    Ref<NetCmd> netCmd;
    Ref<UserCmd> userCmd;
    List<Ref<LogicCtrlCmd>> ctrlCmds;
    double deltaTime = 0; // in units of 50 ms
    int32_t sync = 0;     // counts the frames of a battle
    RECORD(LogicCmdBundle, (Record), (netCmd, userCmd, ctrlCmds, deltaTime, sync))
};

} // namespace qm
