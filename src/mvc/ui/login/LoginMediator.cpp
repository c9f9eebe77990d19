/*
 * Carries the player from the login form to the first lobby screen. A click on the form becomes a
 * request to the login proxy, and the reply returns as a notification whose code either starts the
 * loading of the initial data or ends in a message. Later notifications open the lobby or the
 * creation of the first character, which needs an XML file loaded and read before the guide starts
 * at step 0. Messages go to the login screen if there is one, and several paths fall back to a
 * toast or an alert if there is none.
 */
#include "mvc/ui/login/LoginMediator.h"

#include "config/AchievementConfig.h"
#include "config/LanManager.h"
#include "config/ResourceUrl.h"
#include "constants/LanguageConstants.h"
#include "constants/PlatformConstants.h"
#include "constants/ProtocolConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "loading/LoadManager.h"
#include "mvc/events/LoginEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/newGuide/GuideProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/models/ScreenSide.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/login/ILogin.h"
#include "mvc/ui/tutorials/TutorialManager.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/Sprite.h"
#include "platform/loop/EventLoop.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

namespace {

// The first names the loader within `LoadManager`, the second the file within that loader.
// Loading, reading and removing have to use the same names.
constexpr const char *LOADER = "createAchiLoader", *INIT_FILE = "createAchiXml";
constexpr int64_t RETRY_PAUSE = 3000; // ms

// Maps an edition to its statistics id. An edition without a row here is not counted.
constexpr struct {
    int32_t edition;
    Code::Id id;
} loginEvents[] = {
    {PlatformConstants::P_kelvo, Code::ACCOUNTkelvo_CHECK_SUC},
    {PlatformConstants::P_590, Code::ACCOUNT590_CHECK_SUC},
    {PlatformConstants::P_lumiq, Code::ACCOUNTlumiq_CHECK_SUC},
    {PlatformConstants::P_morvane, Code::ACCOUNTmorvane_CHECK_SUC},
    {PlatformConstants::P_6602, Code::ACCOUNT6602_CHECK_SUC},
    {PlatformConstants::P_oakrun, Code::ACCOUNToakrun_CHECK_SUC},
    {PlatformConstants::P_taolinshe, Code::ACCOUNTtaolinshe_CHECK_SUC},
    {PlatformConstants::P_8731, Code::ACCOUNT8731_CHECK_SUC},
};

// Counts a successful login under the server id and the day, joined by a dot. The loop doesn't
// stop at a match, so two rows for one edition would count twice.
void countLogin() {
    for (const auto& event : loginEvents)
        if (event.edition == PreLoader::s().PLATFORM)
            RuntimeDataCollector::count(event.id, PreLoader::s().InnerSID + "." + QMGameEngine::getDay());
}

} // namespace

std::vector<std::string> LoginMediator::listNotificationInterests() {
    return {Names::EXPIRE_CONNECT, Names::LOGIN_RESULT, Names::GO_CHANNEL, Names::LOGIN_ERROR, Names::GO_CREAHI};
}

void LoginMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::EXPIRE_CONNECT) {
        closeBusy();
        // `showTip` returns false without a login screen, and then the toast carries the message.
        if (!showTip("p2p_error")) showToast("p2p_error");
    } else if (name == Names::LOGIN_ERROR) {
        closeBusy();
        showTip("lg_f");
    } else if (name == Names::LOGIN_RESULT) {
        checkResult(notification.body.toInt32());
    } else if (name == Names::GO_CREAHI) {
        goCreateCharacter();
    } else if (name == Names::GO_CHANNEL) {
        goHall();
    }
}

// --- The login screen --------------------------------------------------------------------------------------------

void LoginMediator::onRegister() {
    // The view must be in the slot before this runs, or its clicks reach nobody. Without a view
    // the mediator still serves the notifications.
    Ref<Sprite> view = uiManager().loginView;
    if (!view) return;
    view->addEventListener(LoginEvent::LOGIN_CLICK, bind(this, &LoginMediator::onLogin));
    view->addEventListener(LoginEvent::REG_CLICK, bind(this, &LoginMediator::onRegisterClick));
}

void LoginMediator::onLogin(LoginEvent& event) {
    // The failure branches below close the indicator. The success branch leaves it open, as the
    // initial data is still to come.
    showBusy();
    loginProxy()->checkPlayer(event.account, event.password, 0);
}

void LoginMediator::onRegisterClick() {
    showBusy();
    sendNotification(Names::SHOW_REG_VIEW);
}

bool LoginMediator::showTip(std::string_view key) { return showText(text(key)); }
bool LoginMediator::showText(const std::string& text) {
    Ref<ILogin> view = uiManager().loginView.as<ILogin>();
    if (view) view->showTip(text);
    return static_cast<bool>(view);
}

// --- Result ------------------------------------------------------------------------------------------------------

void LoginMediator::checkResult(int32_t code) {
    using Codes = ProtocolConstants;
    switch (code) {
    case Codes::SUCCESS:
        countLogin();
        if (QMGameEngine::s().isOpenAvoidAddiction) playerProxy()->startAvoidAddictionTimer();
        // The lobby doesn't open here. That waits for `GO_CHANNEL`, or for `GO_CREAHI` if a
        // character has to be created first.
        loginProxy()->getInitData();
        break;
    case Codes::LOGIN_EOR: refuseLogin("用户名密码错误...", "a_p_error"); break;
    case Codes::LOGIN_REPEAT: refuseLogin("当前玩家已登录...", "l_r_er"); break;
    case Codes::LOGIN_MAX_NUM:
        // Unlike the two cases above, this one uses the return value: without a login screen the
        // alert tells the player.
        if (!refuseLogin("服务器已满...", "sr_full")) QMGameEngine::quitAndAlert(text("serverFullAlert"));
        break;
    case Codes::FAIL: tellAccountFault(LanguageConstants::KEY_AccountInfoError); break;
    case Codes::OVERDUE: tellAccountFault(LanguageConstants::KEY_AccountInfoOverdue); break;
    }
}

