#pragma once
#include "uikit/component/TextButton.h"

namespace qm {

class BaseList;
class DropListCustom;
class TextMaskButton;
struct TeamDutyVO;

/// A right in the list of rights: lit when the post has it.
class TeamPlayerPostItem : public TextButton {
public:
    explicit TeamPlayerPostItem(const Skin& skin) : TextButton(skin) {}
    void setUserData(const Value& label) override;
};

/// A choice of posts, with the rights of the chosen one.
class TeamPostPanel : public BaseObject {
public:
    Ref<TextField> txtTitle, txtTitle2, txtPostT;
    Ref<DropListCustom> dropPost;
    Ref<BaseList> postList;
    Ref<TextButton> btnFire, btnOk, btnCancel;
    Ref<TextMaskButton> btnTransferLeader;
    RECORD(TeamPostPanel, (BaseObject),
           (txtTitle, txtTitle2, txtPostT, dropPost, postList, btnFire, btnOk, btnCancel, btnTransferLeader))

protected:
    explicit TeamPostPanel(const Skin& skin) : BaseObject(skin, true, true) {}
    void built() override;
    void setPosts(const std::vector<Ref<TeamDutyVO>>& posts);
    int32_t chosen() const; // the chosen post; 0 if there is none to choose

private:
    void showRights();
    void onRight(const Ref<TeamPlayerPostItem>& row, int index);
    std::vector<Ref<TeamDutyVO>> _posts;
};

} // namespace qm
