#pragma once
#include "battle/logic/QMBattle.h"

namespace qm {

/// The training course, played alone.
class QMTrain : public QMBattle {
public:
    static Ref<QMTrain> getInstance() { return instanceOf<QMTrain>(); }
    static Ref<QMTrain> creatNewInstance() { return newInstance<QMTrain>(); }

    QMTrain() { setBattleType(BATTLE_TRAIN); }
};

} // namespace qm
