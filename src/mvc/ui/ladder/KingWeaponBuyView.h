#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class Button;
class ScrollListV;
class SliderV;
class TextButton;
class WeaponVO;

/// The shop for king weapons, which only the best players of a ladder season may buy, listed by series. Its user data
/// is the server's answer on what the player may buy.
class KingWeaponBuyView : public BaseObject {
public:
    explicit KingWeaponBuyView(const std::vector<Ref<WeaponVO>>& weapons)
        : BaseObject("ui.KingWeaponBuyView", true, true), weapons_(weapons) {}
    void setUserData(const Value& rights) override; // an `IsSnKngR`: what the player may buy
    void buyWeaponCallback() {}

    Ref<BaseList> seriesList;
    Ref<SliderV> seriesSlider;
    Ref<Button> btnQuest, btnClose;
    Ref<ScrollListV> kingWeaponList;
    RECORD(KingWeaponBuyView, (BaseObject), (seriesList, seriesSlider, btnQuest, btnClose, kingWeaponList))

protected:
    void built() override;

private:
    void onSeriesRow(const Ref<TextButton>& row, int index);
    void showSeries(int index);

    std::vector<Ref<WeaponVO>> weapons_;
    std::vector<std::string> series_; // sorted as text
};

} // namespace qm
