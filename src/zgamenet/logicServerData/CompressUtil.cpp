/*
 * Turns battle messages into bytes and back. Decoding reads the id in the first byte, picks the
 * message type with that id and lets it read the rest; encoding picks the type by what the value
 * holds. Both walk a fixed list of types, so a new message has no effect here until it is added to
 * the right list. The number helpers work on a caller's buffer at its current position and keep no
 * state.
 */
#include "zgamenet/logicServerData/CompressUtil.h"

#include "hub/QMGameEngine.h"
#include "platform/core/Text.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Challenge.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Pve.h"

#include <cmath>

namespace qm {

namespace {

// The fold stops at the first type whose protocol equals id, so an id shared by two listed types
// goes to the earlier one.
template <class... Messages>
Value readOneOf(int32_t id, ByteArray& bytes) {
    // Stays empty when no id matches, which is how decode recognises an unknown message.
    Value message;
    (void)((id == Messages::protocol && (message = Value(Messages::decode(bytes)), true)) || ...);
    return message;
}

template <class... Messages>
Value writeOneOf(const Value& message) {
    // Starts as the message itself, so a type outside the list is handed back unchanged.
    Value bytes = message;
    (void)((message.is<Messages>() && (bytes = Value(message.as<Messages>()->encode()), true)) || ...);
    return bytes;
}

} // namespace

Value CompressUtil::decode(const Value& message) {
    Ref<ByteArray> bytes = message.bytes();
    if (!bytes) return message;

    // A buffer's order does not travel with it to another worker.
    bytes->setEndian(Endian::big);
    // The id is the first byte, wherever earlier use left the position.
    bytes->setPosition(0);
    int32_t id = bytes->readInt8();
    Value read = readOneOf<
        // hits, weapons, skills
        BulletHit, BattleChangeWeaponReB, DiscardWeaponRe, PickUpWeaponRe, DiscardedWeaponsSync, FireInTheHoleReB,
        BattleSkillRe,
        // the battle's course
        PlayerReborn, RoundOver, BattleSueBro, BattleSueRe, BattleBeginState, BattleOver, PlayerRank,
        CompetitionEliminateBattle, PlayerDie, MobileShake, InviteToBattleRe, ChlgEndR, PNN, CNA,
        // survival
        PveRoundStart, PveRoundOver, DamageReward, MonsterReborn, MonsterHit, PveMonsterState, PveSupplyRe, PveBoxDrop,
        PvePickUpBoxRe, PveBoxSync, AttributeSync, PveBuyItemRe,
        // infection mode
        ChangeType, EvilHpSync, WeaponAmmoFull, EvilRoundStart, EvilRoundOver, EvilSkillReady, EvilCrazyB,
        CharacterUpgrade, CharacterHP, CharacterDamageUpgrade, ChooseRoleRe,
        // things in the battle
        C4Sync, PaintingRe, ChangeSide, DscardLkSync, BattleBoxSync, BattlePickUpBoxRe, DiscardBloodRe, PickUpBloodRe,
        BloodSync, WBoxRe>(id, *bytes);
    if (!read.none()) return read;

    debugLine("cannot decode the message " + validUtf8(bytes->toString()));
    return message;
}

// Each type listed here is also in decode's list, so its bytes can be read again. The infection
// mode's messages are not listed and pass through as objects.
Value CompressUtil::encode(const Value& message) {
    return writeOneOf<RoundOver, ChangeSide, DscardLkSync, BattleSueBro, BattleSueRe, InviteToBattleRe,
                      BattleBeginState, BattleOver, PveRoundStart, PveRoundOver, DamageReward, MonsterReborn,
                      MonsterHit, PveMonsterState, PveSupplyRe, PveBoxDrop, PvePickUpBoxRe, PveBoxSync, AttributeSync,
                      PveBuyItemRe, ChlgEndR, PlayerRank, CompetitionEliminateBattle, PNN, CNA, MobileShake>(message);
}

void CompressUtil::compressNumber(ByteArray& bytes, double number) {
    int32_t sign = number < 0 ? 128 : 0;
    double mantissa = std::abs(number);
    int32_t exponent = 0;
    // Scales up to at least 10 to keep two digits: -0.034 becomes 34 with exponent 3, written as
    // 162 (128 + 34) and 3, and read back as -(34 / 1000).
    while (mantissa > 0 && mantissa < 10 && exponent < 255) {
        mantissa *= 10;
        ++exponent;
    }
    // The negated comparison also catches NaN, for which any comparison is false.
    if (!(mantissa >= 10) || std::isinf(mantissa)) {
        // Zero, no number, or too small for the exponent.
        bytes.writeInt16(0);
        return;
    }
    bytes.writeInt8(sign | (toInt32(mantissa + 0.5) & 127));
    bytes.writeInt8(exponent);
}

double CompressUtil::decompressNumber(ByteArray& bytes) {
    int32_t first = bytes.readUint8();
    double magnitude = (first & 127) / std::pow(10, bytes.readUint8());
    return first & 128 ? -magnitude : magnitude;
}

// The sign is not restored on reading: -1 is stored as 0xFFFFFF and comes back as 16,777,215.
void CompressUtil::compressInt3(ByteArray& bytes, int32_t number) {
    bytes.writeUInt24(static_cast<uint32_t>(number) & 0xFFFFFF);
}
int32_t CompressUtil::decompressInt3(ByteArray& bytes) { return static_cast<int32_t>(bytes.readUInt24()); }

} // namespace qm
