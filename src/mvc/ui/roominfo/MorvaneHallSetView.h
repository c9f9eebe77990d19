#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class RoomSetVO;

/// What the room under the pointer is like, beside a hall's list.
class MorvaneHallSetView : public BaseObject {
public:
    explicit MorvaneHallSetView(const Skin& skin) : BaseObject(skin, true, true) {}
    void showDynamicInfo(const Ref<RoomSetVO>& roomSetVo);

    Ref<TextField> txtHostT, txtMapT, txtModeT, txtTargetT; // captions
    Ref<TextField> txtChannel, txtHost, txtMap, txtMode, txtTarget;
    Ref<Sprite> mapPlace; // where the map's picture stands here
    RECORD(MorvaneHallSetView, (BaseObject),
           (txtHostT, txtMapT, txtModeT, txtTargetT, txtChannel, txtHost, txtMap, txtMode, txtTarget, mapPlace))

protected:
    void built() override;
};

} // namespace qm
