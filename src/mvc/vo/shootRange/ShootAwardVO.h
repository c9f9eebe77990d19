#pragma once
#include "platform/data/Xml.h"

namespace qm {

class CommodityVO;

/// What an entry of the shooting range's tables gives: goods or a currency.
class ShootGoodsVO : public Object {
public:
    int32_t id = 0;   // goods, or `CommodityVO::VD_ID` and the like
    int32_t sn = 0;   // number by which the server names the entry
    int32_t dj = 0;   // grade
    int32_t cxts = 0; // days that the goods last, -1 for ever
    std::string img() const, img_backup() const;

protected:
    Ref<CommodityVO> goods() const;
    std::string days() const; // as shown

private:
    mutable Ref<CommodityVO> goods_; // once found
};

/// A prize.
class ShootAwardVO : public ShootGoodsVO {
public:
    static Ref<ShootAwardVO> valueOfXml(const Xml& element);

    int32_t sl = 0; // how many
    bool isNew = false;

    std::string name() const;
    std::string awardLogString() const;
};

/// Something that weapon parts are exchanged for, during a set time.
class ShootChangeItemVO : public ShootGoodsVO {
public:
    static Ref<ShootChangeItemVO> valueOfXml(const Xml& element);
    /// Local time, "2014-1-31 23:59:59", in ms since 1970.
    static double str2Time(std::string_view text);

    int32_t cd = 0;
    int32_t ljs = 0; // parts that it takes
    std::string sjfw;
    double startTime = 0, endTime = 0;
    bool isHightLevel() const { return dj > 1; }

    std::string name() const;
};

} // namespace qm
