#pragma once
#include "platform/core/Ref.h"

namespace qm {

class EvilVO;
class QMBattleNetEvilCharacter;

/// A `QMBattleNetEvilCharacter`'s skill. Battles don't use it: what others see of skills comes with the calls of their
/// owners' abilities.
class SkillNetBase : public Object {
public:
    explicit SkillNetBase(const Ref<QMBattleNetEvilCharacter>& character) : _character(character) {}

    virtual void init(const Ref<EvilVO>& /*evilVO*/) {}
    virtual void dispose() {}
    virtual void update(double /*deltaTime*/) {}
    bool isRunning() const { return _isRunning; }

protected:
    WeakRef<QMBattleNetEvilCharacter> _character;
    bool _isRunning = false;
};

} // namespace qm
