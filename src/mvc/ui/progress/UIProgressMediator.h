#pragma once
#include "mvc/base/BaseMediator.h"
#include "platform/loop/Timer.h"

namespace qm {

class BulkLoader;
class IProgress;

/// Shows the two loading screens. The first serves the start, the end of the login and the loading of the training. The
/// second appears while an invited player is taken into the inviter's room. Their skin is a bundle of its own, which is
/// loaded first.
class UIProgressMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ProgressMediator";
    UIProgressMediator();

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void request(int32_t percent);
    void load();
    void loadBackup();
    void onProgress();
    void onComplete();
    void onError();
    void leaveLoader();

    void showProgress(int32_t percent);
    static void show(Ref<IProgress>& slot, int32_t percent); // makes the screen if `slot` is empty
    static void update(const Ref<IProgress>& screen, int32_t percent);
    static void close(Ref<IProgress>& slot);

    Ref<BulkLoader> _loader; // null unless the bundle is being loaded
    bool _retried = false;
    int32_t _progress = 0; // percentage to show once the bundle has loaded
    Ref<Timer> _progressStuckTimer;
};

} // namespace qm
