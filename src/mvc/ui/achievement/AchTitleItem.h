#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class AchiTypeVO;
class Progress;
struct AchiTypeNum;

/// A category, and how much of it the player has.
class AchTitleItem : public BaseObject {
public:
    AchTitleItem() : BaseObject("ui.AchTitleItem", true, true) {}
    static Value entry(const Ref<AchiTypeVO>& type, const AchiTypeNum& count); // data for `setUserData`

    Ref<TextField> txtName, txtProgress;
    Ref<Progress> bar;
    Ref<Clip> bg1, bg2;

    void setUserData(const Value& entry) override;
    bool selected() const override { return selected_; }
    void setSelected(bool on) override;

    RECORD(AchTitleItem, (BaseObject), (txtName, txtProgress, bar, bg1, bg2))

protected:
    void built() override;

private:
    void light(bool on);
    bool selected_ = false;
};

} // namespace qm
