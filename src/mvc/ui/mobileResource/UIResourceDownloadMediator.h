#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class DownloadControlView;

/// Downloads the resources that battles need, if any are missing, before the login screen opens.
class UIResourceDownloadMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIResourceDownloadMediator";
    UIResourceDownloadMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void open();
    void ask(const Ref<DownloadControlView>& view);
    void start(const Ref<DownloadControlView>& view);
    void fail(DownloadControlView& view);
    void close();
};

} // namespace qm
