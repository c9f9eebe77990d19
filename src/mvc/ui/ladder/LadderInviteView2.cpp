/*
 * Lists the friends whom the player can invite into his ladder team and reports his decision as
 * events. setDataProvider sorts the friends and hands them to the base class, together with the
 * member that holds a friend's account. Each row then fills itself from its friend and can be
 * clicked only if he is idle. The overrides invite and cancel just translate the popup's result
 * into a LadderEvent.
 */
#include "mvc/ui/ladder/LadderInviteView2.h"

#include "config/LadderConfig.h"
#include "config/LanManager.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/vo/AmberCrestVO.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Root.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(LadderInviteItem2)
RECORD_TABLE(LadderInviteView2)

// --- A friend ----------------------------------------------------------------------------------------------------

static constexpr int32_t IDLE = 0;
// Indexed by the friend's status, so the order of the entries matters, and IDLE must be the index
// of the first.
static constexpr struct {
    const char* text;
    uint32_t colour;
} states[] = {{"ladder_invitepstat_idle", 0x48FF00},
              {"ladder_invitepstat_btl", 0xFF0101},
              {"ladder_invitepstat_offline", 0x898F8F},
              {"ladder_invitepstat_nobtl", 0xFF0101}};

void LadderInviteItem2::built() {
    BaseObject::built();
    iconLevel->fitToBg = iconLevel->keepScale = true;
}

void LadderInviteItem2::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    player_ = data.as<Tmt>();
    if (!player_) return;
    // The level is worked out from score and rank, and its number as text is the key in the
    // configuration.
    if (const auto level = LadderConfig::s().levels.getValue(toText(LadderVO::getLevel(player_->ls, player_->r)))) {
        iconLevel->setUrl(level->level4Image(), level->level4Image_backup());
        txtLevel->setText(level->name());
    }
    txtTeam->setText(player_->zd);
    txtName->setText(player_->nk);
    // An unknown status falls back to the last entry: 7 is clamped to 3, and -1 becomes a huge
    // number through the cast and ends at 3 too.
    const auto& state = states[std::clamp<size_t>(static_cast<size_t>(player_->s), 0, std::size(states) - 1)];
    txtStatus->setText(text(state.text));
    txtStatus->setColour(state.colour);
    setInteractiveEnable(player_->s == IDLE);
    showMembership();
}

void LadderInviteItem2::showMembership() {
    // A row can be filled again, so the crest of the friend shown before has to go first.
    if (crest_) crest_->leaveParent();
    const auto membership =
        make<AmberCrestVO>(player_->isvip, player_->viplevel, player_->isyearvip, player_->ishighvip);
    // Stays null for a friend without membership, so the next call has nothing to remove.
    crest_ = membership->isAmber ? membership->icon() : Ref<Clip>();
    if (!crest_) return;
    // Placed right behind the end of the name, so txtName must already hold the new text when this
    // runs.
    crest_->setPosition(txtName->x() + txtName->textWidth(), (height() - crest_->height()) / 2);
    add(crest_);
}

void LadderInviteItem2::setMarked(bool value) { bg->setSelected(value); }

// --- The popup ---------------------------------------------------------------------------------------------------

void LadderInviteView2::built() {
    InvitePopupBase::built();
    btnTitle->setLabel(text("friend"));
    txtLevelT->setText(lang("ladderLevel"));
    txtStatusT->setText(lang("room_status"));
    txtEmpty->setText(lang("inviteEmpty"));
    makeRows<LadderInviteItem2>();
}

void LadderInviteView2::setDataProvider(const List<Ref<Tmt>>& friends) {
    txtEmpty->setVisible(friends.empty());
    std::vector<Ref<Tmt>> sorted = friends.items();
    // A friend with status 0 and score 30 comes before one with status 1 and score 900. Friends
    // equal in both keep the order in which they were given.
    std::ranges::stable_sort(
        sorted, [](const Ref<Tmt>& a, const Ref<Tmt>& b) { return a->s != b->s ? a->s < b->s : a->ls > b->ls; });
    showPlayers(sorted, &Tmt::a);
}

void LadderInviteView2::invite(const std::vector<Ref<UserID>>& players) {
    const auto event = make<LadderEvent>(LadderEvent::INVITE_SURE);
    for (const Ref<UserID>& player : players) event->inviteIds.push(player->aid);
    dispatchEvent(event);
}
void LadderInviteView2::cancel() { dispatchEvent(make<LadderEvent>(LadderEvent::INVITE_CANCEL)); }

} // namespace qm
