#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Progress;

/// A rating of a weapon: its label, its number, and a bar that is full at 100.
class AttributeBar : public BaseObject {
public:
    explicit AttributeBar(const Skin& skin) : BaseObject(skin, false, true) {}
    void setName(const std::string& label);
    void setValue(double value);

    Ref<TextField> attriName, attriValue;
    Ref<Progress> attriBar;
    RECORD(AttributeBar, (BaseObject), (attriName, attriValue, attriBar))
};

} // namespace qm
