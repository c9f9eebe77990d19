#pragma once
#include "platform/data/Xml.h"

namespace qm {

/// An entry of an animation table.
class AnimVO : public Object {
public:
    explicit AnimVO(const Xml& element) : name(element.attr("value")), config(element) {}

    std::string name;
    Xml config; // all its attributes
};

} // namespace qm
