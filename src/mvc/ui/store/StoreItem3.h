#pragma once
#include "mvc/ui/store/DiscountPrice.h"
#include "platform/core/PerWorker.h"

class Timer;

namespace qm {

class CommodityVO;
class GoodsHover;
class PicContainer;
class TextButton;

/// A tile of the store: click the picture to try the goods on, the button to buy them.
class StoreItem3 : public BaseObject {
public:
    struct Statics {
        bool original = false; // whether tiles use the regular price, without any offer
    };
    static Statics& s() { return perWorker<Statics>(); }

    StoreItem3();
    void setUserData(const Value& goods) override;
    void destroy() override;

    Ref<BaseObject> iconTag, iconEver, limitBuyIcon;
    Ref<PicContainer> img, imgBg;
    Ref<DiscountPrice> price;
    Ref<TextField> txtLast, txtName;
    Ref<TextButton> btnBuy, btnSee;
    RECORD(StoreItem3, (BaseObject),
           (iconTag, iconEver, limitBuyIcon, img, imgBg, price, txtLast, txtName, btnBuy, btnSee))

protected:
    void built() override;

private:
    void draw();
    void drawPrice(const CommodityVO& goods);
    void drawStock(const CommodityVO& goods);
    void countDown(double left);

    void light(bool on);
    void onTry();
    void onBuy();

    Ref<CommodityVO> goods_;
    Ref<GoodsHover> hover_;
    Ref<Timer> timer_;
};

} // namespace qm
