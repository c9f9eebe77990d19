#pragma once
#include "sample/World.h"

namespace qm::sample {

/// The customer service, which takes forms over the web and answers each question after a while.
struct Tickets {
    static constexpr double ANSWERS_AFTER = 5000; // ms
    /// The player's, with what has come in and what is answered by now.
    static std::vector<Ticket>& of(World& world, Player& player);
};

} // namespace qm::sample
