#pragma once
#include "mvc/ui/team/TeamPlayerListBase.h"

namespace qm {

class TeamPlayerItem2;
struct UserID;

/// The clan's members, sorted by the column whose header was clicked last.
class TeamPlayerPanel : public TeamPlayerListBase {
public:
    explicit TeamPlayerPanel(const Skin& skin = {}) : TeamPlayerListBase(skin) {}
    void setUserData(const Value& detail) override;
    void setTeamPlayer(const Ref<TpIfR>& player) override;
    bool hasMemberRight() const { return _memberRight; }
    void managerMember(const Ref<UserID>& uid, int32_t oper); // `oper`: `MbMg::FIRE`, or the member's new post

    Ref<TextButton> btnLevel, btnName, btnPost, btnActive, btnActiveLevel, btnOnline, btnOper;
    Ref<TextButton> btnShowOffline, btnPostRule, btnActiveRule;
    Ref<BaseObject> rankArrow;
    RECORD(TeamPlayerPanel, (TeamPlayerListBase),
           (btnLevel, btnName, btnPost, btnActive, btnActiveLevel, btnOnline, btnOper, btnShowOffline, btnPostRule,
            btnActiveRule, rankArrow))

protected:
    void built() override;

private:
    Ref<TextButton> header(int column) const;
    void onHeader(int column);
    void onShowOffline();
    void showMembers(bool withOffline);
    void onRow(const Ref<TeamPlayerItem2>& row, int index);
    void sort();

    bool _memberRight = false, _assignRight = false;
    int _column = 0; // index of the column that sorts the list
    double _arrowY = 0;
};

} // namespace qm
