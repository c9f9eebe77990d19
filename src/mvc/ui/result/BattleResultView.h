#pragma once
#include "platform/core/List.h"
#include "uikit/display/base/BaseSprite.h"

class Timer;

namespace qm {

class BattleResultVo;
class LevelUpView;
class SecondaryPanel;

/// The result of a room's or clan's battle: who won, both sides' lists, and what the player gained.
class BattleResultView : public BaseSprite {
public:
    static constexpr const char* CLOSE_VIEW = "CLOSE_VIEW";
    using Rows = List<Ref<BattleResultVo>>;

    /// Fills the view with the player's own row and both sides' rows and scores. To be called only once.
    void init(const Ref<BattleResultVo>& battleVo, const Rows& leftArr, const Rows& rightArr, int32_t topKillCount,
              int32_t bottomKillCount);
    void onTimer(const Event* event); // sends `CLOSE_VIEW`, unless `event` is null: the view closes already
    void dispose() override;

private:
    void rankAll();
    void showHead(int32_t topKillCount, int32_t bottomKillCount);
    void showLists();
    void showHonours();
    void showLevelUp();
    void put(const Ref<DisplayObject>& part, double x, double y);
    void centre(const Ref<DisplayObject>& part, double y);
    bool isPersonal() const, isInfection() const;

    Ref<BattleResultVo> battleVo_;
    Rows leftArr_, rightArr_;
    Ref<SecondaryPanel> panel_;
    Ref<LevelUpView> levelUp_;
    Ref<Timer> levelUpTimer_, closeTimer_;
};

} // namespace qm
