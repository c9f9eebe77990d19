#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class TextButton;

/// The first screen after the login: what is new, and the way into a battle.
class MobileHomeView : public BaseObject {
public:
    static constexpr std::string_view viewName = "MobileHomeView";
    MobileHomeView() : BaseObject("ui.mobile.homeView", true, true) {}

    Ref<TextField> announceTitle, announce;
    Ref<PicContainer> activityPageContainer;
    Ref<TextButton> freeModel, ladderModel, range, vip, recharge, hotsale;
    RECORD(MobileHomeView, (BaseObject),
           (announceTitle, announce, activityPageContainer, freeModel, ladderModel, range, vip, recharge, hotsale))

protected:
    void built() override;

private:
    void showActivity();
};

} // namespace qm
