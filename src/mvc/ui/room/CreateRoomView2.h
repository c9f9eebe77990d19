#pragma once
#include "mvc/models/room/RoomChoices.h"
#include "mvc/ui/common/TypingPopup.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class DropList2;
class PicContainer;
class RoomSetVO;
class TextButton;

/// Asks for the settings of a new room. Sends "CREATE_CLICK" with them, or "CANCEL_CLICK"; the view's owner closes the
/// view.
class CreateRoomView2 : public BaseObject, public TypingPopup {
public:
    static constexpr int32_t OPEN_BALANCE_STATUE = 1, CLOSE_BALANCE_STATUE = 0;
    static constexpr int PASSWORD_LENGTH = 6; // at most

    explicit CreateRoomView2(bool isEvil = false) // `isEvil`: for the infection channel
        : BaseObject("ui.CreateRoomView", true, true), choices_(RoomChoices::first(isEvil)) {}
    void destroy() override;
    Typing typing() const override;

    Ref<TextField> txtTitleT, txtNameT, txtPwdT, txtModelT, txtWeaponT, txtMapT, txtPeopleT, txtRuleT, txtTargetOT,
        txtBalanceT; // captions
    Ref<TextField> txtName, txtPwd, txtMapName;
    Ref<DropList2> dropModel, dropWeapon, dropMap, dropPeople, dropRule, dropTargetO, dropBalance;
    Ref<PicContainer> map;
    Ref<BaseObject> roomMap;
    Ref<TextButton> btnOk, btnCancel;

    RECORD(CreateRoomView2, (BaseObject),
           (txtTitleT, txtNameT, txtPwdT, txtModelT, txtWeaponT, txtMapT, txtPeopleT, txtRuleT, txtTargetOT,
            txtBalanceT, txtName, txtPwd, txtMapName, dropModel, dropWeapon, dropMap, dropPeople, dropRule, dropTargetO,
            dropBalance, map, roomMap, btnOk, btnCancel))

protected:
    void built() override;

private:
    void onModel();
    void onWeapon();
    void onMap();
    void onRule();
    void showMode(); // updates all choices that depend on the mode
    void showTargets();
    void showMap();
    void setDatas();
    void changeHandler();
    void onOk();
    void onCancel();

    RoomChoices choices_;
    Ref<RoomSetVO> settings_;
};

} // namespace qm
