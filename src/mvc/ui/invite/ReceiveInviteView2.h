#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class RoomVO;
class TextButton;
struct InviteRe;

/// Somebody's invitation into his room, with what is played there. Sends `InviteEvent`s: "sure" with the room, and
/// "cancel".
class ReceiveInviteView2 : public BaseObject {
public:
    ReceiveInviteView2() : BaseObject("ui.InviteRoomView", true, true, 2) {}

    void showDatas(const InviteRe& invitation);

    Ref<PicContainer> map;
    Ref<TextField> txtMapName, txtMapT, txtMap, txtModeT, txtMode, txtWinTargetT, txtWinTarget;
    Ref<TextField> txtTip; // who invites
    Ref<TextButton> btnOk, btnCancel;
    RECORD(ReceiveInviteView2, (BaseObject),
           (map, txtMapName, txtMapT, txtMap, txtModeT, txtMode, txtWinTargetT, txtWinTarget, txtTip, btnOk, btnCancel))

protected:
    void built() override;

private:
    void onOk();
    void onCancel();

    Ref<RoomVO> room_;
};

} // namespace qm
