#include "mvc/ui/room/MorvaneRoomTeamView.h"

#include "mvc/ui/room/MorvaneRoomItemView.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/Graphics.h"
#include "uikit/display/event/ListEvents.h"

namespace qm {

MorvaneRoomTeamView::MorvaneRoomTeamView(const Ref<RoomVO>& room, int count, double gap, int32_t team, double width,
                                         double height)
    : listIndex(team), _room(room), items_(static_cast<size_t>(count)), gap_(gap), area_(make<Sprite>()) {
    area_->name = "area";
    area_->graphics().fill(0, 0);
    area_->graphics().rect({0, 0, width, height});
    add(area_);
    area_->addEventListener("click", bind(this, &MorvaneRoomTeamView::onArea));
}

void MorvaneRoomTeamView::updateLists(const Players& players) {
    _data = players;
    for (size_t i = 0; i < std::min(_data.size(), items_.size()); ++i) {
        if (const auto old = std::exchange(items_[i], nullptr)) old->dispose();
        if (!_data[i]) continue;
        items_[i] = make<MorvaneRoomItemView>(_data[i], _room, listIndex, static_cast<int32_t>(i));
        items_[i]->name = "player" + toText(i);
        items_[i]->setY(gap_ * static_cast<double>(i));
        add(items_[i]);
    }
}

void MorvaneRoomTeamView::changeRoomMode() { updateLists(Players(_data)); }

void MorvaneRoomTeamView::onArea() { dispatchEvent(make<VListEvent>(VListEvent::CLICK_TEAM, true)); }

void MorvaneRoomTeamView::destroy() {
    for (auto& item : items_)
        if (const auto old = std::exchange(item, nullptr)) old->dispose();
    BaseObject::destroy();
}

} // namespace qm
