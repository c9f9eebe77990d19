#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class SetBarView;
class TextButton;
class ToolConfig;

/// The settings of the mobile lobby. Each is saved as soon as it is changed.
class MobileSetView : public BaseObject {
public:
    MobileSetView() : BaseObject("ui.mobile.setView", true, true) {}

    Ref<TextField> title, xAxisT, yAxisT, musicVolume, soundVolume;
    Ref<TextField> fireTypeT, jumpTypeT, changWeaponT, fireFollowT; // captions without a setting
    Ref<SetBarView> xAxisBar, yAxisBar, musicVolumeBar, soundVolumeBar;
    Ref<TextButton> defaultButton, customButton, exitButton;
    Ref<Button> closeButton;

    /// Shows the player's settings, or the defaults. Either may be absent.
    void initData(const Ref<ToolConfig>& userData, const Ref<ToolConfig>& defaultData);

    RECORD(MobileSetView, (BaseObject),
           (title, xAxisT, yAxisT, musicVolume, soundVolume, fireTypeT, jumpTypeT, changWeaponT, fireFollowT, xAxisBar,
            yAxisBar, musicVolumeBar, soundVolumeBar, defaultButton, customButton, exitButton, closeButton))

protected:
    void built() override;
    virtual void onClose();

private:
    void show(const ToolConfig& settings);
    void onDefault();

    Ref<ToolConfig> userData_, defaultData_;
};

/// The settings of the mobile lobby, opened over a battle from the escape menu.
class MobileSetViewInBattle : public MobileSetView {
protected:
    void onClose() override;
};

} // namespace qm
