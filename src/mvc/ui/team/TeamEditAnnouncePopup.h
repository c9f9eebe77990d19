#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;

/// Edits the clan's announcement.
class TeamEditAnnouncePopup : public BaseObject {
public:
    explicit TeamEditAnnouncePopup(std::string announcement)
        : BaseObject("ui.TeamAnnounceView", true, true), _announcement(std::move(announcement)) {}

    Ref<TextField> txtInfo;
    Ref<TextButton> btnTitle, btnOk, btnCancel;
    RECORD(TeamEditAnnouncePopup, (BaseObject), (txtInfo, btnTitle, btnOk, btnCancel))

protected:
    void built() override;

private:
    void onOk();
    std::string _announcement; // the text before it was edited
};

} // namespace qm