bool LoginMediator::refuseLogin(const char* line, std::string_view key) {
    debugLine(line);
    closeBusy();
    return showTip(key);
}

/// Reports a fault in the login data from the portal, the website that publishes the game. The message appears on
/// the login screen, where the player can try again. If there is no login screen, a popup shows the message, and the
/// player has to log in at the portal again.
void LoginMediator::tellAccountFault(std::string_view key) {
    debugLine("其他错误(登录信息过期)...");
    closeBusy();
    // Looked up in `LanguageConstants`, not through `text()`, so the finished text goes to
    // `showText` instead of a key to `showTip`.
    const std::string text = LanguageConstants::getText(key);
    if (!showText(text)) QMGameEngine::quitAndAlert(text);
}

void LoginMediator::goHall() {
    constexpr int32_t adapted = 4, finished = 17;
    // An invited player is sent on by two notifications, in this order, except in the `P_morvane`
    // edition, where he gets the usual home view.
    if (PreLoader::s().isInvite && PreLoader::s().PLATFORM != PlatformConstants::P_morvane) {
        sendNotification(Names::CHANNEL_START_GAME);
        sendNotification(Names::SHOW_CHANNEL_FREE);
    } else {
        sendNotification(Names::MOBILE_SHOW_HOME_VIEW_AFTER_LOGIN);
    }

    // `chaPlayer` must be set by now, as its step is read and changed in place.
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    if (player.tutorialStep >= finished) return;
    if (uiManager().containerView) {
        // Steps below 4 are passed over: a player left at step 2 goes on at 4, one left at step 9
        // stays at 9.
        player.tutorialStep = std::max(player.tutorialStep, adapted);
        startGuide(player.tutorialStep);
    } else {
        // The guide shows the controls of the desktop lobby. In the mobile one it counts as finished, as it would only
        // cover the screen.
        player.tutorialStep = finished;
        // The proxy is told as well as the local player. With the local step at 17, a further call
        // of `goHall` returns at the test above.
        guideProxy()->setGuide(finished);
    }
}

// --- The first character -----------------------------------------------------------------------------------------

void LoginMediator::goCreateCharacter() {
    if (LoadManager::getLoader(LOADER)) startCreation();
    else loadInitFile(ResourceUrl::achi_init_xml());
}

void LoginMediator::loadInitFile(const std::string& url) {
    Ref<BulkLoader> loader = LoadManager::createLoader(LOADER);
    // Both listeners are attached before `start`, so that no outcome can be missed.
    loader->addEventListener(BulkLoader::COMPLETE, bind(this, &LoginMediator::onInitFile));
    loader->addEventListener(BulkLoader::ERROR, bind(this, &LoginMediator::onInitFileError));
    loader->add(url, Value::record({{"id", INIT_FILE}}));
    loader->start();
}

void LoginMediator::onInitFile() {
    try {
        AchievementInitConfig::fill(LoadManager::getXML(LoadManager::getLoader(LOADER), INIT_FILE, true));
    } catch (const Error&) {
        return onInitFileError(); // a file damaged in transit counts as missing
    }
    // Stands outside the `try`, so that an error thrown while the guide opens isn't taken for a
    // damaged file and doesn't cause another download.
    startCreation();
}

/// Loads the file from the backup address, again and again until that succeeds: the player can't go on without the
/// file.
void LoginMediator::onInitFileError() {
    // The failed loader has to go first: the retry creates one under the same name, and
    // `goCreateCharacter` takes a loader found there as a reason not to load.
    LoadManager::removeLoader(LOADER);
    EventLoop::current().after(RETRY_PAUSE,
                               guarded(this, [this] { loadInitFile(ResourceUrl::achi_init_xml_backup()); }));
}

void LoginMediator::startCreation() {
    // `UILoginMediator` answers `DISPOSE_LOGIN_VIEW` by removing this mediator from its manager,
    // so later steps can't count on its being registered.
    sendNotifications(
        {Names::DISPOSE_LOAD_VIEW, Names::DISPOSE_LOGIN_VIEW, Names::DISPOSE_REG_VIEW, Names::DISPOSE_PROGRESS_VIEW});
    startGuide(0);
}

/// Shows the guide above the popups. Only step 0, which asks for a name, lies below the popups, so that questions can
/// be seen.
void LoginMediator::startGuide(int32_t step) {
    const Ref<Sprite> above = step == 0 ? UIManager::s().ALERT_CONTAINER : UIManager::s().MARQUEE_CONTAINER;
    Ref<Sprite> layer = uiManager().tutorialLayer = make<Sprite>();
    // The layer takes the index of `above` and so lands directly beneath it: if `above` was at 5,
    // the layer is now at 5 and `above` at 6.
    if (Ref<Sprite> root = above->parent()) root->addAt(layer, root->indexOf(above));
    layer->add(make<TutorialManager>(step));
}

// Creates the mediator without opening a login screen. It has the same name as the one
// `UILoginMediator` creates, so closing the login screen removes either.
void makeLoginMediator() { LogicMediatorManager::instance().createMediator<LoginMediator>(LoginMediator::NAME); }

} // namespace qm
