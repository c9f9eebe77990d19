#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class FriendTipView;
class PicContainer;
class TextButton;
struct MIf;

/// A member of the clan; a click on his name opens his menu. Its user data is an `MIf`.
class TeamPlayerItemBase : public BaseObject {
public:
    static constexpr uint32_t ON_LINE_COLOR = 0xFFFFFF, OFF_LINE_COLOR = 0x666666, OWN_COLOR = 0xFFFF00;

    /// `manages`: name of the notification that a click on the member's button sends; its body is the member.
    TeamPlayerItemBase(const Skin& skin, const char* manages) : BaseObject(skin, true, true), _manages(manages) {}
    void setUserData(const Value& member) override;
    const Ref<MIf>& memberData() const { return _member; }
    void setHasMemberRight(bool on); // true: the player may manage this member
    bool hasMemberRight() const;
    void destroy() override;

    Ref<PicContainer> iconLevel;
    Ref<TextField> txtLevel, txtName, txtPost, txtOnline;
    Ref<TextButton> btnOperation;
    RECORD(TeamPlayerItemBase, (BaseObject), (iconLevel, txtLevel, txtName, txtPost, txtOnline, btnOperation))

protected:
    void built() override;
    virtual std::string postName(int32_t post) const = 0;
    uint32_t colour() const; // of the row's texts

private:
    void onName();
    void closeMenu();

    const char* _manages;
    Ref<MIf> _member;
    Ref<FriendTipView> _menu;
};

} // namespace qm
