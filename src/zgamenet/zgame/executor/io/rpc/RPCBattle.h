#pragma once
#include "platform/core/Function.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/Vector3.h"

#include <string>
#include <vector>

// The battle, as far as received calls reach into it.
namespace qm {

class IRPCAbility {
public:
    virtual ~IRPCAbility() = default;
    virtual void start() = 0;
    virtual void stop() = 0;
};

class IRPCReloadAbility {
public:
    virtual ~IRPCReloadAbility() = default;
    virtual void postReload() = 0;
};

class IRPCDamageAbility {
public:
    virtual ~IRPCDamageAbility() = default;
    virtual void addEffect(const Vector3& startPos, const Vector3& endPos, const Vector3& plane) = 0;
};

class IRPCMoveAbility {
public:
    virtual ~IRPCMoveAbility() = default;
    virtual void startRun() = 0;
    virtual void startLowerRun() = 0;
    virtual void startIdle() = 0;
    virtual void startLowerIdle() = 0;
    virtual void startJump() = 0;
    virtual void startSquatDown() = 0;
    virtual void stopSquatDown() = 0;
};

class IRPCWeapon {
public:
    virtual ~IRPCWeapon() = default;
    virtual int32_t rpcID() const = 0;
    virtual Ref<IRPCAbility> rpcAbility(int32_t id) const = 0; // empty when it has none with this id
    virtual void setBullets(int32_t clip, int32_t remaining) = 0;
    virtual void showBullets(int32_t clip, int32_t remaining) = 0;
};

class IRPCPlayer {
public:
    virtual ~IRPCPlayer() = default;
    virtual std::string rpcBid() const = 0;
    virtual bool hasCharacter() const = 0;
    virtual Ref<IRPCAbility> rpcAbility(int32_t id) const = 0; // of its character
    virtual Ref<IRPCWeapon> rpcWeapon() const = 0;             // the current one, if any
};

/// The logic worker's battle puts itself in here. Without one, calls do nothing.
struct RPCBattle {
    Function<std::vector<Ref<IRPCPlayer>>()> netPlayers;
    Function<Ref<IRPCPlayer>()> firstPersonPlayer; // through whose eyes the camera looks; empty for other cameras

    static RPCBattle& s() { return perWorker<RPCBattle>(); }
};

} // namespace qm
