#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class PicContainer;
class Progress;
class TextButton;
struct GlCInfRe;
struct LadderRewardVO;

/// The reward that a step of a ladder level unlocks.
class MorvaneLadderAwardItem : public BaseObject {
public:
    explicit MorvaneLadderAwardItem(const Skin& skin) : BaseObject(skin, false, true) {}
    void setData(const LadderRewardVO& r, const std::string& url, const std::string& url_backup);

    Ref<PicContainer> award;
    Ref<Clip> lock;
    Ref<TextField> txtInfo;
    RECORD(MorvaneLadderAwardItem, (BaseObject), (award, lock, txtInfo))

protected:
    void built() override;
};

/// The ladder's page of the channel list: the player's level, his points in it, and the rewards that its steps unlock.
class MorvaneLadderChannelView : public BaseObject {
public:
    explicit MorvaneLadderChannelView(const Skin& skin) : BaseObject(skin, true, true) {}
    void showDynamicInfo(const Ref<GlCInfRe>& info);

    Ref<TextField> txtOnlineNum, txtMinScore, txtMaxScore, txtScore;
    Ref<TextButton> btnSeeAward, btnSingleMatch, btnGroupMatch;
    Ref<PicContainer> ladderLvIcon;
    Ref<Progress> scoreBar;
    Ref<BaseList> lvList;
    RECORD(MorvaneLadderChannelView, (BaseObject),
           (txtOnlineNum, txtMinScore, txtMaxScore, txtScore, btnSeeAward, btnSingleMatch, btnGroupMatch, ladderLvIcon,
            scoreBar, lvList))

protected:
    void built() override;

private:
    void tellTimes();
    void coverRewards();
    void onReward(const Ref<MorvaneLadderAwardItem>& cell, int32_t entry);

    std::vector<Ref<BaseObject>> tips_; // lie over the cells, which get no pointer events themselves
};

} // namespace qm
