#include "mvc/ui/mobileResource/UIResourceDownloadMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/mobileResource/DownloadControlView.h"
#include "mvc/ui/mobileResource/ResourceDownloadView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/ConfirmBody.h"
#include "platform/display/tree/Sprite.h"
#include "util/CheckWifi.h"

namespace qm {

namespace {
/// Returns how much of the download is done, in percent. The loader reports the progress of a battle's whole loading,
/// in which the download takes the part from 76 to 90 %.
int32_t percentOf(const Value& progress) {
    constexpr double from = 76, span = 14;
    return toInt32((progress["percent"].toNumber() - from) / span * 100);
}
} // namespace

std::vector<std::string> UIResourceDownloadMediator::listNotificationInterests() {
    return {Names::SHOW_DOWNLOADCONTROL_VIEW, Names::RESOURCE_DOWNLOAD_COMPLETE,   Names::RESET_PROGRESS,
            Names::RESOURCE_DOWNLOAD_ERROR,   Names::DISPOSE_DOWNLOADCONTROL_VIEW, Names::DISPOSE_ALL_POPUP};
}

void UIResourceDownloadMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::SHOW_DOWNLOADCONTROL_VIEW) return open();
    // The notifications below also come from battles, when this view isn't open.
    const Ref<DownloadControlView> view = uiManager().downloadControlView;
    if (!view) return;
    if (name == Names::RESOURCE_DOWNLOAD_COMPLETE) view->loadNext();
    else if (name == Names::RESET_PROGRESS) view->setProgressNum(percentOf(notification.body));
    else if (name == Names::RESOURCE_DOWNLOAD_ERROR) fail(*view);
    else close();
}

void UIResourceDownloadMediator::open() {
    Ref<DownloadControlView>& slot = uiManager().downloadControlView;
    if (!slot) slot = make<DownloadControlView>();
    const Ref<DownloadControlView> view = slot;
    if (!view->hasNewResource()) view->downloadComplete();
    else if (CheckWifi::checkWifi()) start(view);
    else ask(view);
}

void UIResourceDownloadMediator::ask(const Ref<DownloadControlView>& view) {
    auto question = make<ConfirmBody>("当前为非wifi环境，是否更新资源？", guarded(this, [this, view] { start(view); }),
                                      bind(view, &DownloadControlView::downloadComplete));
    question->okLabel = "是";
    question->cancelLabel = "否";
    sendNotification(Names::SHOW_CONFIRM_POPUP, question);
}

void UIResourceDownloadMediator::start(const Ref<DownloadControlView>& view) {
    uiManager().keepPlaced(view, [](DownloadControlView& screen) { screen.placePanel(); });
    UIManager::s().UI_CONTAINER->add(view); // below dialogs, such as the question whether to leave
    view->loadNext();
}

/// Closes the panel and opens the login, with an alert over it which says that the download failed.
void UIResourceDownloadMediator::fail(DownloadControlView& view) {
    const std::string text = "更新失败";
    view.resourceDownload()->setText(text);
    view.downloadComplete();
    sendNotification(Names::SHOW_ALERT_VIEW, text);
}

void UIResourceDownloadMediator::close() {
    const Ref<DownloadControlView> view = std::exchange(uiManager().downloadControlView, nullptr);
    view->leaveParent();
    view->destroy();
}

} // namespace qm
