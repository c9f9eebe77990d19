#pragma once
#include "battle/render/overlay/loading/ILoading.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class Progress;
class RoomSetVO;

/// Covers the stage until a battle begins: the map, the mode, and how far the loading is.
class MorvaneLoadingView : public BaseObject, public ILoading {
public:
    /// `showInvite`: friends can be invited into the room.
    explicit MorvaneLoadingView(const Ref<RoomSetVO>& roomSet, bool showInvite = false);
    ~MorvaneLoadingView() override;

    void showPercent(int32_t percent, const std::string& text) override;
    void setProgressText(int32_t percent);
    void destroy() override;

    Ref<TextField> txtTip, txtProgress, txtWeaponType;
    Ref<PicContainer> logo, bg;
    Ref<BaseObject> mode;
    Ref<Progress> bar;
    Ref<Clip> weapontype;

    RECORD(MorvaneLoadingView, (BaseObject), (txtTip, txtProgress, txtWeaponType, logo, bg, mode, bar, weapontype))

protected:
    void built() override;

private:
    void showMode();
    void showWeapons();
    void showMap();

    const Ref<RoomSetVO> _roomSet;
    const bool _showInvite;
};

} // namespace qm
