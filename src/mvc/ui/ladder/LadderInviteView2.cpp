#include "mvc/ui/ladder/LadderInviteView2.h"

#include "config/LadderConfig.h"
#include "config/LanManager.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/vo/AmberCrestVO.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Root.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(LadderInviteItem2)
RECORD_TABLE(LadderInviteView2)

static std::string text(std::string_view key) { return LanManager::instance().getText(key); }
static std::string lang(std::string_view key) { return LanManager::instance().getLang(key); }

// --- A friend ------------------------------------------------------------------------------------------------------

static constexpr int32_t IDLE = 0;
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
    if (const auto level = LadderConfig::s().levels.getValue(toText(LadderVO::getLevel(player_->ls, player_->r)))) {
        iconLevel->setUrl(level->level4Image(), level->level4Image_backup());
        txtLevel->setText(level->name());
    }
    txtTeam->setText(player_->zd);
    txtName->setText(player_->nk);
    const auto& state = states[std::clamp<size_t>(static_cast<size_t>(player_->s), 0, std::size(states) - 1)];
    txtStatus->setText(text(state.text));
    txtStatus->setColour(state.colour);
    setInteractiveEnable(player_->s == IDLE);
    showMembership();
}

void LadderInviteItem2::showMembership() {
    if (crest_) crest_->leaveParent();
    const auto membership =
        make<AmberCrestVO>(player_->isvip, player_->viplevel, player_->isyearvip, player_->ishighvip);
    crest_ = membership->isAmber ? membership->icon() : Ref<Clip>();
    if (!crest_) return;
    crest_->setPosition(txtName->x() + txtName->textWidth(), (height() - crest_->height()) / 2);
    add(crest_);
}

void LadderInviteItem2::setMarked(bool value) { bg->setSelected(value); }

// --- The popup -----------------------------------------------------------------------------------------------------

void LadderInviteView2::built() {
    BaseObject::built();
    btnTitle->setLabel(text("friend"));
    btnTitle->setDisable(true);
    btnOk->setLabel(lang("confirm"));
    btnCancel->setLabel(lang("cancel0"));
    txtLevelT->setText(lang("ladderLevel"));
    txtNameT->setText(lang("nick_ame"));
    txtTeamT->setText(lang("team"));
    txtStatusT->setText(lang("room_status"));
    btnOk->clickHandler = bind(this, &LadderInviteView2::onOk);
    btnCancel->clickHandler = btnClose->clickHandler = bind(this, &LadderInviteView2::onCancel);

    list->selectByClick = list->repeatSelect = true;
    list->renderHandler = bind(this, &LadderInviteView2::onRow);
    list->setRenderClass(RenderClass::of<LadderInviteItem2>());
    list->setSelectable(true);
    list->markIndex(-1);
    list->selectedHandler = bind(this, &LadderInviteView2::onSelect);
    slider->bindObj(list, &BaseList::setPosition);
    slider->setEnableMouseWheel(true);
}

void LadderInviteView2::setDataProvider(const List<Ref<Tmt>>& friends) {
    friends_ = friends.items();
    std::ranges::stable_sort(
        friends_, [](const Ref<Tmt>& a, const Ref<Tmt>& b) { return a->s != b->s ? a->s < b->s : a->ls > b->ls; });
    marked_.clear();
    list->setLength(static_cast<int>(friends_.size()));
    slider->setRange(double(list->items.size()), double(friends_.size()));
}

void LadderInviteView2::onRow(const Ref<LadderInviteItem2>& row, int index) {
    row->setUserData(friends_.at(static_cast<size_t>(index)));
    row->setMarked(std::ranges::find(marked_, index) != marked_.end());
}

void LadderInviteView2::onSelect(int index) {
    if (index < 0) return;
    if (std::erase(marked_, index) == 0) marked_.push_back(index);
    list->refresh();
}

void LadderInviteView2::onOk() {
    if (marked_.empty()) return;
    const auto event = make<LadderEvent>(LadderEvent::INVITE_SURE);
    event->inviteIds = List<std::string>::of();
    for (const int index : marked_) event->inviteIds.push(friends_.at(static_cast<size_t>(index))->a->aid);
    dispatchEvent(event);
}
void LadderInviteView2::onCancel() { dispatchEvent(make<LadderEvent>(LadderEvent::INVITE_CANCEL)); }

} // namespace qm
