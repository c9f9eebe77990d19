#pragma once

namespace qm {

/// What a player can accept or choose while he is in a room, a team or a squad. `MODE`: a game mode, chosen by a
/// button on the page of an activity.
enum class Accepted { COMPETITION, LADDER_TEAM, SQUAD, MODE };

/// Takes the player out of whatever he is in, because he can only be in one thing at a time: his room and its hall, his
/// search and team on the ladder, his squad and its search. All of these end on the server, in the models and on the
/// screen. Only the lobby's frame stays open.
///
/// When to call it:
/// - for a competition, when the player accepts. If he is in a battle, he must leave the battle first.
/// - for an invitation into a team or squad, when the server has let him in, but before the model stores the new team
///   or squad. If the server refuses, he has only lost his own search on the ladder, which `LadderProxy::endOwnSearch`
///   cancels before the server is asked.
/// - for a game mode, before its screen opens.
void leaveAllElse(Accepted accepted);

} // namespace qm
