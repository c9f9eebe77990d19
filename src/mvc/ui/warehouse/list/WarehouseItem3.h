#pragma once
#include "uikit/component/BaseObject.h"

class Timer;

namespace qm {

class CommodityVO;
class GoodsHover;
class PicContainer;
class TextButton;

/// A tile of the warehouse. A click on the picture makes the player wear the goods, or puts them into a weapon
/// package; `btnFix` does what they need most, such as repairing.
class WarehouseItem3 : public BaseObject {
public:
    WarehouseItem3();
    void setUserData(const Value& goods) override;
    void destroy() override;

    Ref<PicContainer> img, imgBg;
    Ref<TextField> txtName, txtDuring, txtLast; // name; durability or quantity; time left
    Ref<TextButton> btnLevelup, btnFix, btnDiscard;
    Ref<BaseObject> iconBagId, iconTimeout, iconNew, iconEver, iconEquiped, iconEvilEquiped; // the last one never shows
    Ref<TextField> txtBagId;
    RECORD(WarehouseItem3, (BaseObject),
           (img, imgBg, txtName, txtDuring, txtLast, btnLevelup, btnFix, btnDiscard, iconBagId, iconTimeout, iconNew,
            iconEver, iconEquiped, iconEvilEquiped, txtBagId))

protected:
    void built() override;

private:
    enum class Action { none, fix, renew, use, takeOff };

    void draw();
    void drawMarks();
    void drawTime();
    Action actionOf() const;
    std::string condition() const;

    void light(bool on);
    void onWear();
    void onAction();
    void onDiscard();
    void onLevelup();
    void seen();

    Ref<CommodityVO> goods_;
    Action action_ = Action::none; // what `btnFix` does
    Ref<GoodsHover> hover_;
    Ref<Timer> timer_;
};

} // namespace qm
