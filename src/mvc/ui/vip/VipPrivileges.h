#pragma once
#include "uikit/component/BaseObject.h"
#include "uikit/component/IToolTip.h"

namespace qm {

class BaseList;
class PicContainer;

/// Explains a privilege, in a box that grows upwards from the privilege's corner. One instance serves all privileges.
class VipToolTip : public BaseObject, public IToolTip {
public:
    static VipToolTip& instance();
    VipToolTip() : BaseObject("ui.VipTooltip", false, true) {}

    Ref<TextField> txtContent;
    Ref<Clip> uiBackground;

    void setData(const Value& markup) override;
    void setPosition(int x, int y, int width = 0, int height = 0) override;
    void show() override;
    void hide() override { leaveParent(); }
    void setTxtWidth(double width);

    RECORD(VipToolTip, (BaseObject), (txtContent, uiBackground))

protected:
    void built() override;
};

/// One of the ten privileges as a picture.
class VipPrivilegeItem : public BaseObject {
public:
    static constexpr int TYPE_PRIVILEGE = 1; // with the value for the player's tier; grey if he lacks it
    static constexpr int TYPE_COMPARE = 2;   // for the comparison of tiers, without a value
    explicit VipPrivilegeItem(const Skin& skin) : BaseObject(skin, true, true) {}

    int type = TYPE_PRIVILEGE;
    Ref<PicContainer> uiImage;
    void render(int row); // from 0

    RECORD(VipPrivilegeItem, (BaseObject), (uiImage))

protected:
    void built() override;

private:
    void showName(int privilege);
    static bool isGranted(int privilege);
};

/// The privileges of the player's tier.
class VipPrivilegePanel : public BaseObject {
public:
    explicit VipPrivilegePanel(const Skin& skin) : BaseObject(skin, true, true) {}
    Ref<BaseList> list;
    RECORD(VipPrivilegePanel, (BaseObject), (list))

protected:
    void built() override;

private:
    void onRow(const Ref<VipPrivilegeItem>& item, int row);
};

/// A cell of the comparison: shows whether a tier has a privilege, or the privilege's value.
class VipCompareItem : public BaseObject {
public:
    explicit VipCompareItem(const Skin& skin) : BaseObject(skin, true, true) {}
    Ref<TextField> txtValue;
    Ref<Clip> uiYes, uiNot;
    void render(int tier, int row);
    RECORD(VipCompareItem, (BaseObject), (txtValue, uiYes, uiNot))

private:
    void showValue(const std::string& text);
    void showAmount(int32_t amount); // 0: none
};

/// All privileges by tier, the player's own column marked.
class VipComparePanel : public BaseObject {
public:
    explicit VipComparePanel(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<BaseList> list_t, list_1, list_2, list_3, list_4;
    Ref<TextField> txtn_1, txtn_2, txtn_3, txtn_4;
    Ref<Clip> own_1, own_2, own_3, own_4;
    void markOwn();

    RECORD(VipComparePanel, (BaseObject),
           (list_t, list_1, list_2, list_3, list_4, txtn_1, txtn_2, txtn_3, txtn_4, own_1, own_2, own_3, own_4))

protected:
    void built() override;

private:
    void onPrivilege(const Ref<VipPrivilegeItem>& item, int row);
};

} // namespace qm
