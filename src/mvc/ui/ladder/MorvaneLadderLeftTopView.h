#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class MorvaneLadderLeftTopListItemView;
class TextButton;
class TextMask;
struct GldTInf;

/// The ladder's first fifteen players, with buttons for the hall of fame, the rules and the full ranking: these send
/// "FAMOUS_CLICK", "RULE_CLICK" and "TOP_CLICK".
class MorvaneLadderLeftTopView : public BaseObject {
public:
    static constexpr const char* TOP_CLICK = "TOP_CLICK";
    MorvaneLadderLeftTopView() : BaseObject("ui.morvane.RankLeftPanel", true, true) {}
    void setDataProvider(const List<Ref<GldTInf>>& places);

    Ref<TextMask> txtTitle;
    Ref<TextField> txtRankT, txtNameT, txtScoreT, txtEmpty;
    Ref<TextButton> btnFamous, btnRule, btnMore;
    RECORD(MorvaneLadderLeftTopView, (BaseObject),
           (txtTitle, txtRankT, txtNameT, txtScoreT, txtEmpty, btnFamous, btnRule, btnMore))

protected:
    void built() override;

private:
    std::vector<Ref<MorvaneLadderLeftTopListItemView>> rows_;
};

} // namespace qm
