/*
 * Lets the player pick a picture file, then keeps its bytes for the message and shows its name in
 * the given field.
 */
#include "mvc/ui/chirpcustomservice/PictureChoice.h"

#include "mvc/models/Notices.h"
#include "platform/display/tree/TextField.h"
#include "platform/services/Device.h"
#include "uikit/utils/TextFieldUtil.h"

namespace qm {

void PictureChoice::choose(const Ref<TextField>& show) {
    Device::chooseFile("Images", "*.jpg;*.gif;*.png",
                       guarded(this, [this, show](const std::string& name, const Ref<ByteArray>& bytes) {
                           // Both early returns leave the earlier picture and the name on display
                           // untouched, so the two still match.
                           if (!bytes) return showToast("chirpnochooser");
                           if (name.empty()) return;
                           bytes_ = bytes;
                           show->setText(name);
                           TextFieldUtil::truncateToFit(show);
                       }));
}

} // namespace qm
