#pragma once
#include "zgamenet/zgame/executor/io/rpc/RPCBattle.h"

namespace qm {

/// An ability that can hurt targets. Gives the numbers for computing damage, and shows hits on walls and ground.
class IDamageAbility : public IRPCDamageAbility {
public:
    virtual double damage() const = 0;
    virtual double attenuation() const = 0;     // damage lost per unit of distance
    virtual double attackingDomain() const = 0; // random variation of the damage, as a share
    virtual double lossRate() const = 0;        // share of the damage lost in each object that a shot goes through
    virtual double headShotBonus() const = 0, upBodyShotBonus() const = 0, lowBodyShotBonus() const = 0;
};

} // namespace qm
