#pragma once
#include "uikit/component/BaseObject.h"

#include <map>

namespace qm {

class Button;
class ScrollListV;
class TextButton;
struct MGfIf;

/// Lists all gifts of the clan, or those that wait for the player. The player's gifts are shown one activity level at
/// a time. Its user data is a list of `TGfIf` or `MGfIf`.
class TeamSpecialAwardPopup : public BaseObject {
public:
    explicit TeamSpecialAwardPopup(bool special = true)
        : BaseObject("ui.TeamSpecialAwardPopup", true, true), _special(special) {}
    void setUserData(const Value& gifts) override;
    /// Called after the player has taken a gift, because he may take only one of each level. Closes the popup if the
    /// next level has no gifts.
    void showNextLevel();
    int32_t curLv() const { return _level; }

    Ref<TextButton> btnTitle;
    Ref<Button> btnClose;
    Ref<ScrollListV> list;
    Ref<TextField> txtTip, txtEmpty;
    RECORD(TeamSpecialAwardPopup, (BaseObject), (btnTitle, btnClose, list, txtTip, txtEmpty))

protected:
    void built() override;

private:
    void close();

    bool _special;
    std::map<int32_t, List<Ref<MGfIf>>> _levels;
    int32_t _level = 0;
};

} // namespace qm
