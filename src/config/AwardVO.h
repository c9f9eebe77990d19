#pragma once
#include "platform/core/Ref.h"

#include <string>
#include <vector>

class Xml;

namespace qm {

class CommodityVO;

/// Tables write awards as "2201:5,9991:1000:7": goods or another award, how many, and for how many days (0: for ever).
struct AwardItem {
    std::string id, num, time;
};
std::vector<AwardItem> awardItems(std::string_view text);

/// Such a text for players.
class AwardVO {
public:
    explicit AwardVO(std::string_view text);

    std::vector<std::string> names() const, nameNums() const, nameNumTime() const;
    std::string namesStr() const, namwNumsStr() const, nameNumTimeStr() const; // with commas

private:
    std::vector<std::vector<std::string>> entries_;
};

/// Goods that an achievement gives.
class AchiRewardProp : public Object {
public:
    static Ref<AchiRewardProp> valueOfXml(const Xml& element);

    Ref<CommodityVO> prop; // none when the catalogue lacks it
    int32_t num = 0;
};

} // namespace qm
