#pragma once
#include "sample/Answers.h"
#include "sample/battle/Battle.h"
#include "zgamenet/logicServerData/Servlet.h"

namespace qm::sample {

/// Reads the message of a battle request. Messages whose class can decode bytes are sent as bytes, others as objects.
template <class Message>
Ref<Message> readBattleRequest(const Request& request) {
    if constexpr (requires(ByteArray& bytes) { Message::decode(bytes); }) {
        const Ref<ByteArray> bytes = request.message.bytes();
        if (!bytes) throw FormatError("this request of a battle is bytes");
        bytes->setPosition(0);
        return Message::decode(*bytes);
    } else {
        return request.as<Message>();
    }
}

/// Adds an answer that is called with the player's battle. Requests are ignored if the battle isn't of the class
/// that `answer` takes.
template <class Message, auto answer>
void addBattleRequest(Answers& answers) {
    answers.add(servletOf<Message>(), [](World& world, const Request& request) {
        const Ref<Battle> battle = battleOf(world, request.player);
        const auto call = [&]<class Kind>(void (*handle)(Kind&, const Ref<Player>&, Message&)) {
            if (const Ref<Kind> right = battle.as<Kind>())
                handle(*right, request.player, *readBattleRequest<Message>(request));
        };
        call(answer);
    });
}

} // namespace qm::sample
