#pragma once
#include "uikit/component/BaseObject.h"

struct KeyboardEvent;

namespace qm {

class BtnKey;
class SeekBar;
class TextButton;
class TextTab;
class ToolConfig;

/// The settings of the desktop lobby: picture, sound, mouse, keys, and whether the player refuses invitations and
/// private messages. Changes take effect only when the player saves them: then it sends "SAVE" with the edited record.
class SettingView : public BaseObject {
public:
    /// Edits a copy of `userData`, or of `defaultData` if the player has no settings yet.
    SettingView(const Ref<ToolConfig>& userData, const Ref<ToolConfig>& defaultData);

    double height() const override;

    // --- Options -------------------------------------------------------------------------------------------------
    Ref<TextTab> radQuality, radBM, radEM, radRefuseInvite, radCloseChat;
    Ref<SeekBar> barBrightness, barMouseSpeed, barSnipeSpeed, barBMVolume, barEMVolume;
    Ref<TextField> txtViewT, txtMusicT, txtStateT, txtQuality, txtBrightness, txtMouseSpeed, txtSnipeSpeed, txtBM,
        txtBMVolume, txtEM, txtEMVolume, txtRefuseInvite, txtCloseChat;

    // --- Keys ----------------------------------------------------------------------------------------------------
    Ref<BtnKey> btnMove, btnBack, btnLeft, btnRight, btnSquat, btnWalk, btnJump, btnSkill, btnState, btnWeapon;
    Ref<BtnKey> btnMainWeapon, btnBag, btnSecondWeapon, btnDisposeBomb, btnKnife, btnInstallC4, btnBomb,
        btnDiscardWeapon, btnC4, btnPaint;

    Ref<TextButton> btnDefault, btnSave, btnCancel;

    RECORD(SettingView, (BaseObject),
           (radQuality, radBM, radEM, radRefuseInvite, radCloseChat, barBrightness, barMouseSpeed, barSnipeSpeed,
            barBMVolume, barEMVolume, txtViewT, txtMusicT, txtStateT, txtQuality, txtBrightness, txtMouseSpeed,
            txtSnipeSpeed, txtBM, txtBMVolume, txtEM, txtEMVolume, txtRefuseInvite, txtCloseChat, btnMove, btnBack,
            btnLeft, btnRight, btnSquat, btnWalk, btnJump, btnSkill, btnState, btnWeapon, btnMainWeapon, btnBag,
            btnSecondWeapon, btnDisposeBomb, btnKnife, btnInstallC4, btnBomb, btnDiscardWeapon, btnC4, btnPaint,
            btnDefault, btnSave, btnCancel))

protected:
    void built() override;
    void onStage(Stage& stage) override;
    void offStage(Stage& stage) override;

private:
    struct Key;
    static std::span<const Key> keys();

    void show();
    void onDefault(), onSave();
    void chooseKey(const Ref<BtnKey>& button);
    void onKeyUp(KeyboardEvent& event);
    void assign(const std::string& code);

    Ref<ToolConfig> edited_, defaults_;
    Ref<BtnKey> waiting_; // the button that waits for a key, or null
};

} // namespace qm
