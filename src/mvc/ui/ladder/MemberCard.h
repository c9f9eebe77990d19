#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class ModelView;
class Slice;
class TextButton;
class TextMaskButton;

/// A place in a team, with the skin "ui.ladder.member". Shows a member as a live portrait with name and state, or a
/// button that invites one. Derived classes decide which members there are and what the buttons send.
class MemberCard : public BaseObject {
public:
    explicit MemberCard(const Skin& skin) : BaseObject(skin, true, true, 2) {}
    void destroy() override;

    Ref<Sprite> flagNoReady, flagReady, flagHost; // one of them shows
    Ref<TextButton> btnDelete;
    Ref<TextMaskButton> btnInvite;
    Ref<Button> btnPlayer; // lies behind the member's portrait and takes the clicks on it
    Ref<TextField> txtName, txtHost, txtReady, txtNoReady;
    RECORD(MemberCard, (BaseObject),
           (flagNoReady, flagReady, flagHost, btnDelete, btnInvite, btnPlayer, txtName, txtHost, txtReady, txtNoReady))

protected:
    enum State { NOT_READY, READY, LEADS };
    void built() override;
    void showMember(const std::string& name, bool mayKick);
    void showState(State state);
    /// Replaces the live portrait.
    void showFigure(int32_t role, const std::string& weapon, const std::vector<int32_t>& adornments = {});
    void showInvitation();

private:
    void removeFigure();
    void occupy(bool on);

    Ref<Slice> state_;
    Ref<ModelView> figure_;
};

} // namespace qm
