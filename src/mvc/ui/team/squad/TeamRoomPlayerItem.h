#pragma once
#include "mvc/ui/ladder/MemberCard.h"

namespace qm {

struct SdMBcIf;

/// A place in the squad's room. Its buttons send "KICK_CLICK" and "INVITE_CLICK" (`TeamEvents`).
class TeamRoomPlayerItem : public MemberCard {
public:
    using MemberCard::MemberCard;

    void initData(const Ref<SdMBcIf>& member); // null empties the place
    void addPlayer(const Ref<SdMBcIf>& member);
    void removePlayer();
    const Ref<SdMBcIf>& player() const { return _player; }

    void setHost(bool on); // true: the user himself leads the squad, and may kick others
    bool host() const { return _host; }
    void setReady(int32_t status);
    void updateWeapon(const std::string& weapon); // of the player's own figure
    void setDisable(bool on);                     // true: the place doesn't exist, as in squads of three
    bool disable() const { return _disable; }

    Ref<Sprite> lock;
    RECORD(TeamRoomPlayerItem, (MemberCard), (lock))

protected:
    void built() override;

private:
    bool isOwn() const;
    Ref<SdMBcIf> _player;
    bool _host = false, _disable = false;
};

} // namespace qm
