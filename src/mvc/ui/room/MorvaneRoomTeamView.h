#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class MorvaneRoomItemView;
class PlayerBattleVO;
class RoomVO;

/// One team of the room. A click beside its players sends "CLICK_TEAM".
class MorvaneRoomTeamView : public BaseObject {
public:
    using Players = std::vector<Ref<PlayerBattleVO>>; // by place; null where nobody stands

    MorvaneRoomTeamView(const Ref<RoomVO>& room, int count, double gap, int32_t team, double width, double height);
    void updateLists(const Players& players);
    void changeRoomMode();
    void destroy() override;

    int32_t listIndex; // the team

private:
    void onArea();

    Ref<RoomVO> _room;
    Players _data;
    std::vector<Ref<MorvaneRoomItemView>> _items; // null where nobody stands
    double _gap;
    Ref<Sprite> _area;
};

} // namespace qm
