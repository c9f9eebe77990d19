#pragma once
#include "mvc/ui/ladder/MemberCard.h"

namespace qm {

class PlayerBattleVO;

/// A place in a ladder team. Its buttons send bubbling events: "CHECK" (`FriendEvent`), "KICK_CLICK" and "INVITE_CLICK"
/// (`LadderEvent`).
class MorvaneTeamPlayerItem : public MemberCard {
public:
    using MemberCard::MemberCard;

    /// `isHost`: the player leads the team. A null `player` empties the place.
    void initData(const Ref<PlayerBattleVO>& player, bool isHost);
    void addPlayer(const Ref<PlayerBattleVO>& player, bool isHost);
    void removePlayer();
    void setReady(int32_t status);
    const Ref<PlayerBattleVO>& player() const { return player_; }

protected:
    void built() override;

private:
    void onPlayer();
    Ref<PlayerBattleVO> player_;
};

} // namespace qm
