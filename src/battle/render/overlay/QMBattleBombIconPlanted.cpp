#include "battle/render/overlay/QMBattleBombIconPlanted.h"

namespace qm {

Ref<QMBattleBombIconPlanted> QMBattleBombIconPlanted::getInstance() {
    return Ref(&perWorker<QMBattleBombIconPlanted>());
}

} // namespace qm
