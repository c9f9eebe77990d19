#pragma once
#include "platform/data/Xml.h"

#include <cmath>

namespace qm {

class AchiRewardProp;

/// A category of achievements.
class AchiTypeVO : public Object {
public:
    explicit AchiTypeVO(int32_t id);
    int32_t id;
    std::string name, description;
};

/// How many achievements of a category there are, and how many the player has.
struct AchiTypeNum {
    int32_t id = 0;
    int32_t totalNum = 0, proNum = 0;
};

/// A title.
struct ChenghaoVO {
    std::string name;
};

/// What an achievement gives. A currency that its row does not name is not-a-number.
class AchiRewardVO : public Object {
public:
    static Ref<AchiRewardVO> valueOfXml(const std::vector<Xml>& rewards); // reads the first one

    std::vector<Ref<AchiRewardProp>> props;
    std::optional<ChenghaoVO> chenghao; // no row names one
    double vd = NAN, integral = NAN, gold = NAN, achiPoints = NAN, exp = NAN;
};

class AchiVO : public Object {
public:
    static Ref<AchiVO> valueOfXml(const Xml& element);

    int32_t id = 0;
    Ref<AchiTypeVO> type; // none when the table lacks its category
    int32_t target = 0;   // progress that completes it
    Ref<AchiRewardVO> reward;

    std::string name() const, description() const;
    std::string imageUrl() const, imageUrl_backup() const;
};

} // namespace qm
