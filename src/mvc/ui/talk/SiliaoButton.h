#pragma once
#include "uikit/component/ComplexButton.h"

namespace qm {

/// A private talk with one player.
struct Siliao : Object {
    std::string id, n;      // account and name
    bool msg = false;       // has lines that the player hasn't seen
    int32_t vl = 0, vq = 0; // VIP level (1 to 5) and VIP tier (1 to 4); 0: none
};

/// The tab of a talk. Its close button sends "CHAT_CLOSE_SILIAO", which bubbles.
class SiliaoButton : public ComplexButton {
public:
    explicit SiliaoButton(const Skin& skin) : ComplexButton(skin) {}

    Ref<Button> btnClose;
    Ref<Clip> imgMsg;
    void setUserData(const Value& talk) override;
    void showMsg();
    void hideMsg();
    std::string aid() const;
    std::string n() const;

    RECORD(SiliaoButton, (ComplexButton), (btnClose, imgMsg))

protected:
    void built() override;
    void buttonOutListener() override { setSelected(selected()); } // ends the highlight, unlike the base class

private:
    void onClose(Event& event);
};

} // namespace qm
