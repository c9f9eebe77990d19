/*
 * Turns remote calls into bytes and back. Each type with fields of its own lists them once in
 * `layout`, and `RPCForm` either writes or reads them, so the two directions can't drift apart.
 * `createRPC` reads the type byte, makes the matching object and has it decode the rest: first the
 * broadcast id, then the layout.
 */
#include "zgamenet/zgame/executor/io/rpc/RPC.h"

// How calls are written and read. What they do stands in RPCHandle.cpp.
namespace qm {

/// Writes a call's fields, or reads them: one layout for both.
class RPCForm {
public:
    RPCForm(ByteArray& ba, bool reads) : ba(ba), reads(reads) {}

    // Just one signed byte travels: a field outside -128 to 127 doesn't come back as it was.
    void int8(int32_t& field) {
        if (reads) field = ba.readInt8();
        else ba.writeInt8(field);
    }
    void int16(int32_t& field) {
        if (reads) field = ba.readInt16();
        else ba.writeInt16(field);
    }
    void int32(int32_t& field) {
        if (reads) field = ba.readInt32();
        else ba.writeInt32(field);
    }
    // Travels as a 4-byte float, so a double comes back with about seven significant digits.
    void real(double& field) {
        if (reads) field = static_cast<double>(ba.readFloat());
        else ba.writeFloat(field);
    }
    void vectors(std::initializer_list<Vector3*> fields) {
        for (Vector3* field : fields)
            for (double* axis : {&field->x, &field->y, &field->z}) real(*axis);
    }

private:
    ByteArray& ba;
    const bool reads;
};

// Not const, because the layout takes the fields by writable reference to serve `decode` as well.
void RPC::encode(ByteArray& ba) {
    ba.writeInt8(TYPE_RPC);
    ba.writeInt8(type);
    RPCForm form(ba, false);
    form.int32(bid);
    layout(form);
}

void RPC::decode(ByteArray& ba) {
    RPCForm form(ba, true);
    form.int32(bid);
    layout(form);
}

void BulletSyncRPC::layout(RPCForm& form) {
    form.int16(cb);
    form.int16(rb);
}
void ChangeTypeRPC::layout(RPCForm& form) {
    form.int8(characterType);
    form.real(moveSpeed);
}
void SpeedUpRPC::layout(RPCForm& form) {
    form.int8(status);
    form.real(rate);
}
void AbilityRPC::layout(RPCForm& form) {
    form.int8(id);
    form.int8(functionID);
}
void WeaponAbilityRPC::layout(RPCForm& form) {
    AbilityRPC::layout(form);
    form.int16(weapon);
}
void WeaponDamageEffectRPC::layout(RPCForm& form) {
    // The base's fields come first, in both directions. Here that makes 1 + 1 + 2 bytes, then nine
    // floats: 40 bytes behind the broadcast id.
    WeaponAbilityRPC::layout(form);
    form.vectors({&startPos, &endPos, &plane});
}
void CharacterDamageEffectRPC::layout(RPCForm& form) {
    CharacterAbilityRPC::layout(form);
    form.vectors({&startPos, &endPos, &plane});
}

namespace {

Ref<RPC> ofType(int32_t type) {
    switch (type) {
    case RPC::RPC_BULLET_SYNC: return make<BulletSyncRPC>();
    case RPC::RPC_WEAPON_ABILITY: return make<WeaponAbilityRPC>();
    case RPC::RPC_RELOAD_ABILITY: return make<ReloadRPC>();
    case RPC::RPC_CHARACTER_ABILITY: return make<CharacterAbilityRPC>();
    case RPC::RPC_MOVE_ABILITY: return make<MoveAbilityRPC>();
    case RPC::RPC_CHANGE_TYPE: return make<ChangeTypeRPC>();
    case RPC::RPC_SPEED_UP: return make<SpeedUpRPC>();
    case RPC::RPC_WEAPON_DAMAGE_EFFECT: return make<WeaponDamageEffectRPC>();
    case RPC::RPC_CHARACTER_DAMAGE_EFFECT: return make<CharacterDamageEffectRPC>();
    // Has an empty layout, so just the broadcast id is read and any further fields stay unread in
    // `ba`.
    default: return make<RPC>();
    }
}

} // namespace

Ref<RPC> RPC::createRPC(ByteArray& ba) {
    Ref<RPC> rpc = ofType(ba.readInt8());
    rpc->decode(ba);
    return rpc;
}

} // namespace qm
