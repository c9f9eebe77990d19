#pragma once
#include "sample/Answers.h"
#include "sample/Clans.h"

namespace qm::sample {

/// Answers a request about clans with the result code that `act` returns, or with a refusal set by a test or a demo.
/// `act` may write more into the reply.
template <class Reply, class Act>
void answerClan(World& world, const Request& request, const char* servlet, const Act& act) {
    const Ref<Reply> reply = make<Reply>();
    const std::optional<int32_t> refusal = world.refusal(servlet);
    if (refusal) reply->st = *refusal;
    else if constexpr (requires { act(*reply); }) reply->st = act(*reply);
    else reply->st = act();
    request.reply(reply);
}

} // namespace qm::sample
