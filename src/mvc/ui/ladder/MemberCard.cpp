/*
 * Switches a team place between two looks, an occupied one with name, state and live portrait, and
 * an empty one with an invite button. Both go through one method that toggles the shared parts,
 * after which the member's details are added. The portrait is held here and is taken out of the
 * display before another replaces it, when the place empties and when the card is destroyed.
 */
#include "mvc/ui/ladder/MemberCard.h"

#include "battle/render/assets/Model3DViewUtil.h"
#include "config/LanManager.h"
#include "mvc/ui/common/components/ModelView.h"
#include "mvc/ui/common/places.h"
#include "platform/display/input/Input.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Slice.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextMaskButton.h"

namespace qm {

RECORD_TABLE(MemberCard)

void MemberCard::built() {
    BaseObject::built();
    txtReady->setText(lang("ready_stat"));
    txtNoReady->setText(lang("notReady"));
    btnDelete->setLabel(lang("kick_btn"));
    btnInvite->setLabel(text("invite_btn"));
    // The order must match the enum `State`, whose values are used as indices.
    state_ = make<Slice>(std::vector<Ref<DisplayObject>>{flagNoReady, flagReady, flagHost});
    showInvitation();
}

void MemberCard::destroy() {
    removeFigure();
    BaseObject::destroy();
}

void MemberCard::occupy(bool on) {
    btnPlayer->setVisible(on);
    txtName->setVisible(on);
    btnInvite->setVisible(!on);
    // Hidden in both looks; `showMember` shows it afterwards if the player may kick.
    btnDelete->setVisible(false);
    state_->setVisible(on);
}

void MemberCard::showMember(const std::string& name, bool mayKick) {
    // When a member is removed, the next one moves up to this card: a double click must not remove both.
    if (name != txtName->text()) Input::replaced(*this);
    occupy(true);
    txtName->setText(name);
    btnDelete->setVisible(mayKick);
}

void MemberCard::showState(State state) {
    state_->setIndex(state);
    state_->setVisible(true);
}

void MemberCard::showFigure(int32_t role, const std::string& weapon, const std::vector<int32_t>& adornments) {
    constexpr int32_t size = 120;
    constexpr double distance = 170, scale = 2;
    // Without this the former portrait would stay on the card beneath the new one.
    removeFigure();
    figure_ = make<ModelView>(Model3DViewUtil::CHARACTER, toText(role), size, size, distance, scale);
    // Keeps the portrait from catching the mouse, so that clicks reach `btnPlayer` behind it.
    figure_->pointer = figure_->childPointer = false;
    figure_->model->setChaWeaponId(weapon);
    if (!adornments.empty()) figure_->model->setAdornments(List<int32_t>::of(adornments));
    // Centres the portrait: a button 200 wide and a scaled portrait 120 wide leave 40 on each
    // side.
    figure_->setPosition((btnPlayer->width() - size * places::SCALE) / 2, btnPlayer->y());
    // Goes directly above the button, and so below whatever lies higher on the card.
    content->addAt(figure_, content->indexOf(btnPlayer) + 1);
}

void MemberCard::showInvitation() {
    occupy(false);
    removeFigure();
}

void MemberCard::removeFigure() {
    // May be called with no portrait, as it is for a card that is still new.
    if (figure_) figure_->leaveParent();
    figure_ = nullptr;
}

} // namespace qm
