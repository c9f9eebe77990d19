#pragma once
#include "platform/core/List.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class ConvertReward;
class PicContainer;
class TextButton;
class TextTab;

/// Goods that the player can get for survival cards.
class SurviveChangeItem : public BaseObject {
public:
    explicit SurviveChangeItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void show(const Ref<ConvertReward>& cr, int32_t state);

    Ref<PicContainer> itemImage;
    Ref<TextField> txtName, txtPrice;
    Ref<TextButton> btnBuy;
    RECORD(SurviveChangeItem, (BaseObject), (itemImage, txtName, txtPrice, btnBuy))

protected:
    void built() override;

private:
    Ref<ConvertReward> cr_;
};

/// The list of goods for survival cards. Its user data are the states of all exchanges: 0 not possible, 1 done, 2
/// possible.
class SurvivalChangeView : public BaseObject {
public:
    explicit SurvivalChangeView(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& states) override;
    void reset(const Ref<ConvertReward>& cr); // called when `cr` has been exchanged

    Ref<TextField> txtInfo, txtCard;
    Ref<BaseList> list;
    RECORD(SurvivalChangeView, (BaseObject), (txtInfo, txtCard, list))

protected:
    void built() override;

private:
    void onRow(const Ref<SurviveChangeItem>& row, int index);
    std::vector<int32_t> states_;
};

/// Goods that a reward box may hold.
class SurvivalAwardItem : public BaseObject {
public:
    explicit SurvivalAwardItem(const Skin& skin) : BaseObject(skin, false, true) {}
    void setUserData(const Value& goodsId) override;

    Ref<PicContainer> itemImage;
    Ref<TextField> txtName;
    RECORD(SurvivalAwardItem, (BaseObject), (itemImage, txtName))
};

/// Lists what each kind of reward box may hold.
class SurvivalAwardView : public BaseObject {
public:
    explicit SurvivalAwardView(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<TextTab> tab;
    Ref<BaseList> list;
    RECORD(SurvivalAwardView, (BaseObject), (tab, list))

protected:
    void built() override;

private:
    void onTab(int index);
    void onRow(const Ref<SurvivalAwardItem>& row, int index);
    std::vector<std::string> goods_;
};

/// Rewards of the survival mode.
class SurvivalRewardView2 : public BaseObject {
public:
    explicit SurvivalRewardView2(const Value& states)
        : BaseObject("ui.SurviveChangeView", true, true), states_(states) {}
    void resetLevel(const Ref<ConvertReward>& cr) { change->reset(cr); }

    Ref<TextTab> tab;
    Ref<TextButton> btnClose;
    Ref<SurvivalChangeView> change;
    Ref<SurvivalAwardView> award;
    RECORD(SurvivalRewardView2, (BaseObject), (tab, btnClose, change, award))

protected:
    void built() override;

private:
    void onTab(int index);
    const Value states_;
};

} // namespace qm
