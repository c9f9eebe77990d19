#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;

/// Shows players without a clan what it takes to found one.
class TeamCreateView : public BaseObject {
public:
    explicit TeamCreateView(const Skin& skin = {}) : BaseObject(skin, true, true) {}

    Ref<TextField> txtTitle, txtTip, txtTip1; // `txtTitle` stays empty
    Ref<TextButton> btnCreate;
    RECORD(TeamCreateView, (BaseObject), (txtTitle, txtTip, txtTip1, btnCreate))

protected:
    void built() override;

private:
    void onCreate();
};

} // namespace qm
