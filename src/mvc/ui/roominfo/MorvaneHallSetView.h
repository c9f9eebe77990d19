#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class RoomSetVO;

/// Describes the room under the pointer, beside a hall's list of rooms.
class MorvaneHallSetView : public BaseObject {
public:
    explicit MorvaneHallSetView(const Skin& skin) : BaseObject(skin, true, true) {}
    void showDynamicInfo(const Ref<RoomSetVO>& roomSetVo);

    Ref<TextField> txtHostT, txtMapT, txtModeT, txtTargetT; // captions
    Ref<TextField> txtChannel, txtHost, txtMap, txtMode, txtTarget;
    Ref<Sprite> mapPlace; // where this panel shows the map's picture
    RECORD(MorvaneHallSetView, (BaseObject),
           (txtHostT, txtMapT, txtModeT, txtTargetT, txtChannel, txtHost, txtMap, txtMode, txtTarget, mapPlace))

protected:
    void built() override;
};

} // namespace qm
