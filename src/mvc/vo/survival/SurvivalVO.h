#pragma once
#include "platform/data/Xml.h"

namespace qm {

/// A box that a survival score earns.
class BoxReward : public Object {
public:
    static Ref<BoxReward> valueOfXML(const Xml& element);

    int32_t id = 0;
    std::string name;
    uint32_t score = 0;
    std::vector<std::string> propIds, propNums; // contents
};

/// What survival points are converted into.
class ConvertReward : public Object {
public:
    static Ref<ConvertReward> valueOfXML(const Xml& element);

    int32_t id = 0;
    int32_t cost = 0;
    int32_t propId = 0, propNum = 0;
};

} // namespace qm
