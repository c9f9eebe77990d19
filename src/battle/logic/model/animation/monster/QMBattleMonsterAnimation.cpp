/*
 * Turns requests for monster actions into clips from a table for each kind of monster. A request
 * is only stored at first; each update tries to start it, poses the skin and then reports the end
 * of the clip. A request made before the clips are loaded therefore waits and isn't lost.
 */
#include "battle/logic/model/animation/monster/QMBattleMonsterAnimation.h"

#include "battle/logic/model/animation/monster/QMBattleBeetleAnimation.h"
#include "battle/logic/model/animation/monster/QMBattleMummyAnimation.h"
#include "battle/logic/model/animation/monster/QMBattleSkeletonAnimation.h"

namespace qm {

void QMBattleMonsterAnimation::playMonsterAnimation(uint32_t index, bool repeatedly,
                                                    Function<void()> playCompleteHandler) {
    // A new request replaces one that is still waiting, and the earlier handler is dropped without
    // being called.
    waiting_ = index;
    repeatedly_ = repeatedly;
    playCompleteHandler_ = std::move(playCompleteHandler);
}

/// Starts the requested clip once the monster's clips are loaded.
void QMBattleMonsterAnimation::startWaiting() {
    if (!waiting_ || !Attach(animationConfig)) return;
    // `at` throws for an index above 9.
    const Clip& clip = clips_.at(*waiting_);
    waiting_.reset();
    // A repeated clip that is already playing goes on, whereas a clip played once starts again
    // from its beginning.
    playAnimation(animationConfig, clip.name, clip.playTime, !repeatedly_, repeatedly_);
}

void QMBattleMonsterAnimation::update() {
    startWaiting();
    QMBattleAnimation::update();
    // While a request waits, the end of the previous clip must not count as its end. The handler
    // is taken out before the call, so it can request another clip with a new handler without
    // losing that one.
    if (playCompleteHandler_ && !waiting_ && ended()) std::exchange(playCompleteHandler_, {})();
}

// The order must follow the action constants: entry 2 is `MOVE` and lasts 0.2 seconds. A time of 0
// keeps the clip's own speed.
QMBattleBeetleAnimation::QMBattleBeetleAnimation()
    : QMBattleMonsterAnimation({{{"daiji", 0},
                                 {"", 0},
                                 {"qianzou", 0.2},
                                 {"gongji1_zhunbei", 0},
                                 {"gongji1_gongji", 0.4},
                                 {"", 0},
                                 {"", 0},
                                 {"", 0},
                                 {"beijizhong", 0},
                                 {"siwang", 0.5}}}) {}

// All ten actions have a clip here; `DIE`, the last, takes 1.5 seconds.
QMBattleMummyAnimation::QMBattleMummyAnimation()
    : QMBattleMonsterAnimation({{{"daiji", 0},
                                 {"zhunbeiqianzou", 0.5},
                                 {"qianzou", 0.5},
                                 {"gongji1_zhunbei", 0.4},
                                 {"gongji1_gongji", 0},
                                 {"gongji2_zhunbei", 1},
                                 {"gongji2_chongci", 0.3},
                                 {"gongji2_gongji", 0},
                                 {"beijizhong", 0},
                                 {"siwang", 1.5}}}) {}

// The empty names keep the later actions at their indexes.
QMBattleSkeletonAnimation::QMBattleSkeletonAnimation()
    : QMBattleMonsterAnimation({{{"daiji", 0},
                                 {"", 0},
                                 {"qianzou", 0.6},
                                 {"gongji1_zhunbei", 0.4},
                                 {"gongji1_gongji", 0},
                                 {"", 0},
                                 {"", 0},
                                 {"", 0},
                                 {"beijizhong", 0},
                                 {"siwang", 1}}}) {}

} // namespace qm
