#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class TeamBattlePlayerItem;
struct SdIf;

/// A squad in the hall. Its user data has the squad (`data`) and its place in the list, from 1 (`index`).
class TeamBattleRoomItem : public BaseObject {
public:
    TeamBattleRoomItem() : BaseObject("ui.TeamBattleRoomItem", true, true) {}
    void setUserData(const Value& card) override;

    Ref<Sprite> iconBattle; // shown while the squad is in battle
    Ref<BaseList> list;
    Ref<TextField> txtName, txtMode;
    RECORD(TeamBattleRoomItem, (BaseObject), (iconBattle, list, txtName, txtMode))

protected:
    void built() override;

private:
    void onRow(const Ref<TeamBattlePlayerItem>& row, int index);
    Ref<SdIf> _squad;
};

} // namespace qm
