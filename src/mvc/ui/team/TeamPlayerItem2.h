#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class FriendTipView;
class PicContainer;
class ScaleBar;
class TextButton;
struct MIf;

/// A member of the clan; a click on his name opens his menu. Its user data is an `MIf`.
class TeamPlayerItem2 : public BaseObject {
public:
    static constexpr uint32_t ON_LINE_COLOR = 0xFFFFFF, OFF_LINE_COLOR = 0x666666, OWN_COLOR = 0xFFFF00;

    explicit TeamPlayerItem2(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& member) override;
    const Ref<MIf>& memberData() const { return _member; }
    void setHasMemberRight(bool on); // the player may manage this one
    bool hasMemberRight() const;
    void destroy() override;

    Ref<PicContainer> iconLevel;
    Ref<TextField> txtLevel, txtName, txtPost, txtOnline, txtActiveLevel;
    Ref<ScaleBar> barActive;
    Ref<TextButton> btnOperation;
    RECORD(TeamPlayerItem2, (BaseObject),
           (iconLevel, txtLevel, txtName, txtPost, txtOnline, txtActiveLevel, barActive, btnOperation))

protected:
    void built() override;

private:
    void onName();
    void closeMenu();

    Ref<MIf> _member;
    Ref<FriendTipView> _menu;
};

} // namespace qm
