#pragma once
#include "platform/core/Function.h"

#include <string>

namespace qm {

class PlayerBattleVO;
struct ChannelServerUrls;
struct LdBgnRe;
struct LdBgnReI;

// The way into a battle on a server, whatever it is fought for: join it, fill the room model from the answer, and
// `startBattle`. `joinBattle` doesn't handle the answer, `LdBgnRe`: the calling model listens for it.

/// Connects to the battle's server and asks to be let in. `entry`: the id that the player was given for this battle.
/// `onJoin` is called once the server is connected, before the request. `onFail` is called if the server can't be
/// reached, refuses, doesn't answer for 30 s or names no participants; by then, requests go to the lobby's server
/// again. `reached` is as in `failToJoin`.
void joinBattle(const ChannelServerUrls& server, int32_t entry, const Function<void()>& onJoin,
                const Function<void(bool reached)>& onFail);
/// Gives up the join in progress, and calls its `onFail`. `reached`: the client has connected to the battle's server,
/// but couldn't make the new connection the one that battles use.
void failToJoin(bool reached = false);

/// Whether a join waits for the battle to begin.
bool isJoining();

/// Takes the battle's settings over into the room model's room, which is made if there is none, and hands each
/// participant to `add`. Throws when there is nobody.
void fillRoom(const LdBgnRe& begins, const Function<void(const LdBgnReI&)>& add);

/// Makes a participant from the server's record, or updates `known` if given. If he is this client's own player, adds
/// what the record lacks, such as his spray paint.
Ref<PlayerBattleVO> participant(const LdBgnReI& record, const Ref<PlayerBattleVO>& known = {});
/// Adds a latecomer to the running battle, and announces him in the chat. The room model must already hold him.
void joinLate(const LdBgnReI& record, const std::string& name);

} // namespace qm
