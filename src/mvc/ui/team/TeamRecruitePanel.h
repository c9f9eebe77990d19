#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class Button;
class TeamRecruiteItem;
class TextButton;
struct RcutIf;
struct TpIfR;

/// Clans that look for members: players without a clan apply here, the others publish their own clan's notice. Its user
/// data is a list of `RcutIf`.
class TeamRecruitePanel : public BaseObject {
public:
    explicit TeamRecruitePanel(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setUserData(const Value& notices) override;
    void setTeamPlayer(const Ref<TpIfR>& player); // his rights decide what buttons there are
    bool hasTeam() const { return _hasTeam; }
    void setHasTeam(bool has);
    void applyFull(bool full = true); // whether the player can't apply any more
    void applySuccess(int32_t teamId) { markApplied(teamId, true); }
    void cancelSuccess(int32_t teamId) { markApplied(teamId, false); }

    Ref<TextButton> btnName, btnCondition, btnSlogan, btnMember, btnOper, btnMyApply, btnEligible, btnApplyManage,
        btnRecruit, btnAuction;
    Ref<BaseList> list;
    Ref<Button> btnPrevPage, btnNextPage, btnSearch;
    Ref<TextField> txtPage, txtSearch, txtEmpty;
    RECORD(TeamRecruitePanel, (BaseObject),
           (btnName, btnCondition, btnSlogan, btnMember, btnOper, btnMyApply, btnEligible, btnApplyManage, btnRecruit,
            btnAuction, list, btnPrevPage, btnNextPage, btnSearch, txtPage, txtSearch, txtEmpty))

protected:
    void built() override;

private:
    using Notices = std::vector<Ref<RcutIf>>;
    void onRow(const Ref<TeamRecruiteItem>& row, int index);
    void show(Notices notices);
    void showPage();
    void turn(int32_t pages);
    void onSearch();
    void onEligible();
    void markApplied(int32_t teamId, bool applied);
    int32_t rows() const; // number of rows on a page

    Notices _all, _shown;
    Ref<TpIfR> _player;
    int32_t _first = 0; // index of the first notice on the page
    bool _hasTeam = false, _applyFull = false;
};

} // namespace qm
