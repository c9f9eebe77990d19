#pragma once
#include "battle/logic/model/animation/QMBattleAnimation.h"
#include "platform/core/Function.h"

#include <array>
#include <optional>

namespace qm {

/// Animates the upper or lower half of a monster in survival battles, with one clip per action.
class QMBattleMonsterAnimation : public QMBattleAnimation {
public:
    static constexpr uint32_t IDLE = 0, PREPARING_MOVE = 1, MOVE = 2, ATTACK1_PREPARE = 3, ATTACK1 = 4,
                              ATTACK2_PREPARE = 5, ATTACK_CRASH = 6, ATTACK2 = 7, HARMED = 8, DIE = 9;
    static constexpr const char* ANIMATION_TYPE = "tpAnim1";

    /// Plays the clip of an action, such as `MOVE`. The handler is called at the end of a clip that isn't repeated.
    void playMonsterAnimation(uint32_t index, bool repeatedly = true, Function<void()> playCompleteHandler = {});
    void addAttachedSkin(const Ref<Skin>& value) { setSkinAttached2(value); }
    void update() override;

protected:
    struct Clip {
        std::string name; // "": this kind of monster has no such clip
        double playTime = 0;
    };
    explicit QMBattleMonsterAnimation(std::array<Clip, 10> clips) : clips_(std::move(clips)) {}

private:
    void startWaiting();

    std::array<Clip, 10> clips_; // indexed by action, from `IDLE` to `DIE`
    std::optional<uint32_t> waiting_;
    bool repeatedly_ = true;
    Function<void()> playCompleteHandler_;
};

} // namespace qm
