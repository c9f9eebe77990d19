/*
 * Writes what a battle begins with into little-endian bytes and reads it back. Nothing in the
 * bytes names a field, so both methods must keep the same order and widths; a boolean precedes
 * each optional part. `room` and `userToolData` are written unasked and must be set.
 */
#include "battle/protocol/BattleInit.h"

#include "config/ToolConfig.h"
#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomVO.h"

namespace qm {

Ref<ByteArray> BattleInit::encode() const {
    auto bytes = make<ByteArray>();
    bytes->setEndian(Endian::little);
    bytes->writeInt8(initType);
    room->encode(*bytes);
    // The count travels as a signed byte, which ends at 127: of 130 players the last 3 are left
    // out, and count and entries still agree.
    const int32_t count = std::min(players.size(), 127);
    bytes->writeInt8(count);
    for (int32_t i = 0; i < count; ++i) {
        bytes->writeInt32(toInt32(players.getKey(i)));
        players.getValueAtIndex(i)->encode(*bytes);
    }
    userToolData->encode(*bytes);
    bytes->writeBoolean(challenge.has_value());
    if (challenge) bytes->writeInt8(*challenge);
    bytes->writeBoolean(static_cast<bool>(ladder));
    if (ladder) ladder->encode(*bytes);
    return bytes;
}

BattleInit BattleInit::decode(ByteArray& bytes) {
    bytes.setEndian(Endian::little);
    bytes.setPosition(0);
    BattleInit init;
    init.initType = bytes.readInt8();
    init.room = RoomVO::decode(bytes);
    for (int32_t left = bytes.readInt8(); left > 0; --left) {
        const std::string bid = toText(bytes.readInt32());
        init.players.push(bid, PlayerBattleVO::decode(bytes));
    }
    init.userToolData = ToolConfig::decode(bytes);
    if (bytes.readBoolean()) init.challenge = bytes.readInt8();
    if (bytes.readBoolean()) init.ladder = LadderBattleVO::decode(bytes);
    return init;
}

} // namespace qm
