#pragma once
#include "platform/data/Xml.h"

namespace qm {

/// A kind of pickup box in a battle.
class BoxVO : public Object {
public:
    static Ref<BoxVO> valueOfXML(const Xml& element);

    int32_t type = 0;
    std::string name;   // of its model and texture
    int32_t range = 0;  // who is nearer picks it up
    int32_t weapon = 0; // that it gives; below 1 none
};

} // namespace qm
