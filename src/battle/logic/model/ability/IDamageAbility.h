#pragma once
#include "zgamenet/zgame/executor/io/rpc/RPCBattle.h"

namespace qm {

/// An ability that hits things: the figures from which damage is computed, and the look of hits on the world.
class IDamageAbility : public IRPCDamageAbility {
public:
    virtual double damage() const = 0;
    virtual double attenuation() const = 0;     // damage lost per unit of distance
    virtual double attackingDomain() const = 0; // random variation of the damage, as a share
    virtual double lossRate() const = 0;        // share of the damage lost in each object that a shot goes through
    virtual double headShotBonus() const = 0, upBodyShotBonus() const = 0, lowBodyShotBonus() const = 0;
};

} // namespace qm
