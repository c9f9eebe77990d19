/*
 * Hands a challenge from the list to whoever listens for its start. The reference stays empty
 * unless the sender passes one to the constructor.
 */
#pragma once
#include "platform/loop/Event.h"

namespace qm {

class ChallengeLevel;

/// The list of challenges.
class ChallengeEvent : public Event {
public:
    static constexpr const char* START_CHALLENGE = "START_CHALLENGE";

    explicit ChallengeEvent(std::string type, bool bubbles = false, bool cancelable = false,
                            Ref<ChallengeLevel> challenge = {})
        : Event(std::move(type), bubbles, cancelable), challenge(std::move(challenge)) {}

    Ref<ChallengeLevel> challenge;
};

} // namespace qm
