#pragma once
#include "battle/logic/model/animation/QMBattleAnimation.h"

namespace qm {

/// Animates one part (skin) of an infected character's first-person arms.
class QMBattleEvilFPAnimation : public QMBattleAnimation {
public:
    static constexpr const char *DAIJI = "daiji", *PAODONG = "paodong", *QINGJI = "qingji", *ZHONGJI = "zhongji",
                                *PAQIANG = "paqiang", *PAQIANGDAIJI = "paqiangdaiji", *JINENG = "jineng";
};

} // namespace qm
