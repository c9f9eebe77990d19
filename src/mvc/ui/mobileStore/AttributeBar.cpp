/*
 * Writes a rating's label and number and scales the number for the bar, so 75 sets it to 0.75.
 */
#include "mvc/ui/mobileStore/AttributeBar.h"

#include "platform/display/tree/TextField.h"
#include "uikit/component/Progress.h"

namespace qm {

RECORD_TABLE(AttributeBar)

void AttributeBar::setName(const std::string& label) { attriName->setText(label); }
void AttributeBar::setValue(double value) {
    attriValue->setText(toText(value));
    attriBar->setValue(value / 100);
}

} // namespace qm
