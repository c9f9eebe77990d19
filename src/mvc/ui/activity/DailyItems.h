#pragma once
#include "mvc/ui/goods/GoodsHover.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class TextButton;
struct DailyVO;

/// A day of the sign-in calendar. A missed day before today can be signed later.
class DailyItem : public BaseObject {
public:
    explicit DailyItem(const Skin& skin) : BaseObject(skin, true, true, 2) {}

    Ref<TextField> txtDate, txtSign, txtMend;
    Ref<Clip> uiSign, uiMend, uiToday;

    void setDate(int32_t date, int32_t today);
    int32_t date() const { return date_; }
    int32_t state() const { return state_; } // 1: signed in
    void setState(int32_t state);
    bool needMend() const { return state_ == 0 && date_ < today_; }

    RECORD(DailyItem, (BaseObject), (txtDate, txtSign, txtMend, uiSign, uiMend, uiToday))

protected:
    void built() override;

private:
    int32_t date_ = 0, state_ = 0, today_ = 0;
};

/// A reward (a `DailyVO`): how many signed days it takes, and whether it can be claimed.
class DailyRwdItem : public BaseObject {
public:
    enum State : int32_t { OPEN, REACHED, CLAIMED };
    explicit DailyRwdItem(const Skin& skin) : BaseObject(skin, true, true, 2) {}

    Ref<TextButton> btnAddUp, btnInRow; // for days in total, or for days in a row; one shows
    Ref<Clip> uiState;
    Ref<TextField> txtState;

    void setUserData(const Value& reward) override;
    Ref<DailyVO> dv() const;
    int32_t state() const { return state_; }
    void setState(int32_t state);
    bool selected() const override { return selected_; }
    void setSelected(bool on) override;

    RECORD(DailyRwdItem, (BaseObject), (btnAddUp, btnInRow, uiState, txtState))

private:
    int32_t state_ = OPEN;
    bool selected_ = false;
};

/// Goods of a reward. User data: {id, num, time}, `time` in days, -1 for ever. A card at the pointer shows details.
class DailyCmtItem : public BaseObject {
public:
    explicit DailyCmtItem(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<PicContainer> uiImage;
    Ref<TextField> txtName;

    void setUserData(const Value& reward) override;
    void clearData();
    const Ref<CommodityVO>& commodity() const { return hover_->goods(); }
    void destroy() override;

    RECORD(DailyCmtItem, (BaseObject), (uiImage, txtName))

protected:
    void built() override;

private:
    Ref<GoodsHover> hover_ = make<GoodsHover>();
};

} // namespace qm
