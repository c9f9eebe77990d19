#pragma once
#include "platform/core/Ref.h"

#include <cstdint>

class Node3D;

namespace qm {

class AdornmentVO;
class QMBattleCharacter;

/// An adornment worn by a character, attached to a joint of the third-person body. Visible only while the wearer is on
/// the team for which it was chosen. An empty placeholder until its model is loaded.
class QMBattleAdornment : public Object {
public:
    explicit QMBattleAdornment(const Ref<QMBattleCharacter>& holdBy);
    ~QMBattleAdornment() override;
    void init(const Ref<AdornmentVO>& row) { initModel(row); }
    void dispose() {} // nothing to do: the wearer has already hidden the model

    void update(double deltaTime);
    void resetAttachPoint(); // attaches it to the wearer's current body

    WeakRef<QMBattleCharacter> holdBy;
    Ref<AdornmentVO> vo;
    int32_t team = 0;
    Ref<Node3D> model;

private:
    void initModel(const Ref<AdornmentVO>& row);
    void tryRealModel();
    bool buildRealModel();

    bool _fakeModel = false;
};

} // namespace qm
