#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class DailyCmtItem;
class DailyItem;
class DailyRwdItem;
class PicContainer;
struct Atn;
struct AtnGs;
struct DailyVO;

/// The calendar of the days signed in, and the month's rewards. The server knows which days are signed and which
/// rewards are reached: this view shows its last record, and sends requests as notifications.
class DailyView : public BaseObject {
public:
    explicit DailyView(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<BaseList> listDay, listRwd;
    Ref<DailyCmtItem> uiRwd1, uiRwd2; // goods of the chosen reward
    Ref<PicContainer> imgGet;
    Ref<TextField> txtTitle, txtDate, txtLjNum, txtLxNum, txtBqNum, txtCdNum;

    void init(const Ref<Atn>& record);

    RECORD(DailyView, (BaseObject),
           (listDay, listRwd, uiRwd1, uiRwd2, imgGet, txtTitle, txtDate, txtLjNum, txtLxNum, txtBqNum, txtCdNum))

protected:
    void built() override;
    using BaseObject::init;

private:
    void showMonth(int year);
    Ref<AtnGs> stateOf(const DailyVO& reward) const; // null if the server's record doesn't list the reward
    void onDay(const Ref<DailyItem>& cell, int index);
    void selectDay(int index);
    void onReward(const Ref<DailyRwdItem>& row, int index);
    void selectReward(int index);
    void showGoods(const DailyVO& reward);
    void showClaim();
    void onClaim();
    void onClaimed(int32_t type, int32_t days);

    Ref<Atn> record_;
    std::vector<int32_t> states_; // of the month's days; 1: signed in
    int32_t month_ = 0, today_ = 0;
    std::vector<Ref<DailyVO>> rewards_;
    Ref<AtnGs> chosen_;
};

} // namespace qm
