#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// Gifts: those of the clan, or those that wait for the player. Its user data is a list of `TGfIf` or `MGfIf`.
class TeamSpecialAwardPopup : public BaseObject {
public:
    explicit TeamSpecialAwardPopup(bool /*special*/ = true) : BaseObject("ui.TeamSpecialAwardPopup", true, true) {}
    void showNextLevel() {} // one a level
};

} // namespace qm
