/*
 * Combines the clip names of an infected upper body with the spine bone, whose extra rotation the
 * base class applies in each update.
 */
#pragma once
#include "battle/logic/model/animation/QMBattleBodyAnimation.h"

namespace qm {

/// Animates the upper half of an infected character's body.
class QMBattleEvilTPUpperAnimation : public QMBattleBodyAnimation {
public:
    // The spine is turned here, while the lower half turns the pelvis, so each half can be rotated
    // separately.
    QMBattleEvilTPUpperAnimation() : QMBattleBodyAnimation("Bip001 Spine1") {}

    // Apart from `ZHANLIDAIJI`, all names of the lower half occur here with equal values, so one
    // name can start both halves. `PINGSHI`, `YANGSHI` and `FUSHI` exist only for the upper half.
    static constexpr const char *PINGSHI = "pingshi", *YANGSHI = "yangshi", *FUSHI = "fushi",
                                *ZHANLIQIANZOU = "zhanliqianzou", *ZHANLIHOUZOU = "zhanlihouzou",
                                *ZHANLIQIANPAO = "zhanliqianpao", *ZHANLIHOUPAO = "zhanlihoupao",
                                *ZHANLIHENGPAO = "zhanlihengpao", *ZHANLIDAOXIADUNGUODU = "zhanlidaoxiadungguodu",
                                *XIADUNDAOZHANLIGUODU = "xiadundaozhanliguodu", *XIADUNDAIJI = "xiadundaiji",
                                *XIADUNQIANZOU = "xiadunqianzou", *XIADUNHOUZOU = "xiadunhouzou",
                                *XIADUNZUOZOU = "xiadunzuozou", *XIADUNYOUZOU = "xiadunyouzou", *TIAO = "tiao",
                                *PAQIANG = "paqiang", *PAQIANGDAIJI = "paqiangdaiji", *PINGSHIQINGJI = "pingshiqingji",
                                *FUSHIQINGJI = "fushiqingji", *YANGSHIQINGJI = "yangshiqingji",
                                *PINGSHIZHONGJI = "pingshizhongji", *FUSHIZHONGJI = "fushizhongji",
                                *YANGSHIZHONGJI = "yangshizhongji", *BEIJIZHONG = "beijizhong", *SIWANG = "siwang",
                                *JINENG = "jineng";
};

} // namespace qm
