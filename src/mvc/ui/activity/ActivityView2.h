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

/// The activity centre: a page with the activities and, if this edition of the game has gift codes, a page to enter
/// them.
class ActivityView2 : public BaseObject {
public:
    ActivityView2() : BaseObject("ui.ActivityView", true, true) {}

    Ref<ComplexTab> tab;
    Ref<Button> btnClose;
    Ref<ActivityDetailView2> activity;
    Ref<CDKeyView2> cdKey;

    // Pass the server's answers on to the page of activities, if that page is open.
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
