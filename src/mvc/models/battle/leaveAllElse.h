#pragma once

namespace qm {

/// What a player can accept while he is in something else; `MODE` is the one that an activity leads to.
enum class Accepted { COMPETITION, LADDER_TEAM, SQUAD, MODE };

/// A player is in one thing at a time. This ends all others: his room and its hall, his search on the ladder, its team, and
/// his squad with its search; on the server, in the models and on the screen. The lobby's frame stays for what comes.
///
/// Whatever can be accepted calls it: a competition's call with the answer yes, once a running battle is left; an
/// invitation when the server has let him in, before the model takes over the new thing. A refused one changes nothing,
/// apart from his own search, which `LadderProxy::endOwnSearch` ends before he asks.
void leaveAllElse(Accepted accepted);

} // namespace qm
