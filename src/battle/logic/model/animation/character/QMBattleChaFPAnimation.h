/*
 * Supplies clip names for the inherited playback, which looks them up within the attached set.
 */
#pragma once
#include "battle/logic/model/animation/QMBattleAnimation.h"

namespace qm {

/// Animates one part (skin) of a character's first-person arms.
class QMBattleChaFPAnimation : public QMBattleAnimation {
public:
    // The strings are lookup keys and must match the loaded records exactly; a key without a
    // record leaves the current clip running.
    static constexpr const char *DAIJI = "daiji", *PAODONG = "paodong", *KAIQIANG = "kaiqiang",
                                *HUANZIDAN = "huanzidan", *NAQIANG = "naqiang", *TESHUKAIQIANG = "teshukaiqiang",
                                *ZHUNBEIRENGLEI = "zhunbeirenglei", *RENGLEI = "renglei", *YURE = "yure",
                                *ZHUAN = "zhuan", *HUIFU = "huifu", *KAISHIHUANZIDAN = "kaishihuanzidan",
                                *XUNHUANHUANZIDAN = "xunhuanhuanzidan", *JIESHUHUANZIDAN = "jieshuhuanzidan";
};

} // namespace qm
