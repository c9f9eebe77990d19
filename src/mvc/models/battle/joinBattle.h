#pragma once
#include "platform/core/Function.h"

#include <string>

namespace qm {

class PlayerBattleVO;
struct ChannelServerUrls;
struct LdBgnRe;
struct LdBgnReI;

// The way into a battle on a server, whatever it is fought for: join it, fill the room model from the answer, and
// `startBattle`. A model that takes this way listens for `LdBgnRe` itself.

/// Moves to the battle's server and asks to be let in by the entry that the player was given. `onJoin` is called in
/// between. `onFail` hears that the server is out of reach, refuses, is silent for 30 s or has nobody in the battle;
/// requests go to the lobby's server again by then. `reached` is as in `failToJoin`.
void joinBattle(const ChannelServerUrls& server, int32_t entry, const Function<void()>& onJoin,
                const Function<void(bool reached)>& onFail);
/// Ends a join as failed, and calls its `onFail`. `reached`: the server was connected, but couldn't be switched to.
void failToJoin(bool reached = false);

/// Takes the battle's settings over into the room model's room, which is made if there is none, and hands each
/// participant to `add`. Throws when there is nobody.
void fillRoom(const LdBgnRe& begins, const Function<void(const LdBgnReI&)>& add);

/// Makes a participant from the server's record, and adds what only this client knows of its own player. When `known`
/// is given, it is filled instead of a new one.
Ref<PlayerBattleVO> participant(const LdBgnReI& record, const Ref<PlayerBattleVO>& known = {});
/// Brings a player into the running battle, whom the room model must have by then. The chat names him.
void joinLate(const LdBgnReI& record, const std::string& name);

} // namespace qm
