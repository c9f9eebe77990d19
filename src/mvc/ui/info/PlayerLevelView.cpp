#include "mvc/ui/info/PlayerLevelView.h"

#include "mvc/ui/common/uiPicture.h"
#include "uikit/component/Button.h"
#include "uikit/component/PicContainer.h"

namespace qm {

RECORD_TABLE(PlayerLevelView)

void PlayerLevelView::built() {
    BaseObject::built();
    uiImage->alignCenter = false;
    uiImage->addBmp(uiPicture("ui.info.levelImg"));
    btnClose->clickHandler = guarded(this, [this] { dispatchEvent(DISPOSE_PLAYERLEVELVIEW); });
}

} // namespace qm
