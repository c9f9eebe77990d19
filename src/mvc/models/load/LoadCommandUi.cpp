// The last stage: the bundles of the interface, and what follows the loading.
#include "config/ResourceUrl.h"
#include "constants/AssetsConstants.h"
#include "constants/LoadConstants.h"
#include "constants/PlatformConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "loading/FileCacherManager.h"
#include "loading/LoadManager.h"
#include "loading/RenderSide.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/load/LoadCommand.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/ScreenSide.h"
#include "platform/gpu/Bitmap.h"
#include "platform/loop/Clock.h"
#include "uikit/Font.h"
#include "uikit/manager/FontsManager.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

namespace {

// Says in which sessions a bundle is loaded; invited means only if PreLoader's isInvite is set.
enum class When { always, invited, never };
// The condition is kept separately for the two roots because they differ for some bundles:
// train_ui always comes from the main root, but from the backup only for invited players.
struct UiBundle {
    std::string_view id;
    std::string (*url)();
    std::string (*backupUrl)();
    When main = When::always, backup = When::always;
};
// The table needs functions without parameters, while getLogo takes one, hence these two wrappers.
std::string logo() { return ResourceUrl::getLogo(""); }
std::string logoBackup() { return ResourceUrl::getLogo_backup(""); }

using U = ResourceUrl;
// resUI2 is loaded only when the stage is repeated from the backup root. BATTLE_RESULT_XML is also
// the id of a file in the CONFIG stage; the two don't collide because each stage has its own
// loader.
constexpr UiBundle BUNDLES[] = {
    {"resUI3", &U::evil_ui, &U::evil_ui_backup},
    {"resUI1", &U::inBattle_ui, &U::inBattle_ui_backup},
    {"resUI2", &U::morvane_ui, &U::morvane_ui_backup, When::never},
    {AssetsConstants::RES_UI_KEY, &U::common_ui, &U::common_ui_backup},
    {"localReel", &U::local_ui, &U::local_ui_backup},
    {AssetsConstants::BATTLE_RESULT_XML, &U::battleResult_ui, &U::battleResult_ui_backup},
    {"logo", &logo, &logoBackup},
    {"icon", &U::icon, &U::icon_backup},
    {"font", &U::font_ui, &U::font_ui_backup},
    {"weaponKillIcon", &U::weaponKillIcon, &U::weaponKillIcon_backup, When::invited, When::invited},
    {"train_ui", &U::train_ui, &U::train_ui_backup, When::always, When::invited},
    {"MobileUi", &U::mobile_ui, &U::mobile_ui_backup},
};

void cutFonts() {
    Font::fill([](const std::string& symbol) {
        // The strips lie in the RES_UI_KEY bundle, so this works only once the UI stage has
        // loaded. An empty bitmap is turned into a null reference for Font::fill.
        Ref<Bitmap> strip = LoadManager::getBitmapByClass("ui", symbol, std::string(AssetsConstants::RES_UI_KEY));
        return strip->empty() ? Ref<Bitmap>() : strip;
    });
    FontsManager::registerEmbedFont("微软简综艺", "artFont");
    FontsManager::registerEmbedFont("Microsoft YaHei", "artFont1");
}

} // namespace

void LoadCommand::addBundles() {
    // All bundles weigh the same, so progress follows their number and not their size.
    constexpr int32_t weight = 1656;
    for (const UiBundle& bundle : BUNDLES) {
        // Of the 12 bundles, a player without an invitation gets 10 from the main root, without
        // resUI2 and weaponKillIcon, and 10 from the backup, without weaponKillIcon and train_ui.
        When when = backup_ ? bundle.backup : bundle.main;
        if (when == When::never || (when == When::invited && !PreLoader::s().isInvite)) continue;
        const Value options = Value::record(
            {{"id", bundle.id}, {"maxTries", LoadConstants::CDN_MAX_TRIES}, {"weight", weight}, {"type", "cache"}});
        if (backup_) loader_->add(bundle.backupUrl(), options);
        else FileCacherManager::instance().addTaskToLoader(loader_, bundle.url(), options);
    }
}

void LoadCommand::readBundles() {
    // Passes the loader on, because the game keeps taking graphics from it. From here on loader_
    // is null, so detach and onError must not run any more; onComplete has already removed the
    // handlers and stopped the timer.
    RenderSide::s().assets->setUiLoader(std::exchange(loader_, {}));
    cutFonts();
    int32_t seconds = toInt32(double(Clock::runtimeMs() - startTime_) / 1000);
    countLoadTime(seconds);
    debugLine("加载UI资源完成");
    goOn(seconds);
}

void LoadCommand::countLoadTime(int32_t seconds) const {
    const std::string& server = PreLoader::s().InnerSID;
    // Counts the load time by range together with the hour; the count below records the finished
    // loading itself, by day.
    RuntimeDataCollector::count(Code::inBucket(Code::UICONFIG_RES_LOAD_COST, {5, 15, 30, 60, 120, 240}, seconds),
                                server + "." + QMGameEngine::getHour());
    RuntimeDataCollector::count(Code::UI_RES_LOAD_COMLETE, server + "." + QMGameEngine::getDay());
}

// There are three outcomes: the test editions get the download view, known editions and invited
// players go to the login, and for any other edition nothing more happens. An invitation takes
// precedence over the edition.
void LoadCommand::goOn(int32_t seconds) {
    using P = PlatformConstants;
    int32_t edition = PreLoader::s().PLATFORM;
    bool invited = PreLoader::s().isInvite;
    if (!invited && (edition == P::REG_TEST || edition == P::PLAYER_TEST)) {
        sendNotification(Names::SHOW_PROGRESS_VIEW, 100);
        sendNotification(Names::SHOW_DOWNLOADCONTROL_VIEW); // leads on to the login
        sendNotification(Names::DISPOSE_PROGRESS_VIEW);
        return;
    }
    // Relies on the numeric order of the constants, so a new edition is known only if its value
    // lies between P_kelvo and P_lorimer.
    bool known = edition == P::NOREG_TEST || (edition >= P::P_kelvo && edition <= P::P_lorimer);
    if (!invited && !known) return;
    // An invited player is looked up by the id in PlatformParams even on the two editions that
    // otherwise use PlayerID.
    bool byPlayerId = !invited && (edition == P::P_590 || edition == P::P_lumiq);
    const auto& hub = QMGameEngine::s();
    sendNotification(Names::SHOW_LOAD_VIEW);
    makeLoginMediator();
    auto login = model<LoginProxy>();
    login->checkPlayer(byPlayerId ? hub.PlayerID : hub.PlatformParams["id"].toText(), "", seconds);
}

} // namespace qm
