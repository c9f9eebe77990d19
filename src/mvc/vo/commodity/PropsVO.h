#pragma once
#include "mvc/vo/commodity/CommodityVO.h"

#include <cmath>

namespace qm {

struct PropsInfo;

/// Props and materials: goods that stack and are used up. Buff cards, boxes and their keys among them.
class PropsVO : public CommodityVO {
public:
    static Ref<PropsVO> valueOfXML(const Xml& row);
    static Ref<PropsVO> getData(const Ref<PropsInfo>& info); // none for an unknown id

    List<std::string> buyNumArr; // pieces that each price buys
    int32_t remainNum = 0;       // pieces that the player holds in this slot
    int32_t useType = 0;
    int32_t canUsed = 0; // from the warehouse

    // --- Buff cards: what they change, and how (`BuffConstants`) -------------------------------------------------
    int32_t effectType = 0, calcType = 0;
    double effectGain = NAN;
    double applyTo(double value) const;
    std::string buffBigUrl() const, buffBigUrl_backup() const;

    // --- Boxes ---------------------------------------------------------------------------------------------------
    std::vector<std::vector<std::string>> subProps; // contents: id and count each
    List<std::string> openkey;                      // id and count of the key that it takes
};

} // namespace qm
