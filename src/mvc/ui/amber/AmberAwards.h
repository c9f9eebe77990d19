#pragma once
#include "config/AwardVO.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class PicContainer;
class ScrollListV;
class SliceContainer;

/// Base class of views that show awards by picture, name and count, and let members claim them.
class AmberAwardItem : public BaseObject {
public:
    Ref<PicContainer> reward0, reward1;
    Ref<TextField> txtAward0, txtAward1;

    RECORD(AmberAwardItem, (BaseObject), (reward0, reward1, txtAward0, txtAward1))

protected:
    explicit AmberAwardItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void show(const std::vector<AwardItem>& awards);
    static void showOne(const Ref<PicContainer>& picture, const Ref<TextField>& text, const AwardItem& award);
    /// Shows `btnGet` if the player may claim the awards, otherwise `btnNoRight`, which says why not.
    void allow(const Ref<Button>& btnGet, const Ref<Button>& btnNoRight, bool may);
    void claims(const Ref<Button>& btnGet);

    std::vector<AwardItem> awards_;
    int32_t gainType_ = 0;
};

/// The daily gift for members, or the gift for yearly members.
class AmberDailyAwardItem : public AmberAwardItem {
public:
    static constexpr int32_t EACH_DAY = 0, YEARLY = 1;
    AmberDailyAwardItem() : AmberAwardItem("ui.ADailyRewardItem") {}

    Ref<SliceContainer> title;
    Ref<Button> btnGet, btnSeeAll, btnNoRight;
    void setUserData(const Value& kind) override;

    RECORD(AmberDailyAwardItem, (AmberAwardItem), (title, btnGet, btnSeeAll, btnNoRight))

protected:
    void built() override;
};

/// The awards for reaching a level.
class AmberLevelUpAwardItem : public AmberAwardItem {
public:
    AmberLevelUpAwardItem() : AmberAwardItem("ui.ALevelUpAwardItem") {}

    Ref<Button> btnGet, btnNoRight;
    Ref<TextField> txtLevel;
    Ref<PicContainer> iconLevel;
    void setUserData(const Value& row) override;

    RECORD(AmberLevelUpAwardItem, (AmberAwardItem), (btnGet, btnNoRight, txtLevel, iconLevel))

protected:
    void built() override;
};

/// The awards for new members, which are given once.
class FresherAwardView : public AmberAwardItem {
public:
    explicit FresherAwardView(const Skin& skin) : AmberAwardItem(skin) {}

    Ref<PicContainer> reward2, reward3;
    Ref<TextField> txtAward2, txtAward3;
    Ref<Button> btnGet, btnNoRight;
    Ref<SliceContainer> title;
    void showAward();

    RECORD(FresherAwardView, (AmberAwardItem), (reward2, reward3, txtAward2, txtAward3, btnGet, btnNoRight, title))
};

/// The daily gift at one level of the membership.
class AmberDailyItem : public AmberAwardItem {
public:
    AmberDailyItem() : AmberAwardItem("ui.ADailyItem") {}

    Ref<PicContainer> iconLevel;
    void setUserData(const Value& row) override;

    RECORD(AmberDailyItem, (AmberAwardItem), (iconLevel))
};

/// The daily gifts of all levels.
class AmberDailyAwardView : public BaseObject {
public:
    AmberDailyAwardView() : BaseObject("ui.AmberDailyAwardView", true, true) {}

    Ref<Button> btnClose;
    Ref<ScrollListV> list;

    RECORD(AmberDailyAwardView, (BaseObject), (btnClose, list))

protected:
    void built() override;
};

} // namespace qm
