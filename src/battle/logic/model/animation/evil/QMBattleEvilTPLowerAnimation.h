/*
 * Combines the clip names of an infected lower body with the pelvis bone, whose extra rotation the
 * base class applies in each update.
 */
#pragma once
#include "battle/logic/model/animation/QMBattleBodyAnimation.h"

namespace qm {

/// Animates the lower half of an infected character's body.
class QMBattleEvilTPLowerAnimation : public QMBattleBodyAnimation {
public:
    // The same bone name as for the lower half of an uninfected character.
    QMBattleEvilTPLowerAnimation() : QMBattleBodyAnimation("Bip001 Pelvis") {}

    // The string is what gets looked up, not the constant's name. The value of
    // `ZHANLIDAOXIADUNGUODU` has "dungg" where the class for uninfected characters has "dung", so
    // the two can't be exchanged. `SIWANG` differs between these classes as well.
    static constexpr const char *ZHANLIDAIJI = "zhanlidaiji", *ZHANLIQIANZOU = "zhanliqianzou",
                                *ZHANLIHOUZOU = "zhanlihouzou", *ZHANLIQIANPAO = "zhanliqianpao",
                                *ZHANLIHOUPAO = "zhanlihoupao", *ZHANLIHENGPAO = "zhanlihengpao",
                                *ZHANLIDAOXIADUNGUODU = "zhanlidaoxiadungguodu",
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
