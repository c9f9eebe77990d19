// The lobby's start: who plays on which server, the models and screens, the first relay connection and its notices.
#include "battle/protocol/QMThreadProxy.h"
#include "config/LanManager.h"
#include "config/ServerConfig.h"
#include "constants/BannerConstants.h"
#include "constants/GameStateConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/load/LoadCommand.h"
#include "mvc/models/ProxyStartupCommand.h"
#include "mvc/ui/UIStartupCommand.h"
#include "platform/data/Json.h"
#include "platform/services/LocalStorage.h"
#include "platform/services/Random.h"
#include "platform/services/UrlLoader.h"
#include "startup/Edition.h"
#include "startup/LoaderParameters.h"
#include "zgamenet/logicServerData/Chat.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

// --- Who plays ---------------------------------------------------------------------------------------------------

std::string QMGameEngine::randomStr(int32_t length) { return Random::secureToken(length); }

namespace {

/// Login parameters of a guest: an id of his own, the same at every start while there is local storage.
Value guest(std::string_view key, const std::string& newId) {
    // The new id stands only when local storage is off or holds nothing under the key. A stored
    // one replaces it.
    std::string id = newId;
    if (PreLoader::s().sharedState) {
        auto record = LocalStorage::open("qm_noreg");
        if (record->has(key)) {
            id = record->get(key).toText();
        } else {
            // The id is flushed at once, so that the next start finds it in the branch above and
            // the guest stays the same.
            record->set(key, id);
            record->flush();
        }
    }
    return Value::record({{"id", id}});
}

} // namespace

// Stands in for `edition.readLogin()` when the program was opened by an invitation. The player is
// a guest whose id is kept under "Tourist", and the numbers of hall, room and channel come with
// the inviter's id from the loader parameters.
void QMGameEngine::receiveInviteInfo() {
    s().PlatformParams = guest("Tourist", "Tourist" + randomStr());
    s().hallid = LoaderParameters::integer("hallid");
    s().roomid = LoaderParameters::integer("roomid");
    s().channeltype = LoaderParameters::integer("channeltype");
    s().inviterId = LoaderParameters::text("inviterid");
}

// The invitation's half of choosing a server. The backup address comes from the parameter
// "resbackup" here, while the ordinary start takes `ServerConfig::backupRoot()`. The edition's
// login isn't read, so the guest set by `receiveInviteInfo` remains.
void QMGameEngine::invitePlatformInit() {
    ServerConfig::s().res_url_backup = LoaderParameters::address("resbackup");
    const Edition& edition = Edition::of(PreLoader::s().PLATFORM);
    edition.logName();
    edition.chooseServer(_serverConfig);
}

// --- The lobby ---------------------------------------------------------------------------------------------------

void QMGameEngine::_startMvcCore() {
    // Both branches settle the login parameters, the backup address and the server. That has to be
    // done before `initZNet` below, which connects to an address out of `ServerConfig`.
    if (PreLoader::s().isInvite) {
        receiveInviteInfo();
        invitePlatformInit();
    } else {
        ServerConfig::s().res_url_backup = ServerConfig::backupRoot();
        const Edition& edition = Edition::of(PreLoader::s().PLATFORM);
        edition.readLogin();
        // This comes after `readLogin`, so for this edition the guest's record is what ends up in
        // `PlatformParams`.
        if (edition.id == PlatformConstants::NOREG_TEST)
            s().PlatformParams = guest("sysranid", "sysran_" + randomStr());
        edition.chooseServer(_serverConfig);
    }

    ApplicationFacade& facade = ApplicationFacade::getInstance();
    // The three commands are registered as factories before `startup()`, so that they can be found
    // for whatever it sends.
    facade.registerCommand(ApplicationFacade::STARTUP_MANAGER, [] { return make<ProxyStartupCommand>(); });
    facade.registerCommand(ApplicationFacade::STARTUP_UI, [] { return make<UIStartupCommand>(); });
    facade.registerCommand(ApplicationFacade::STARTUP_LOAD, [] { return make<LoadCommand>(); });
    facade.startup();
    s().gameState = GameStateConstants::ModuleState;
    // This stays last: with an empty channel list `onZNetInitFail` runs inside this very call,
    // when commands and `gameState` have to be in place already.
    initZNet();
}

// --- The first relay connection ----------------------------------------------------------------------------------

namespace {
// Counts an event under the session id and the day, joined by a dot, so that attempts, successes
// and failures can be compared day by day.
void countToday(Code::Id event) {
    RuntimeDataCollector::count(event, PreLoader::s().InnerSID + "." + QMGameEngine::getDay());
}
} // namespace

