/*
 * Combines clip names for the lower body with the bone that the base class turns after posing.
 */
#pragma once
#include "battle/logic/model/animation/QMBattleBodyAnimation.h"

namespace qm {

/// Animates the lower half of a character's body.
class QMBattleChaTPLowerBodyAnimation : public QMBattleBodyAnimation {
public:
    // The bone is found by this name, so it must match the skeleton's node.
    QMBattleChaTPLowerBodyAnimation() : QMBattleBodyAnimation("Bip001 Pelvis") {}

    // `SIWANG` and `QIANSI` hold the same string and so select the same clip. A change to one of
    // them doesn't carry over to the other.
    static constexpr const char *ZHANLIDAIJI = "zhanlidaiji", *ZHANLIQIANZOU = "zhanliqianzou",
                                *ZHANLIHOUZOU = "zhanlihouzou", *ZHANLIQIANPAO = "zhanliqianpao",
                                *ZHANLIHOUPAO = "zhanlihoupao", *ZHANLIYOUPAO = "zhanliyoupao",
                                *ZHANLIZUOPAO = "zhanlizuopao", *ZHANLIDAOXIADUNGUODU = "zhanlidaoxiadunguodu",
                                *XIADUNDAOZHANLIGUODU = "xiadundaozhanliguodu", *XIADUNDAIJI = "xiadundaiji",
                                *XIADUNQIANZOU = "xiadunqianzou", *XIADUNHOUZOU = "xiadunhouzou",
                                *XIADUNZUOZOU = "xiadunzuozou", *XIADUNYOUZOU = "xiadunyouzou",
                                *XIADUNHENGZOU = "xiadunhengzou", *TIAO = "tiao", *SIWANG = "qiansi",
                                *BAOTOUSI = "baotousi", *QIANSI = "qiansi", *HOUSI = "housi", *ZUOSI = "zuosi",
                                *YOUSI = "yousi";
};

} // namespace qm
