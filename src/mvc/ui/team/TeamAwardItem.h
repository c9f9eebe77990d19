#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class TextButton;

/// A gift that waits for the player. Its user data is an `MGfIf`.
class TeamAwardItem : public BaseObject {
public:
    TeamAwardItem() : BaseObject("ui.TeamAwardItem", true, true) {}
    void setUserData(const Value& gift) override;

    Ref<TextButton> btnLock, btnGet; // every gift can be taken: the lock stays hidden
    Ref<TextField> txtOwner, txtCost, txtName;
    Ref<PicContainer> img, imgBg;
    RECORD(TeamAwardItem, (BaseObject), (btnLock, btnGet, txtOwner, txtCost, txtName, img, imgBg))

protected:
    void built() override;
    /// Shows name and picture of anything that can be won, and nothing for an unknown id.
    void showGoods(int32_t id);

private:
    void onGet();
};

/// A gift of the clan: who got it, or until when it can be given. Its user data is a `TGfIf`.
class TeamSpecialAwardItem : public TeamAwardItem {
public:
    void setUserData(const Value& gift) override;

protected:
    void built() override;
};

} // namespace qm
