#pragma once
#include "zgamenet/zgame/executor/io/rpc/RPCBattle.h"

namespace qm {

class AbilityVO;

/// Something that a character or a weapon can do. Input actions switch it on and off, and its owner updates it.
class QMBattleAbility : public Object, public IRPCAbility {
public:
    QMBattleAbility();
    ~QMBattleAbility() override;

    virtual void init(); // called once `vo` is set
    virtual void active() {}
    virtual void deactive() {}
    virtual void reset() {}
    virtual void dispose() {}

    bool isMainAction(const std::string& action) const { return action.empty() || action == mainAction; }
    /// Switches the ability on or off if `action` is its own input action, or empty.
    virtual void turn(bool on, const std::string& action = {});
    void start() override { isTurnOn = true; }
    void stop() override { isTurnOn = false; }
    virtual void update(double /*deltaTime*/) {}

    int32_t id = 0;
    std::string name;
    std::string mainAction;
    Ref<AbilityVO> vo;
    bool isTurnOn = false;
    bool isRunning = false;

protected:
    /// The ability's row of the configuration table, cast to the row type of this kind of ability.
    template <class Row>
    const Row& row() const {
        return static_cast<const Row&>(*vo);
    }

    std::string _action; // the last input action, even if it belongs to another ability
    double _timer = 0;
};

} // namespace qm
