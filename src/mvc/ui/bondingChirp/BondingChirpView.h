#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class PicContainer;
class TextButton;

/// What the player gets for binding his account to one of the messaging platform. Its buttons only send notifications.
class BondingChirpView : public BaseObject {
public:
    BondingChirpView() : BaseObject("ui.BondingChirp", true, true) {}

    Ref<TextButton> btnChirpBonding, btnChirpReceive;
    Ref<Button> btnChirpClose;
    Ref<PicContainer> ChirpReward1, ChirpReward2, ChirpReward3; // on the skin's "mcChirpReward1" to "3"
    Ref<TextField> ChirpText1, ChirpText2, ChirpText3;

    RECORD(BondingChirpView, (BaseObject),
           (btnChirpBonding, btnChirpReceive, btnChirpClose, ChirpText1, ChirpText2, ChirpText3))

protected:
    void built() override;
};

} // namespace qm
