#pragma once
#include "platform/core/Ref.h"

#include <cstdint>

namespace qm {

/// Plays a battle's sounds as the logic worker decides, and reports to it which have ended.
class QMSoundPlayer : public Object {
public:
    static QMSoundPlayer& instance();

    void handleSoundPlay(int32_t id, int32_t play, int32_t loops); // `play`: a `STATE_...` of `SoundPlayData`
    void handleSoundUpdate(int32_t id, double pan, double volume);
    void notifySoundStop(); // reports the ended sounds with the next bundle
};

} // namespace qm
