#pragma once
#include "platform/core/List.h"

namespace qm {

class RoomVO;

// What models ask of the screens above them, where a notification can't say it. Each body stands with the mediator that
// does it.

// --- Mediators that listen before their screen opens -------------------------------------------------------------
void makeLoginMediator();
void makeReInviteMediator(); // a ladder team's invitation
void makeChallengeResultMediator();

// --- The desktop lobby -------------------------------------------------------------------------------------------
bool hasDesktopLobby(); // it has been shown
/// While an unfinished battle is entered, it takes no clicks.
void lockLobby(bool locked);
void showRooms(const List<Ref<RoomVO>>& rooms); // in its hall
/// On the ladder's screens nobody searches any more, and the lobby is free again.
void showSearchEnded();

} // namespace qm
