/*
 * Asks the server for a character and handles the two possible answers. A `CreateAchiF` is a
 * refusal, which ends in a toast and the caller's callback. A `LoginRe` means success: it fills
 * the shared `chaPlayer`, and then the initial data is requested and the creation counted, unless
 * the player's time is used up.
 */
#include "mvc/models/achievement/CreateAchiProxy.h"

#include "config/LanManager.h"
#include "constants/CommodityConstants.h"
#include "constants/ProtocolConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/login/OwnPlayer.h"
#include "mvc/models/Notices.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/models/ServerReply.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/loop/Clock.h"
#include "zgamenet/logicServerData/Common.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

namespace {

void tellRefusal(int32_t rlt, const std::string& name) {
    closeBusy();
    if (rlt != ProtocolConstants::NICKNAME_REPEAT) return showToast("c_role_fail");
    showToast("r_n_rep", name);
}

/// Sets how far the player is in the guide of each screen. The first half of the server's list `g` holds the guides'
/// ids, the second half the player's progress in them.
void fillGuides(PlayerVO& player, List<int32_t> g) {
    // Without a list from the server, the six guides with ids 1 to 6 all start at progress 1.
    if (g.empty()) g = {1, 2, 3, 4, 5, 6, 1, 1, 1, 1, 1, 1};
    const int32_t half = g.size() / 2;
    player.g = g;
    // With the 12 default entries, `half` is 6 and the progress values start at index 6. A channel
    // progress of 2 is stored as 3, others unchanged. The entry at `half + 3` isn't read.
    player.channelGuide = g.get(half) == 2 ? 3 : g.get(half);
    player.hallGuide = g.get(half + 1);
    player.roomGuide = g.get(half + 2);
    player.storeGuide = g.get(half + 4);
    player.challengeGuide = g.get(half + 5);
}

void countCreation() {
    const std::string key = PreLoader::s().InnerSID + "." + QMGameEngine::getDay();
    const auto cost = static_cast<double>(Clock::runtimeMs() - PreLoader::s().startTime);
    RuntimeDataCollector::count(Code::CREATED_CHARACTER, key);
    // The time since `startTime` is sorted by limits of 5, 15, 30 and 60 s.
    RuntimeDataCollector::count(Code::inBucket(Code::CREATED_CHARACTER_COST, {5000, 15000, 30000, 60000}, cost), key);
}

} // namespace

void CreateAchiProxy::createAchievement(const std::string& name, const std::string& code,
                                        const Function<void()>& callback) {
    Ref<CreateAchi> request = make<CreateAchi>();
    request->name = name;
    request->amid = PropIDConstants::QM_ROLE;
    request->abc = toInt32(code);
    // One wait covers both classes, so whichever answer comes first ends it and no second handler
    // stays behind. It is set up before the request is sent.
    awaitMessage<CreateAchiF, LoginRe>(guarded(this, [this, name, callback](const Value& reply) {
        if (Ref<LoginRe> login = reply.as<LoginRe>()) return created(*login);
        tellRefusal(reply.as<CreateAchiF>()->rlt, name);
        callback();
    }));
    tellServer(request);
}

void CreateAchiProxy::created(const LoginRe& reply) {
    ZNetManager::s().ServerMsgStackInfo = "LoginRe";
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    fillOwnPlayer(player, reply);
    player.account = loginProxy()->account;
    fillGuides(player, reply.g);
    // Has to come after the player is filled, as it judges by his data. If it returns true,
    // neither the timer nor the loading of initial data starts.
    if (isTimeUsedUp(player)) return;

    if (QMGameEngine::s().isOpenAvoidAddiction) playerProxy()->startAvoidAddictionTimer();
    loginProxy()->getInitData();
    countCreation();
    tellServer(make<NewerGuideStart>());
}

} // namespace qm
