/*
 * Combines clip names for the upper body with the spine bone that the base class turns further.
 */
#pragma once
#include "battle/logic/model/animation/QMBattleBodyAnimation.h"

namespace qm {

/// Animates the upper half of a character's body.
class QMBattleChaTPUpperBodyAnimation : public QMBattleBodyAnimation {
public:
    // This must be the bone's name in the skeleton, including the space.
    QMBattleChaTPUpperBodyAnimation() : QMBattleBodyAnimation("Bip001 Spine1") {}

    static constexpr const char *DAIJI = "daiji", *PAO = "pao", *KAIQIANG = "kaiqiang", *BEIJIZHONG = "beijizhong",
                                *HUANZIDAN = "huanzidan", *TESHUKAIQIANG = "teshukaiqiang",
                                *XIADUNDAIJI = "xiadundaiji", *XIADUNKAIQIANG = "xiadunkaiqiang";
};

} // namespace qm
