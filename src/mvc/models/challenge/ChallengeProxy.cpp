/*
 * Asks the server for the state of the challenge stages and for permission to start one, and
 * passes the answers to callbacks.
 */
#include "mvc/models/challenge/ChallengeProxy.h"

#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "zgamenet/logicServerData/Challenge.h"

namespace qm {

void ChallengeProxy::getChallengeList(const Function<void(ChlgStaR&)>& callback) {
    askServer<ChlgStaR>("GetChallengeState", {}, callback);
}

void ChallengeProxy::startChallenge(int32_t id, const Function<void()>& callback) {
    Ref<ChlgStr> request = make<ChlgStr>();
    request->id = id;
    askServer<ChlgStrR>(request, [callback](ChlgStrR& reply) {
        // On 0 the busy display is left to `callback`, as the start goes on from there. Codes 1
        // and 2 are refusals, each with its own text, and end it here.
        if (reply.rlt == 0) return callback();
        if (reply.rlt > 2) return;
        toastCode(reply.rlt, {"challenge_stagenotopen", "challenge_stagefinished"});
        closeBusy();
    });
}

} // namespace qm
