/*
 * Splits the players of a room by team into two scrolling lists, and reports the wish to change
 * sides. `onSwitch` moves nobody itself: the lists change when `updatePlayerList` is called with
 * new data.
 */
#include "mvc/ui/mobileRoom/PlayerListPanel.h"

#include "mvc/events/RoomEvent.h"
#include "mvc/ui/mobileRoom/PlayerItem.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(PlayerListPanel)

namespace {

// Goes with the sizes in `built`: a height of 680 at 110 per row holds six whole rows.
constexpr size_t ROWS = 6; // that show at a time

void showPlayers(ScrollListV& list, std::vector<Value> players) {
    // A slider is optional. With six players it is hidden, with seven it shows.
    if (list.slider) list.slider->setVisible(players.size() > ROWS);
    list.setUserData(Value::list(std::move(players)));
}

} // namespace

void PlayerListPanel::built() {
    for (const auto& list : {playerListLeft, playerListRight}) {
        list->setRender(RenderClass::of<PlayerItem>(), 1, Rect{0, 0, 590, 680}, 580, 110);
        list->setEnableMouseWheel(true);
    }
    switchButton->setLabel("切换阵营");
    switchButton->clickHandler = bind(this, &PlayerListPanel::onSwitch);
}

void PlayerListPanel::updatePlayerList(const HashMap<Ref<PlayerBattleVO>>& roomPlayers, const Ref<RoomVO>&) {
    std::vector<Value> left, right;
    // Each team other than `CONQUEROR` lands on the right, so no player is left out.
    for (const Ref<PlayerBattleVO>& player : roomPlayers.getArray())
        (player->team == PlayerBattleVO::CONQUEROR ? left : right).emplace_back(player);
    showPlayers(*playerListLeft, std::move(left));
    showPlayers(*playerListRight, std::move(right));
}

void PlayerListPanel::onSwitch() { dispatchEvent(make<RoomEvent>(RoomEvent::CHANGE_TEAM, true)); }

} // namespace qm
