#pragma once
#include "mvc/ui/ladder/ILadderSingleMatchView.h"
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class MorvaneLadderSingleRightView;
class MorvaneLadderTopLeftView;
class MorvanePackageView;
class PackageVO;
struct GlMInfRe;

/// The screen on which a single player searches for a ladder match.
class MorvaneLadderSingleMatchView : public BaseObject, public ILadderSingleMatchView {
public:
    MorvaneLadderSingleMatchView(const Ref<GlMInfRe>& result, const HashMap<Ref<PackageVO>>& pks);
    ~MorvaneLadderSingleMatchView() override;

    void destroy() override;
    void startMatch(int32_t predictTime) override;
    void cancelMatch() override;
    void packageResetEnable(bool) override {} // does nothing: the packages can be clicked during the search, too
    void refreshBuff() override;
    void refreshWeapon(const HashMap<Ref<PackageVO>>& pks);
    void refresh();

    Ref<MorvaneLadderTopLeftView> left;
    Ref<MorvaneLadderSingleRightView> right;
    RECORD(MorvaneLadderSingleMatchView, (BaseObject), (left, right))

protected:
    void built() override;

private:
    Ref<GlMInfRe> result_;
    HashMap<Ref<PackageVO>> packages_;
    Ref<MorvanePackageView> smallPackage;
};

} // namespace qm
