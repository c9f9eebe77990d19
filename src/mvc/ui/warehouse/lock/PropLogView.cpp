/*
 * Shows log entries as one block of text whose scrolling is tied to a slider. New data replaces
 * the text, then the measurements taken from it, then the slider's place. The slider reports its
 * place as a share, which is turned into a line number.
 */
#include "mvc/ui/warehouse/lock/PropLogView.h"

#include "config/LanManager.h"
#include "config/PropLogVO.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/SliderV.h"

#include <limits>

namespace qm {

RECORD_TABLE(PropLogView)

void PropLogView::built() {
    BaseObject::built();
    txtTitle->setText(lang("propLogTitle"));
    txtTip->setText(lang("propLogTip"));
    slider->bindObj(txtInfo, guarded(this, [this](double share) { setPosition(share); }));
    slider->setEnableMouseWheel(true);
    btnClose->clickHandler = guarded(this, [] { sendNotification(Names::DISPOSE_PROP_LOG_VIEW); });
}

void PropLogView::setUserData(const Value& entries) {
    BaseObject::setUserData(entries);
    std::vector<std::string> lines;
    // Each entry must hold a PropLogVO, as the result of the cast is used unchecked.
    for (const Value& entry : entries.items().items()) lines.push_back(entry.as<PropLogVO>()->toString());
    txtInfo->setMarkup(join(lines, "\n"));
    // Measured after the text is set and before the slider moves, because `setPosition` multiplies
    // by it.
    _lastLine = txtInfo->lastScrollLine();
    slider->setRange(txtInfo->height(), txtInfo->textHeight());
    // A value beyond any real range, meant to reach the end whatever the text's length.
    slider->setPosition(std::numeric_limits<int32_t>::max());
}

void PropLogView::setPosition(double share) {
    _position = share;
    txtInfo->setScrollLine(toInt32(_lastLine * share));
}

} // namespace qm
