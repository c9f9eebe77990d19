#pragma once
#include "mvc/models/room/RoomChoices.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class DropList2;
class RoomSetVO;

/// The settings of the room that the player is in. While the room waits for its battle, the host can change them: each
/// choice only sends "CHANGE_INFO"; `resetView` shows the change once the server has accepted it.
class MorvaneRoomSetView : public BaseObject {
public:
    static constexpr int32_t OPEN_BALANCE_STATUE = 1, CLOSE_BALANCE_STATUE = 0;
    explicit MorvaneRoomSetView(const Skin& skin) : BaseObject(skin, true, true) {}

    void initData(const Ref<RoomSetVO>& roomSetVo, bool isHost);
    void createDatas(const Ref<RoomSetVO>& roomSetVo, bool isHost);
    void openPermission(bool isHost);
    void resetView(int32_t type, const Ref<RoomSetVO>& roomSetVo); // type as in `RoomSetEvent`

    Ref<TextField> txtModel, txtWeapon, txtMap, txtRule, txtTarget, txtTime, txtAdd, txtBalance; // captions
    Ref<DropList2> btnModel, btnWeapon, btnMap, btnRule, btnTarget, btnTime, btnAdd, btnBalance;
    Ref<Sprite> mapPlace; // where this panel shows the map's picture
    RECORD(MorvaneRoomSetView, (BaseObject),
           (txtModel, txtWeapon, txtMap, txtRule, txtTarget, txtTime, txtAdd, txtBalance, btnModel, btnWeapon, btnMap,
            btnRule, btnTarget, btnTime, btnAdd, btnBalance, mapPlace))

protected:
    void built() override;

private:
    std::vector<Ref<DropList2>> lists() const;
    void showRuleCaption();
    void showTargets();
    void showTarget();
    void showTime();
    void showAdd();
    void showBalance();
    void showMode(); // updates all choices that depend on the mode

    void ask(int32_t type, int32_t value);
    void onModel();
    void onWeapon();
    void onMap();
    void onRule();
    void onTarget(int index);
    void onTime(int index);
    void onAdd(int index);
    void onBalance(int index);

    Ref<RoomSetVO> settings_; // the room's present settings
    bool isHost_ = false;
    RoomChoices choices_; // scheme (a group of modes), mode, rule and map of `settings_`
};

} // namespace qm
