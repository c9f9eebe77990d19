#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class ActivityDetailView2;
class Button;
class CDKeyView2;
class ComplexTab;
class Slice;
struct Atn;
struct PPy;

/// The activity centre: the activities, and where gift codes are entered, if the edition has any.
class ActivityView2 : public BaseObject {
public:
    ActivityView2() : BaseObject("ui.ActivityView", true, true) {}

    Ref<ComplexTab> tab;
    Ref<Button> btnClose;
    Ref<ActivityDetailView2> activity;
    Ref<CDKeyView2> cdKey;

    // Show answers of the server, if the activities' tab is open.
    void showChargeRank(const List<Ref<PPy>>& list);
    void showDailyData(const Ref<Atn>& record);

    RECORD(ActivityView2, (BaseObject), (tab, btnClose, activity, cdKey))

protected:
    void built() override;

private:
    void onTab(int page);
    Ref<Slice> pages_;
};

} // namespace qm
