/*
 * Sends the login request once the relay connection is up, and turns the reply into the player's
 * record, a refusal notice or the start of character creation. `checkPlayer` keeps the account,
 * password and load time in members, because `sendLogin` may run later from a connection handler.
 * The timer covers only the wait for the connection. After the request, `onLoginMessage` listens
 * until `LoginRe` comes, and `onLoginResult` then announces the outcome, unless a used-up time or
 * a refused version ends the login earlier.
 */
#include "mvc/models/login/LoginProxy.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/ServerConfig.h"
#include "constants/ProtocolConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/login/OwnPlayer.h"
#include "mvc/models/Notices.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/models/ScreenSide.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/core/Text.h"
#include "platform/gpu/GpuContext.h"
#include "platform/gpu/GpuStage.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

// The login up to its result. What follows a successful login is in LoginProxyLobby.cpp.
namespace qm {

namespace {

constexpr int EXPIRE_TIME = 30000; // ms
constexpr int32_t VERSION_REFUSED = 123;

// The platform is this client's own in both uses, so the inviter's id in `sendLogin` also gets the
// platform of the invited player.
Ref<UserID> userId(const std::string& account) {
    Ref<UserID> id = make<UserID>();
    id->pf = PreLoader::s().PLATFORM;
    id->aid = account;
    return id;
}

/// Returns the step of the guide that a new player has reached, from the server's list: a single entry is that step,
/// several entries mean that the guide is finished.
int32_t tutorialStep(const List<int32_t>& steps) {
    constexpr int32_t first = 4, finished = 17;
    if (steps.empty()) return 0;
    // A single entry below 4 is raised to 4: {2} gives 4 and {9} gives 9, while {4, 5} gives 17.
    return steps.size() == 1 ? std::max(steps.at(0), first) : finished;
}

void applyLimits(const List<Ref<SL>>& bought) {
    for (const Ref<SL>& entry : bought.items()) {
        Ref<CommodityVO> goods = PropConfig::instance().getCommodity(entry->id);
        // Goods with a limit of 0 or less are not marked. With a limit of 3, a bought count of 3
        // or more sets the flag; a count of 2 leaves it as it was.
        if (goods && goods->limitBuyNum() > 0 && goods->limitBuyNum() <= entry->num) goods->canntBuy = true;
    }
}

std::string gpuDriver() {
    // The stage and its context can both be null, so each is checked before the driver text is
    // read.
    const Ref<GpuStage>& stage = QMGameEngine::s().gpuStage;
    return stage && stage->context() ? toLower(stage->context()->driverText()) : "";
}

} // namespace

// --- Request -----------------------------------------------------------------------------------------------------

void LoginProxy::checkPlayer(const std::string& name, const std::string& password, int32_t loadTime) {
    account = ServerConfig::appendStateServerId(name);
    password_ = {password};
    loadTime_ = loadTime;
    isExpire_ = true;

    // A repeated call must drop the earlier timer: `isExpire_` is true again, so its expiry would
    // cut the new attempt short.
    stopTimer();
    timer_ = make<Timer>(EXPIRE_TIME, 1);
    timer_->addEventListener(Timer::TIMER, bind(this, &LoginProxy::onExpired));
    timer_->start();

    if (ZNetManager::instance().checkCurZNetConnection()) sendLogin();
    else QMGameEngine::regZNetInitSucHandler(bind(this, &LoginProxy::sendLogin));
}

void LoginProxy::onExpired() {
    stopTimer();
    // `sendLogin` clears the flag, so the notice goes out only while the connection is still
    // awaited.
    if (isExpire_) sendNotification(Names::EXPIRE_CONNECT);
}

void LoginProxy::stopTimer() {
    if (timer_) timer_->stop();
    timer_ = nullptr;
}

void LoginProxy::sendLogin() {
    debugLine("玩家开始登录...");
    sendNotification(Names::SHOW_PROGRESS_VIEW, 98);
    stopTimer();
    isExpire_ = false;

    const auto& hub = QMGameEngine::s();
    Ref<PlayerLogin> request = make<PlayerLogin>();
    request->pID = userId(account);
    request->p2pID = ZNetManager::instance().selfZAddr();
    // The password moves into the request and leaves the member empty, so another login needs
    // `checkPlayer` to set it again.
    request->pwd = std::exchange(password_, {});
    request->s = hub.PlatformParams;
    request->v = PreLoader::VERSION;
    request->os = PreLoader::s().osVersion;
    request->lt = loadTime_;
    request->isMc = PreLoader::s().isMC;
    request->isIT = PreLoader::s().isInvite;
    request->ivtId = userId(hub.inviterId);
    request->cm = hub.fcm;

    // The handler is registered before the request goes out, so that a quick reply is not missed.
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &LoginProxy::onLoginMessage));
    tellServer(request);
}

