#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;

/// What founding a clan takes, for players without one.
class TeamCreateView : public BaseObject {
public:
    explicit TeamCreateView(const Skin& skin = {}) : BaseObject(skin, true, true) {}

    Ref<TextField> txtTip, txtTip1;
    Ref<TextButton> btnCreate;
    RECORD(TeamCreateView, (BaseObject), (txtTip, txtTip1, btnCreate))

protected:
    void built() override;

private:
    void onCreate();
};

} // namespace qm
