#include "mvc/ui/main/ContainerView.h"

#include "constants/LanguageConstants.h"
#include "loading/LoadManager.h"
#include "mvc/ui/common/places.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/TextField.h"

namespace qm {

ContainerView::ContainerView() : _bg(LoadManager::getBmp("ui.morvane.UIBg")) {
    add(_bg);
    auto tip = make<TextField>("", TextFormat{.size = 12 * places::SCALE, .colour = 0xFFFFFF});
    tip->pointer = false;
    tip->setAutoSize(AutoSize::left);
    tip->setFilters({Filter::glow(0, 1, 3, 3, 10)});
    tip->setText(LanguageConstants::getText(LanguageConstants::KEY_HealthTip));
    tip->setPosition((width() - tip->width()) / 2, height() - tip->height());
    add(tip);
}

} // namespace qm
