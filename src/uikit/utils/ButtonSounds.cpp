/*
 * Plays one effect when the pointer is over a button and another when the button goes down.
 */
#include "uikit/utils/ButtonSounds.h"

#include "config/ResourceUrl.h"
#include "uikit/SoundManager.h"

namespace qm {

void ButtonSounds::over() {
    SoundManager::instance().playEffect("buttonOver", ResourceUrl::systemSound() + "ui/aniu_jinguo.mp3");
}
void ButtonSounds::down() {
    SoundManager::instance().playEffect("buttonDown", ResourceUrl::systemSound() + "ui/aniu_anxia.mp3");
}

} // namespace qm