// --- Result ------------------------------------------------------------------------------------------------------

/// Stays registered until `LoginRe` comes. For a new account, that only comes after its character has been created.
void LoginProxy::onLoginMessage(const Value& message) {
    if (message.is<LoginRe>()) onLoginResult(message.as<LoginRe>());
    else if (message.is<GoCreAchiRe>()) onNoCharacter(*message.as<GoCreAchiRe>());
}

void LoginProxy::onLoginResult(const Ref<LoginRe>& reply) {
    ZNetManager::s().ServerMsgStackInfo = "LoginRe";
    debugLine("服务端返回登录信息");
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &LoginProxy::onLoginMessage));

    // `loggedIn` runs only for a success. If it returns false, no `LOGIN_RESULT` is sent, which
    // keeps a minor without time left out of the lobby.
    if (reply->rlt == ProtocolConstants::SUCCESS && !loggedIn(reply)) return;
    if (reply->rlt == VERSION_REFUSED) return QMGameEngine::quitAndAlert(text("reelVersionError"));

    auto& hub = QMGameEngine::s();
    // A refused login makes no record, but code such as `player()` in PlayerProxy.cpp dereferences
    // the hub's one without a check, so an empty record stands in.
    if (!hub.chaPlayer) hub.chaPlayer = make<PlayerVO>();
    hub.showActEver = toolProxy()->getShowAct();
    hub.showBrowserPromptEver = toolProxy()->getShowBrowserPrompt();
    applyLimits(reply->limits);
    sendNotification(Names::LOGIN_RESULT, reply->rlt);
}

bool LoginProxy::loggedIn(const Ref<LoginRe>& reply) {
    debugLine("登录成功...");
    sendNotification(Names::SHOW_PROGRESS_VIEW, 99);
    loginResult = reply;

    chaPlayer = make<PlayerVO>();
    fillOwnPlayer(*chaPlayer, *reply);
    // `fillOwnPlayer` leaves the account, the platform and the guide steps to its caller.
    chaPlayer->account = account;
    chaPlayer->platform = PreLoader::s().PLATFORM;
    chaPlayer->tutorialStep = tutorialStep(reply->g);
    chaPlayer->storeGuide = 5;
    // The checker works on the hub's record and not on this member, so the hub must get the record
    // before the first tick.
    playerProxy()->startBuffChecker();
    QMGameEngine::s().chaPlayer = chaPlayer;
    QMGameEngine::s().slt = reply->slt;

    // The check comes after `fillOwnPlayer`, as it needs the time online from the reply. If the
    // time is used up, the server is told before the login ends here.
    if (!isTimeUsedUp(*chaPlayer)) return true;
    Ref<ILR> notice = make<ILR>();
    notice->result = 1;
    tellServer(notice);
    return false;
}

void LoginProxy::onNoCharacter(const GoCreAchiRe& reply) {
    QMGameEngine::s().creationCode = reply.abc;
    RuntimeDataCollector::count(Code::ROOKIE_GPUSTAGE_RENDER_MODE, PreLoader::s().InnerSID + "." + gpuDriver());
    makeLoginMediator();
    sendNotification(Names::GO_CREAHI);
}

} // namespace qm
