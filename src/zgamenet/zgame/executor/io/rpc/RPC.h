#pragma once
#include "platform/core/ByteArray.h"
#include "platform/scene/Vector3.h"

#include <string>

namespace qm {

class IRPCAbility;
class RPCForm;

/// Tells a battle's other clients what the local player does and its status units don't say. Both workers read and
/// write calls; only the logic worker handles them.
class RPC : public Object {
public:
    static constexpr int32_t TYPE_RPC = 1; // kind of envelope
    enum Type : int32_t {
        RPC_NONE = 0,
        RPC_BULLET_SYNC = 1,
        RPC_WEAPON_ABILITY = 2,
        RPC_RELOAD_ABILITY = 3,
        RPC_CHARACTER_ABILITY = 4,
        RPC_MOVE_ABILITY = 5,
        RPC_CHANGE_TYPE = 6,
        RPC_SPEED_UP = 7,
        RPC_WEAPON_DAMAGE_EFFECT = 8,
        RPC_CHARACTER_DAMAGE_EFFECT = 9
    };

    explicit RPC(int32_t type = RPC_NONE) : type(type) {}

    /// From the type byte on. One of an unknown type is read as a plain call.
    static Ref<RPC> createRPC(ByteArray& ba);
    static bool isKnown(int32_t type) { return type >= RPC_NONE && type <= RPC_CHARACTER_DAMAGE_EFFECT; }

    void encode(ByteArray& ba); // the whole envelope
    void decode(ByteArray& ba); // what follows the type
    virtual void handle() {}    // does to the sender's remote player what the sender did

    int32_t type;
    int32_t bid = 0; // the sender's broadcast id

protected:
    virtual void layout(RPCForm&) {}
};

/// The sender's ammunition.
struct BulletSyncRPC : RPC {
    BulletSyncRPC() : RPC(RPC_BULLET_SYNC) {}
    void handle() override;
    int32_t cb = 0, rb = 0; // in the clip, and beside it

protected:
    void layout(RPCForm& form) override;
};

struct ChangeTypeRPC : RPC {
    ChangeTypeRPC() : RPC(RPC_CHANGE_TYPE) {}
    int32_t characterType = 0;
    double moveSpeed = 0;

protected:
    void layout(RPCForm& form) override;
};

struct SpeedUpRPC : RPC {
    SpeedUpRPC() : RPC(RPC_SPEED_UP) {}
    int32_t status = 0;
    double rate = 0;

protected:
    void layout(RPCForm& form) override;
};

/// Something about an ability.
struct AbilityRPC : RPC {
    enum Function : int32_t {
        FUNCTION_START = 0,
        FUNCTION_STOP = 1,
        FUNCTION_POST_RELOAD = 2,
        FUNCTION_START_RUN = 3,
        FUNCTION_START_LOWER_RUN = 4,
        FUNCTION_START_IDLE = 5,
        FUNCTION_START_LOWER_IDLE = 6,
        FUNCTION_START_JUMP = 7,
        FUNCTION_START_SQUAT_DOWN = 8,
        FUNCTION_STOP_SQUAT_DOWN = 9,
        FUNCTION_ADD_EFFECT = 10
    };

    int32_t id = 0; // the ability's
    int32_t functionID = FUNCTION_START;

protected:
    using RPC::RPC;
    void layout(RPCForm& form) override;
    void startOrStop(const Ref<IRPCAbility>& found); // and remembers it
    Ref<IRPCAbility> ability;                        // the last one found
};

/// One of the weapon that the sender holds.
struct WeaponAbilityRPC : AbilityRPC {
    explicit WeaponAbilityRPC(int32_t type = RPC_WEAPON_ABILITY) : AbilityRPC(type) {}
    void handle() override;
    int32_t weapon = 0; // its id

protected:
    void layout(RPCForm& form) override;
};

struct ReloadRPC : WeaponAbilityRPC {
    ReloadRPC() : WeaponAbilityRPC(RPC_RELOAD_ABILITY) {}
    void handle() override;
};

struct WeaponDamageEffectRPC : WeaponAbilityRPC {
    WeaponDamageEffectRPC() : WeaponAbilityRPC(RPC_WEAPON_DAMAGE_EFFECT) {}
    void handle() override;
    Vector3 startPos, endPos, plane;

protected:
    void layout(RPCForm& form) override;
};

/// One of the sender's character.
struct CharacterAbilityRPC : AbilityRPC {
    explicit CharacterAbilityRPC(int32_t type = RPC_CHARACTER_ABILITY) : AbilityRPC(type) {}
    void handle() override;
};

struct MoveAbilityRPC : CharacterAbilityRPC {
    MoveAbilityRPC() : CharacterAbilityRPC(RPC_MOVE_ABILITY) {}
    void handle() override;
};

struct CharacterDamageEffectRPC : CharacterAbilityRPC {
    CharacterDamageEffectRPC() : CharacterAbilityRPC(RPC_CHARACTER_DAMAGE_EFFECT) {}
    void handle() override;
    Vector3 startPos, endPos, plane;

protected:
    void layout(RPCForm& form) override;
};

} // namespace qm
