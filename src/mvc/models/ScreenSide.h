#pragma once
#include "platform/core/List.h"

namespace qm {

class RoomVO;

// Functions by which models call the code of screens, where a notification wouldn't do. Each is defined beside the
// mediator that does the work.

// --- Mediators that listen before their screen opens -------------------------------------------------------------
void makeLoginMediator();
void makeReInviteMediator(); // shows invitations into ladder teams
void makeChallengeResultMediator();

// --- The desktop lobby -------------------------------------------------------------------------------------------
bool hasDesktopLobby(); // whether the desktop lobby has been shown in this run
/// Makes the lobby ignore clicks while the player enters an unfinished battle.
void lockLobby(bool locked);
void showRooms(const List<Ref<RoomVO>>& rooms); // in the desktop lobby's hall
/// Makes the ladder's screens show that the search for a match is over, and unlocks the menu.
void showSearchEnded();

} // namespace qm
