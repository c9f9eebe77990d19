#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class PicContainer;
struct GetFriendListInfo;

/// A friend who can be invited, as `GetFriendListInfo`.
class InviteItem2 : public BaseObject {
public:
    explicit InviteItem2(const Skin& skin) : BaseObject(skin, true, true) {}

    void setUserData(const Value& data) override;
    bool selected() const override;
    void setMarked(bool value); // several rows can be marked, so the list's own single selection isn't shown

    Ref<PicContainer> iconLevel;
    Ref<TextField> txtLevel, txtName, txtTeam;
    Ref<Button> bg;
    RECORD(InviteItem2, (BaseObject), (iconLevel, txtLevel, txtName, txtTeam, bg))

protected:
    void built() override;

private:
    void showMembership(const GetFriendListInfo& player);
    Ref<DisplayObject> crest_;
};

} // namespace qm
