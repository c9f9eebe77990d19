#pragma once
#include "sample/World.h"

namespace qm::sample {

/// The customer service, which takes forms over the web and answers each question after a while.
struct Tickets {
    static constexpr double ANSWERS_AFTER = 5000; // ms
    /// Returns a player's questions, with all messages and answers up to now.
    static std::vector<Ticket>& of(World& world, Player& player);
};

} // namespace qm::sample
