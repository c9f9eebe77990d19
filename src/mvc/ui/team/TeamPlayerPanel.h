#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class SliderV;
class TeamPlayerItem2;
class TextButton;
struct MIf;
struct PIf;
struct TIfR;
struct TpIfR;
struct UserID;

/// The clan's members, sorted by the column whose header was clicked last. Its user data is a `TIfR`.
class TeamPlayerPanel : public BaseObject {
public:
    explicit TeamPlayerPanel(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setUserData(const Value& detail) override;
    const Ref<TIfR>& teamInfo() const { return _detail; }
    void setTeamPlayer(const Ref<TpIfR>& player); // whose rights count; the clan screen's own record
    bool hasMemberRight() const { return _memberRight; }
    void managerMember(const Ref<UserID>& uid, int32_t oper); // `MbMg::FIRE`, or a post
    void addMember(const Ref<PIf>& player);

    Ref<TextButton> btnLevel, btnName, btnPost, btnActive, btnActiveLevel, btnOnline, btnOper;
    Ref<TextButton> btnShowOffline, btnPostRule, btnActiveRule, btnQuit, btnDismiss;
    Ref<BaseList> list;
    Ref<SliderV> slider;
    Ref<BaseObject> rankArrow;
    RECORD(TeamPlayerPanel, (BaseObject),
           (btnLevel, btnName, btnPost, btnActive, btnActiveLevel, btnOnline, btnOper, btnShowOffline, btnPostRule,
            btnActiveRule, btnQuit, btnDismiss, list, slider, rankArrow))

protected:
    void built() override;

private:
    Ref<TextButton> header(int column) const;
    void onHeader(int column);
    void onShowOffline();
    void onRow(const Ref<TeamPlayerItem2>& row, int index);
    void show(const List<Ref<MIf>>& members);
    void sort();
    void send(const char* event);

    Ref<TIfR> _detail;
    Ref<TpIfR> _player;
    List<Ref<MIf>> _shown; // the clan's own list, or another one of those who are online
    bool _memberRight = false, _assignRight = false;
    int _column = 0; // that sorts
    double _arrowY = 0;
};

} // namespace qm
