/*
 * Fills the lobby's home screen once its parts are built: the announcement, the activity picture
 * and the mode buttons. Of the buttons, only `freeModel` gets a click handler, which sends a
 * notification instead of opening the screen directly.
 */
#include "mvc/ui/mobileHome/MobileHomeView.h"

#include "battle/render/entry/TrainCommand.h"
#include "config/LanManager.h"
#include "config/ServerConfig.h"
#include "config/VersionConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(MobileHomeView)

void MobileHomeView::built() {
    announceTitle->setText("公告");
    announce->setText(text("placard"));
    showActivity();

    freeModel->setLabel(lang("free_mode"));
    freeModel->clickHandler = Function<void()>([] { sendNotification(Names::MOBILE_SHOW_FREE_MODEL_VIEW); });
    // These buttons get a label but no handler, and are disabled. To bring one into use, take it
    // out of this list and give it a handler as for `freeModel`.
    const std::pair<Ref<TextButton>, std::string> notYet[] = {{ladderModel, lang("ladder_mode")},
                                                              {range, text("shootRange")},
                                                              {vip, "VIP"},
                                                              {recharge, "充值"},
                                                              {hotsale, "热卖专区"}};
    for (const auto& [button, label] : notYet) {
        button->setLabel(label);
        button->setDisable(true);
    }
}

void MobileHomeView::showActivity() {
    // The version is part of the folder name: "7" gives "assets/act.7/kelvo/tutorial.jpg". The
    // path has no leading slash and is appended as it is, so both server addresses must end with
    // one.
    const std::string path = "assets/act." + VersionConfig::version("actassetsPic") + "/kelvo/tutorial.jpg";
    const auto& server = ServerConfig::s();
    activityPageContainer->alignCenter = false;
    activityPageContainer->setSize(1230, 670);
    activityPageContainer->setUrl(server.res_url + path, server.res_url_backup + path);
    // The picture shows the training course, which a tap on it begins.
    activityPageContainer->handCursor = true;
    activityPageContainer->addEventListener("click", [] { TrainCommand::instance().startNewBattle(); });
}

} // namespace qm
