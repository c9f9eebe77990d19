#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class AchiVO;
class PicContainer;
struct Achi;

/// An achievement, and how far the player is with it.
class AchItem : public BaseObject {
public:
    AchItem() : BaseObject("ui.AchItem", true, true) {}
    static Value entry(const Ref<AchiVO>& achievement, const HashMap<Ref<Achi>>& progress); // data for `setUserData`
    static bool isCompleted(const AchiVO& achievement, const HashMap<Ref<Achi>>& progress);

    Ref<TextField> txtName, txtProgress, txtDesc;
    Ref<Clip> bg2; // background of a completed achievement
    Ref<PicContainer> icon;

    void setUserData(const Value& entry) override;

    RECORD(AchItem, (BaseObject), (txtName, txtProgress, txtDesc, bg2, icon))

protected:
    void built() override;
};

} // namespace qm
