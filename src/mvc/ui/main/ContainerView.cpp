#include "mvc/ui/main/ContainerView.h"

#include "constants/LanguageConstants.h"
#include "loading/LoadManager.h"
#include "mvc/ui/common/places.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/TextField.h"

namespace qm {

ContainerView::ContainerView() : _bg(LoadManager::getBmp(GROUND)) {
    add(_bg);
    auto tip = make<TextField>("", TextFormat{.size = 12 * places::SCALE, .colour = 0xFFFFFF, .leading = 4});
    tip->pointer = false;
    tip->setFilters({Filter::glow(0, 1, 3, 3, 10)});
    // The chat covers the middle of the lower edge, so the tip stands beside it, wrapped into as many lines as needed.
    tip->setMultiline(true);
    tip->setWordWrap(true);
    tip->setWidth(places::ACTION.width);
    tip->setAutoSize(AutoSize::left);
    tip->setText(LanguageConstants::getText(LanguageConstants::KEY_HealthTip));
    tip->setPosition(places::ACTION.x, height() - tip->height());
    add(tip);
}

} // namespace qm
