#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class PicContainer;
class TextButton;

/// What the player gets for linking his game account to an account of the messaging platform. The buttons only send
/// notifications.
class BondingChirpView : public BaseObject {
public:
    BondingChirpView() : BaseObject("ui.BondingChirp", true, true) {}

    Ref<TextButton> btnChirpBonding, btnChirpReceive;
    Ref<Button> btnChirpClose;
    Ref<PicContainer> ChirpReward1, ChirpReward2, ChirpReward3; // wrap the skin's clips "mcChirpReward..."
    Ref<TextField> ChirpText1, ChirpText2, ChirpText3;

    RECORD(BondingChirpView, (BaseObject),
           (btnChirpBonding, btnChirpReceive, btnChirpClose, ChirpText1, ChirpText2, ChirpText3))

protected:
    void built() override;
};

} // namespace qm
