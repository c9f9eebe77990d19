#pragma once

namespace qm {

/// What a player can accept while he is in a room, a team or a squad. `MODE`: a game mode that an activity's button
/// opens.
enum class Accepted { COMPETITION, LADDER_TEAM, SQUAD, MODE };

/// Ends all that the player is in, because he can only be in one thing at a time: his room and its hall, his search and
/// team on the ladder, his squad and its search. They end on the server, in the models and on the screen; only the
/// lobby's frame stays open.
///
/// Call it when the player accepts a competition's call, once he has left a running battle; for an invitation, when the
/// server has let him in, before the model stores the new team or squad. If the server refuses, nothing ends except his
/// own search on the ladder, which `LadderProxy::endOwnSearch` has cancelled before the request.
void leaveAllElse(Accepted accepted);

} // namespace qm
