#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class LadderCurveView;
class LadderStatisticsView;
class Slice;
class TextTab;
struct GlInfRe;

/// The player's own ladder record on two pages. Choosing a page sends "Select", whose listener shows that page.
class LadderRecordView : public BaseObject {
public:
    static constexpr int32_t STATISTICS = 0, CURVE = 1;
    explicit LadderRecordView(const Ref<GlInfRe>& info) : BaseObject("ui.LadderRecordView", true, true), info_(info) {}
    void showContent(int32_t index);
    void showCurve(const List<int32_t>& lss);
    void destroy() override;

    Ref<TextTab> tab;
    Ref<Button> btnClose;
    Ref<LadderStatisticsView> statistics;
    RECORD(LadderRecordView, (BaseObject), (tab, btnClose, statistics))

protected:
    void built() override;

private:
    void onTab(int index);

    Ref<GlInfRe> info_;
    Ref<LadderCurveView> curve_;
    Ref<Slice> pages_;
};

} // namespace qm
