#pragma once
#include "platform/core/Value.h"
#include "platform/loop/Timer.h"

namespace qm {

class BulkLoader;
class BulkProgressEvent;

/// Starts the training course, and shows its tips and rewards. The course needs no server, and loads its own set of
/// assets.
class TrainCommand : public Object {
public:
    static TrainCommand& instance();
    TrainCommand();

    void startNewBattle();
    void gotoChannel(); // leaves the course for the lobby

    // --- On its screen -------------------------------------------------------------------------------------------
    void showMainTip(const std::string& title, const std::string& content);
    void showCornerTip(const std::string& content);
    void disposeMainTip(), disposeCornerTip();
    void showMouseLeft(), disposeMouseLeft();
    void showMouseMove(), disposeMouseMove();
    void showBackgroundMask(), disposeBackgroundMask();
    void showTabView(), disposeTabView();
    void showKey(int32_t keycode), disposeKey();
    void showPressedKey(int32_t keycode), disposePressedKey(int32_t keycode);
    void showBonus(const std::string& type), disposeBonus(); // "gb1000", "gb200" (gold) or "exp200" (experience)
    void load2DUI(), resizeUI();
    void staTutorialStep(int32_t step);

private:
    void load(bool backup);
    void onProgress(const BulkProgressEvent& event);
    void onCompelete();
    void onError(); // loads again, from the backup addresses; also called when the loading stalls
    void onBackupError();
    void detach();
    void forgetLoader();
    void beginCourse();

    Ref<BulkLoader> _loader;
    int32_t _percent = 0;
    int64_t _startTime = 0;
    Ref<Timer> _progressStuckTimer;
};

} // namespace qm