// Makes one attempt, with the first channel address only. It ends in `onZNetInitSuc` or
// `onZNetInitFail`, and the attempt is counted before either of them.
void QMGameEngine::initZNet() {
    countToday(Code::TRY_CONNECT_ZSERVER);
    ServerConfig::s().mainZServerId = ServerConfig::ladderMainZServerId;
    const auto& channels = ServerConfig::s().channel_server_urls;
    // `front()` of an empty list would be undefined, so having no address counts as a failed
    // connection.
    if (channels.empty()) return onZNetInitFail();
    ZNetManager::instance().initStateServerChannelZNet(channels.front(), bind(this, &QMGameEngine::onZNetInitSuc),
                                                       bind(this, &QMGameEngine::onZNetInitFail));
}

// Runs what had to wait for the connection. The handler of the server's time is registered before
// the time is asked for, so that the answer finds it. The functions in `znetInitFuncs` come last,
// when both handlers are there. Each is copied before its call, because a function that adds
// another may make the list move its elements while it is still running.
void QMGameEngine::onZNetInitSuc(const Ref<ZChannelNetConnection>&) {
    countToday(Code::CONNECT_ZSERVERS_SUC);
    ZNetManager::instance().registerServerNotifyHandler(&QMGameEngine::handleServerTime);
    reqServerTime();
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &QMGameEngine::handleBannerData));
    // By index: one of them may add another, which runs too.
    for (size_t i = 0; i < s().znetInitFuncs.size(); ++i) Function<void()>(s().znetInitFuncs[i])();
}

// Reached from a failed connection and from an empty channel list alike. The logic thread is
// ended, and no further address is tried.
void QMGameEngine::onZNetInitFail() {
    countToday(Code::CONNECT_ZSERVERS_FAIL);
    QMThreadProxy::terminateLogicThread();
}

// --- Notices of the server ---------------------------------------------------------------------------------------

void QMGameEngine::handleBannerData(const Value& message) {
    // The type of the message picks the branch, and a type without a branch is ignored. Most
    // branches only pass the content on as a notification, so that the views needn't know the
    // connection.
    auto send = [](const char* name, const Value& body) { sendNotification(name, body); };
    auto enter = [] { ZNetManager::s().ServerMsgStackInfo = "Banner"; };

    if (message.is<Banner>()) {
        enter();
        // A banner message may carry several entries. Each one that isn't null becomes a
        // notification of its own, with its text built from type, name and value.
        message.as<Banner>()->b.each([&](const Ref<BannerI>& one) {
            if (one)
                send(Names::SINGLE_MARQUEE_MESSAGE, BannerConstants::getBannerText(one->t, one->n, toText(one->v)));
        });
    } else if (message.is<GMSysMsgCreate>()) {
        // Only messages with this `tp` go on to the marquee. Others return before `enter()`, so
        // they leave `ServerMsgStackInfo` as it was.
        constexpr int32_t inMarquee = 2;
        if (message.as<GMSysMsgCreate>()->tp != inMarquee) return;
        enter();
        send(Names::MULTIPLE_MARQUEE_MESSAGE, message);
    } else if (message.is<GMSysMsgCancle>()) {
        // There is no test of `tp` here, so a cancellation is passed on even when the message it
        // belongs to was dropped above.
        enter();
        send(Names::CANCLE_MULTIPLE_MARQUEE_MESSAGE, message);
    } else if (message.is<MSNl>()) {
        // Ends the session with an alert instead of notifying the views.
        quitAndAlert(text("repeatLoginAlert"));
    } else if (message.is<WldMsg>()) {
        send(Names::SYSTEM_CHAT_BC, message);
    }
}

// --- Minors ------------------------------------------------------------------------------------------------------

/// Some regions ask for a reminder of the time played. Until it is known where the player is, it stays on.
void QMGameEngine::closeAddiction() {
    auto loader = make<UrlLoader>();
    auto failed = [] { debugLine("\n获取地区位置失败"); };
    loader->addEventListener(UrlLoader::COMPLETE, guarded(this, [this](Event& event) {
                                 getAreaHandler(event.target.as<UrlLoader>()->text());
                             }));
    // Both kinds of error only write a debug line. `isOpenAvoidAddiction` keeps the value it had,
    // as it is changed in `getAreaHandler` alone.
    loader->addEventListener(UrlLoader::IO_ERROR, failed);
    loader->addEventListener(UrlLoader::SECURITY_ERROR, failed);
    loader->load(ServerConfig::WHOIS_SERVER_URL());
}

// The name is compared whole and with its case: "Beijing" leaves the reminder on, while "beijing"
// or "Tianjin" turns it off.
void QMGameEngine::getAreaHandler(const std::string& answer) {
    const std::string region = json::parse(answer)["regionName"].toText();
    s().isOpenAvoidAddiction = region == "Beijing" || region == "Shanghai";
}

} // namespace qm
