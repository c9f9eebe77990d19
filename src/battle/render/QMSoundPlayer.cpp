/*
 * Turns sound orders into calls on the `SoundDriver` that `SoundStore` holds for an id, and sends
 * ended sounds back to the logic worker. Both directions meet in the store's `ended` list:
 * `handleSoundPlay` adds what it can't start, and `notifySoundStop` empties the list into one
 * command.
 */
#include "battle/render/QMSoundPlayer.h"

#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/LogicCtrlCmd.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/QMRenderThread.h"
#include "platform/sound/SoundDriver.h"
#include "platform/sound/SoundStore.h"

namespace qm {

QMSoundPlayer& QMSoundPlayer::instance() { return perWorker<QMSoundPlayer>(); }

// Null stands both for an unknown sound and for one whose driver isn't valid.
static Ref<SoundDriver> readyDriver(int32_t id) {
    const Ref<SoundDriver> driver = SoundStore::instance().get(id);
    return driver && driver->valid() ? driver : nullptr;
}

void QMSoundPlayer::handleSoundPlay(int32_t id, int32_t play, int32_t loops) {
    const Ref<SoundDriver> driver = readyDriver(id);
    if (!driver) {
        // The sound can't be played, but the logic worker believes that it is playing. Once the sound is reported as
        // ended, the worker may try it again.
        if (play == SoundPlayData::STATE_PLAY) SoundStore::instance().ended.push_back(id);
    } else if (play == SoundPlayData::STATE_PLAY) {
        driver->play(loops);
    } else if (play == SoundPlayData::STATE_STOP) {
        driver->stop();
    } else if (play == SoundPlayData::STATE_PAUSE) {
        driver->pause();
    }
}

void QMSoundPlayer::handleSoundUpdate(int32_t id, double pan, double volume) {
    constexpr int32_t endless = 1000;
    const Ref<SoundDriver> driver = readyDriver(id);
    if (!driver) return;
    driver->setVolume(volume);
    driver->setPan(pan);
    // More than 1000 loops count as endless: a silent sound with 1001 is started again, one with
    // 1000 stays ended.
    if (!driver->playing() && driver->loops() > endless) driver->play(driver->loops());
}

void QMSoundPlayer::notifySoundStop() {
    // Taking the list leaves an empty one behind, so an ended sound is reported once.
    std::vector<int> ended = std::exchange(SoundStore::instance().ended, {});
    if (ended.empty()) return;
    auto data = make<SoundStopData>();
    // Reversed: 3, 7, 9 are sent as 9, 7, 3.
    data->sounds = List<int32_t>::of({ended.rbegin(), ended.rend()});
    QMThreadProxy::instance().renderThread()->addOneCtrlCmd(
        make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_SOUND_STOP_DATA, data));
}

} // namespace qm
