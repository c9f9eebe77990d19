#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class GoodsPicture;
class PicContainer;
class RaceInfoVO;
struct CmpDt;

/// The map of a round. Shows a lock if players must get through an earlier round first.
class RaceMapItem : public BaseObject {
public:
    explicit RaceMapItem(const Skin& skin) : BaseObject(skin, true, true) {}
    /// `index`: 0 for the first round, 1 for the second, 2 for the final.
    void initialization(int32_t index, int32_t mapId = 5, int32_t unlocked = 0);

    Ref<TextField> txtType, txtName; // `txtName` stays empty: the picture shows the map's name
    Ref<PicContainer> img;
    Ref<Sprite> uiLocked;
    RECORD(RaceMapItem, (BaseObject), (txtType, txtName, img, uiLocked))
};

/// A weapon or other equipment of a competition. A place without equipment shows a lock.
class RaceEquipItem : public BaseObject {
public:
    explicit RaceEquipItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void setId(int32_t id);
    bool beLocked() const;
    void setBeLocked(bool on);
    void destroy() override;

    Ref<PicContainer> imgBg, img;
    Ref<Sprite> uiLocked;
    RECORD(RaceEquipItem, (BaseObject), (imgBg, img, uiLocked))

protected:
    void built() override;

private:
    Ref<GoodsPicture> picture_;
};

/// A competition's conditions and fee, its maps and its weapons.
class RaceApplyDetailPanel : public BaseObject {
public:
    explicit RaceApplyDetailPanel(const Skin& skin) : BaseObject(skin, true, true) {}
    void setModeId(int32_t id, const Ref<CmpDt>& state);
    Ref<RaceInfoVO> raceVO;

    Ref<TextField> txtApplyTitle, txtApplyNumTitle, txtApplyNumValue, txtJoinNumTitle, txtJoinNumValue,
        txtLimitNumTitle, txtLimitNumValue, txtLimitApplyTitle, txtLimitApplyValue, txtCostTitle, txtCostValue,
        txtMapTitle, txtWeapon;
    Ref<RaceMapItem> mapItem1, mapItem2, mapItem3;
    Ref<RaceEquipItem> equip_main0, equip_main1, equip_main2, equip_main3, equip_main4, equip_sub, equip_melee,
        equip_throw, equip_armor, equip_paint;
    RECORD(RaceApplyDetailPanel, (BaseObject),
           (txtApplyTitle, txtApplyNumTitle, txtApplyNumValue, txtJoinNumTitle, txtJoinNumValue, txtLimitNumTitle,
            txtLimitNumValue, txtLimitApplyTitle, txtLimitApplyValue, txtCostTitle, txtCostValue, txtMapTitle,
            txtWeapon, mapItem1, mapItem2, mapItem3, equip_main0, equip_main1, equip_main2, equip_main3, equip_main4,
            equip_sub, equip_melee, equip_throw, equip_armor, equip_paint))

protected:
    void built() override;

private:
    void showCondition();
    void showMaps();
    void showWeapons();
};

} // namespace qm
