#pragma once
#include "platform/core/Ref.h"

namespace qm {

class QMBattleCharacter;

/// A temporary change to a character, such as a higher speed. Its creator keeps it and passes it to the character
/// (`addBuff`), which updates it.
class QMBattleBuff : public Object {
public:
    explicit QMBattleBuff(const Ref<QMBattleCharacter>& character);
    ~QMBattleBuff() override;

    virtual void init() {}
    virtual void active();
    void refresh() { _timer = 0; }
    virtual void deactive();
    void update(double deltaTime);
    virtual void dispose() {}

    double duration = -1; // milliseconds; below 0: until it is removed
    bool isActive() const { return _isActive; }

protected:
    const WeakRef<QMBattleCharacter> _character;

private:
    double _timer = 0;
    bool _isActive = false;
};

} // namespace qm
