#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// Edits the clan's announcement.
class TeamEditAnnouncePopup : public BaseObject {
public:
    explicit TeamEditAnnouncePopup(const std::string& /*text*/) : BaseObject("ui.TeamAnnounceView", true, true) {}
};

} // namespace qm
