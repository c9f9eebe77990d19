/*
 * Loads the player's achievements on request and reacts to new ones that the server announces.
 * Both paths also write the server's figure into `achiIntegral` of the shared `chaPlayer`, which
 * must therefore exist before a message comes.
 */
#include "mvc/models/achievement/AchiProxy.h"

#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/ServerReply.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Achi.h"

namespace qm {

void AchiProxy::getPlayerAchis(const Function<void()>& callback) {
    askServer<GetAchiRe>("GetAchievementInfo", {}, guarded(this, [this, callback](GetAchiRe& reply) {
                             ZNetManager::s().ServerMsgStackInfo = "getPlayerAchis";
                             for (const Ref<Achi>& achievement : reply.achi.items())
                                 if (achievement) achis.push(toText(achievement->id), achievement);
                             QMGameEngine::s().chaPlayer->achiIntegral = reply.p;
                             callback();
                         }));
}

void AchiProxy::regComplete() {
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &AchiProxy::completeAchi));
}

void AchiProxy::completeAchi(const Value& result) {
    Ref<CpAchiRe> completed = result.as<CpAchiRe>();
    // The handler isn't limited to one class of message; the cast gives null for others.
    if (!completed) return;
    ZNetManager::s().ServerMsgStackInfo = "completeAchi";
    QMGameEngine::s().chaPlayer->achiIntegral = completed->pt;
    // The tip gets only the first id, or an empty value if the list has none.
    sendNotification(Names::SHOW_ACHI_TIP, completed->id.empty() ? Value() : Value(completed->id.at(0)));
}

} // namespace qm
