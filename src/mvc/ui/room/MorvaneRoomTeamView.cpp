/*
 * Lays out one team's players as rows, one below the other, over a transparent area that catches
 * clicks beside them. An update replaces the rows instead of changing them.
 */
#include "mvc/ui/room/MorvaneRoomTeamView.h"

#include "mvc/ui/room/MorvaneRoomItemView.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/Graphics.h"
#include "uikit/display/event/ListEvents.h"

namespace qm {

MorvaneRoomTeamView::MorvaneRoomTeamView(const Ref<RoomVO>& room, int count, double gap, int32_t team, double width,
                                         double height)
    : listIndex(team), _room(room), _items(static_cast<size_t>(count)), _gap(gap), _area(make<Sprite>()) {
    _area->name = "area";
    // Drawn with an alpha of 0: invisible, but still there to be clicked. It is added before any
    // row, so it lies beneath them.
    _area->graphics().fill(0, 0);
    _area->graphics().rect({0, 0, width, height});
    add(_area);
    _area->addEventListener("click", bind(this, &MorvaneRoomTeamView::onArea));
}

void MorvaneRoomTeamView::updateLists(const Players& players) {
    _data = players;
    // Stops at the shorter of the two, so players beyond the last place get no row.
    for (size_t i = 0; i < std::min(_data.size(), _items.size()); ++i) {
        if (const auto old = std::exchange(_items[i], nullptr)) old->dispose();
        if (!_data[i]) continue;
        _items[i] = make<MorvaneRoomItemView>(_data[i], _room, listIndex, static_cast<int32_t>(i));
        _items[i]->name = "player" + toText(i);
        // With a gap of 50, place 3 is at y = 150, even if the places above it are empty.
        _items[i]->setY(_gap * static_cast<double>(i));
        add(_items[i]);
    }
}

// Passes a copy, because `updateLists()` assigns its argument to `_data`.
void MorvaneRoomTeamView::changeRoomMode() { updateLists(Players(_data)); }

void MorvaneRoomTeamView::onArea() { dispatchEvent(make<VListEvent>(VListEvent::CLICK_TEAM, true)); }

void MorvaneRoomTeamView::destroy() {
    for (auto& item : _items)
        if (const auto old = std::exchange(item, nullptr)) old->dispose();
    BaseObject::destroy();
}

} // namespace qm
