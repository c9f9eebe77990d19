#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class PlayerBattleVO;
class RoomVO;
class ScrollListV;
class TextButton;

/// The lists of players on the two sides of the room.
class PlayerListPanel : public BaseObject {
public:
    explicit PlayerListPanel(const Skin& skin) : BaseObject(skin, true, true) {}

    void updatePlayerList(const HashMap<Ref<PlayerBattleVO>>& roomPlayers, const Ref<RoomVO>& currRoom);

    Ref<TextButton> switchButton; // moves the player to the other side
    Ref<ScrollListV> playerListLeft, playerListRight;
    RECORD(PlayerListPanel, (BaseObject), (switchButton, playerListLeft, playerListRight))

protected:
    void built() override;

private:
    void onSwitch();
};

} // namespace qm
