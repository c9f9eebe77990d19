#pragma once
#include "mvc/ui/ladder/LadderMatchPanel.h"

namespace qm {

class PicContainer;
struct GlMInfRe;

/// The search for a match by a single player, and his progress on the ladder. Sends bubbling `LadderEvent`s.
class MorvaneLadderSingleRightView : public LadderMatchPanel {
public:
    explicit MorvaneLadderSingleRightView(const Skin& skin);

    void initData(const Ref<GlMInfRe>& result);
    void showKingWeaponBuy();

    Ref<TextButton> btnKing;
    Ref<PicContainer> ladderLvIcon;
    Ref<TextField> txtT, txtRecentT, txtRecent, txtScore, txtNextLv, txtTip;
    RECORD(MorvaneLadderSingleRightView, (LadderMatchPanel),
           (btnKing, ladderLvIcon, txtT, txtRecentT, txtRecent, txtScore, txtNextLv, txtTip))

protected:
    void built() override;
    void onCategory() override;
    void showSearch(bool on) override;

private:
    void tellTimes();
    void showStanding();
    void showRecent(const GlMInfRe& result);
    void restoreChoice();
};

} // namespace qm
