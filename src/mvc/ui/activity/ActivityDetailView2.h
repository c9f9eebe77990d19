#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class ActButtonVo;
class ActivityVO;
class ActTabVo;
class BaseList;
class ButtonActivity;
class DailyView;
class ItemActivity;
class PicContainer;
class ScrollListV;
class SliderV;
class TabActivity;
class TextButton;
struct Atn;
struct PPy;

/// The activities by name, and the page of the chosen activity: a picture with the buttons, tab pages and tips that the
/// activity's `ActivityVO` lists. The positions in `ActivityVO` are relative to the top left corner of the picture that
/// the button, tab or tip lies on.
class ActivityDetailView2 : public BaseObject {
public:
    // Activities with a page of their own.
    static constexpr const char* ACT_RANK_NAME = "diwangzailin_road";        // lists the top payers over its picture
    static constexpr const char* ACT_DAILY_RWD = "meiriqiandao_road";        // shows the calendar instead of a picture
    static constexpr const char* ACT_SAVE_SHORTCUT = "shoucangjiangli_road"; // offered until the player has a shortcut

    explicit ActivityDetailView2(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<BaseList> list;
    Ref<SliderV> slider;
    Ref<PicContainer> pic;
    Ref<TextButton> btnLoginShow;
    Ref<DailyView> daily;

    void refreshActs(); // rebuilds the list of activities
    void refresh();     // rebuilds the page of the chosen activity
    void showChargeRank(const List<Ref<PPy>>& entries);
    void showDailyData(const Ref<Atn>& record);
    /// Also saves whether the activities open after the login.
    void destroy() override;

    RECORD(ActivityDetailView2, (BaseObject), (list, slider, pic, btnLoginShow, daily))

protected:
    void built() override;

private:
    void reSetActs();
    void onRow(const Ref<ItemActivity>& row, int index);
    void selectedItem(int index);
    bool isChosen(std::string_view name) const;
    Ref<ButtonActivity> crateBtn(const Ref<ActButtonVo>& record, double x, double y);
    void addTabs(const ActivityVO& activity);
    void addTips(const ActivityVO& activity);
    void onTab(int index);
    void showTabPage(const ActTabVo& tab);
    void clearPage();

    std::vector<Ref<ActivityVO>> acts_;
    int current_ = 0;
    std::vector<Ref<ButtonActivity>> btns_, // on the activity's picture
        pageBtns_;                          // on the chosen tab's page
    Ref<TabActivity> tab_;
    Ref<PicContainer> tabBg_;
    std::vector<Ref<PicContainer>> tips_;
    Ref<ScrollListV> ranking_;
};

} // namespace qm
