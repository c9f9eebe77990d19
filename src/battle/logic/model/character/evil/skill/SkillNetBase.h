#pragma once
#include "platform/core/Ref.h"

namespace qm {

class EvilVO;
class QMBattleNetEvilCharacter;

/// A skill of a `QMBattleNetEvilCharacter`. Battles don't use this class: a remote player's skill is shown when that
/// player's client sends a call.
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
