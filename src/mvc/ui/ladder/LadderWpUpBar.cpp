/*
 * Shows a rating as two bars and a number with its gain.
 */
#include "mvc/ui/ladder/LadderWpUpBar.h"

#include "platform/display/tree/TextField.h"
#include "uikit/component/Progress.h"

namespace qm {

RECORD_TABLE(LadderWpUpBar)

void LadderWpUpBar::setValue(int32_t current, int32_t next) {
    bar0->setPercent(current / 100.0);
    bar1->setPercent(next / 100.0);
    // From 60 to 72 shows "60+12"; an equal or lower next value shows "60".
    txtValue->setMarkup(toText(current) +
                        (next > current ? "<font color='#A7C78F'>+" + toText(next - current) + "</font>" : ""));
}

} // namespace qm
