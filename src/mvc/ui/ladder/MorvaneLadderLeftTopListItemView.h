#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class AmberCrestVO;

/// A place of the ladder's ranking: the first three wear a crown, the player's own one stands out.
class MorvaneLadderLeftTopListItemView : public BaseObject {
public:
    explicit MorvaneLadderLeftTopListItemView(const Skin& skin = "ui.morvane.RankLeftPanelListItem",
                                              bool interactive = false)
        : BaseObject(skin, interactive, true) {}

    void setUserData(const Value& place) override; // a `GldTInf`
    void setField(int32_t rn, const std::string& pn, int32_t pt);
    /// Sets the badge that marks a member of the messaging platform, beside his name; null: none.
    void setAmber(const Ref<AmberCrestVO>& y);

    Ref<Clip> icon_crown;
    Ref<TextField> rankNumber, playerName, point;
    RECORD(MorvaneLadderLeftTopListItemView, (BaseObject), (icon_crown, rankNumber, playerName, point))

protected:
    void built() override;

private:
    Ref<Clip> crest_;
};

/// A place in the full ranking, a list that the mouse wheel scrolls.
class LadderTopItem2 : public MorvaneLadderLeftTopListItemView {
public:
    explicit LadderTopItem2(const Skin& skin) : MorvaneLadderLeftTopListItemView(skin, true) {}
};

} // namespace qm
