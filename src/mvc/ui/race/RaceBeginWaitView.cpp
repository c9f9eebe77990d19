/*
 * Shows a waiting text whose dots grow from one to three and start over, under a title with the
 * competition's name. An enterFrame listener, added in `built()` and removed in `destroy()`,
 * drives it.
 */
#include "mvc/ui/race/RaceBeginWaitView.h"

#include "config/LanManager.h"
#include "mvc/ui/race/raceName.h"
#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/RaceStateContants.h"

namespace qm {

RECORD_TABLE(RaceBeginWaitView)

static std::string bold(const std::string& text) { return "<b>" + escapeMarkup(text) + "</b>"; }

void RaceBeginWaitView::built() {
    BaseObject::built();
    const std::string name = raceName(RaceStateContants::cID());
    txtTitle->setMarkup(bold(lang("race_begin_tip1", name)));
    setFrame(1);
    addEventListener("enterFrame", bind(this, &RaceBeginWaitView::onFrame));
}

void RaceBeginWaitView::destroy() {
    removeEventListener("enterFrame", bind(this, &RaceBeginWaitView::onFrame));
    BaseObject::destroy();
}

void RaceBeginWaitView::setFrame(int32_t frame) {
    constexpr int32_t most = 3;
    // A number out of range becomes 1, which closes the cycle: `onFrame()` asks for 4 after 3 and
    // gets 1.
    frame_ = frame < 1 || frame > most ? 1 : frame;
    const auto dots = static_cast<size_t>(frame_);
    txtWait->setMarkup(bold(lang("race_wait_tip1") + std::string(dots, '.')));
}

void RaceBeginWaitView::onFrame() {
    constexpr int32_t each = 10;
    // Comes before the early return, so it runs on each frame and not just on each tenth.
    server_.look();
    if (++frames_ < each) return;
    frames_ = 0;
    setFrame(frame_ + 1);
}

} // namespace qm
