#include "mvc/ui/team/TeamActiveToolTip.h"

#include "platform/core/PerWorker.h"
#include "platform/display/tree/Clip.h"
#include "platform/display/tree/TextField.h"

namespace qm {

TeamActiveToolTip& TeamActiveToolTip::instance() {
    struct Held {
        Ref<TeamActiveToolTip> tip = make<TeamActiveToolTip>();
    };
    return *perWorker<Held>().tip;
}

/// Makes the tip opaque, because it covers the list of battles.
void TeamActiveToolTip::built() {
    ActivityTip::built();
    bg->setAlpha(1);
    arrow->setAlpha(1);
}

/// Shows plain text, because names of goods aren't markup.
void TeamActiveToolTip::setUserData(const Value& text) {
    BaseObject::setUserData(text);
    txtTip->setText(text.toText());
    layOut();
}

} // namespace qm
