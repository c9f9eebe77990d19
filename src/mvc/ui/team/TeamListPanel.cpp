#include "mvc/ui/team/TeamListPanel.h"

#include "config/LanManager.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/team/TeamItem2.h"
#include "mvc/ui/tip/TextTips.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamListPanel)

static std::string text(std::string_view key) { return LanManager::instance().getLang(key); }

void TeamListPanel::built() {
    BaseObject::built();
    const std::pair<Ref<TextButton>, const char*> heads[] = {
        {btnRank, "rank"},         {btnTeamName, "teamName"}, {btnLeader, "teamLeader"},
        {btnMember, "teamMember"}, {btnLevel, "teamLevel"},   {btnWin, "winTimes"},
    };
    for (const auto& [head, key] : heads) {
        head->setLabel(text(key));
        head->setInteractiveEnable(false);
    }
    txtModeT->setText(text("teamBattleModeTitle"));
    dropMode->setDataProvider(List<std::string>::of({nameOf(SquadSize::SIX), nameOf(SquadSize::THREE)}));
    dropMode->selectedHandler = bind(this, &TeamListPanel::onMode);

    list->renderHandler = bind(this, &TeamListPanel::onRow);
    list->setRenderClass(RenderClass::of<TeamItem2>());
    list->setLength(0);
    btnNextPage->clickHandler = bind(this, &TeamListPanel::onNext);
    btnPrevPage->clickHandler = bind(this, &TeamListPanel::onPrevious);
    txtEmpty->setText(text("teamListEmpty"));
    txtEmpty->setVisible(false);
    showPage();

    constexpr int longest = 12;
    txtSearch->setEditable(true);
    txtSearch->setSelectable(true);
    txtSearch->setMaxChars(longest);
    txtSearch->addEventListener("keyUp", guarded(this, [this](KeyboardEvent& event) {
                                    if (event.code == Keys::ENTER) onSearch();
                                }));
    btnSearch->clickHandler = bind(this, &TeamListPanel::onSearch);
    btnSearch->setTip(Ref<IToolTip>(&ChangeTip::instance()), text("teamSearchTip"));
}

SquadSize TeamListPanel::mode() const { return dropMode->index() == 0 ? SquadSize::SIX : SquadSize::THREE; }
int32_t TeamListPanel::rows() const { return toInt32(list->items.size()); }
int32_t TeamListPanel::chunkSize() const { return _chunk ? _chunk->tIfs.size() : 0; }

// --- What shows --------------------------------------------------------------------------------------------------

void TeamListPanel::setUserData(const Value& chunk) {
    BaseObject::setUserData(chunk);
    _chunk = chunk.as<TIfsR>();
    if (!_chunk) return;
    _first = _chunk->sn;
    const int32_t before = std::exchange(_pageBefore, -1);
    _index = before < 0 ? 0 : std::max(before - _first - rows(), 0);
    _largest = std::max(_largest, chunkSize());
    txtEmpty->setVisible(chunkSize() == 0);
    list->setLength(chunkSize());
    list->setIndex(0); // a smaller chunk may end before the old place
    showPage();
}

void TeamListPanel::onRow(const Ref<TeamItem2>& row, int index) {
    const TIf& clan = *_chunk->tIfs.at(index);
    row->show(clan, _first + index, mode(), _player && _player->tid > 0 && clan.id == _player->tid);
}

void TeamListPanel::showPage() {
    list->setIndex(_index);
    const int32_t page = rows(), all = _chunk ? _chunk->mn : 0;
    txtPage->setText(toText((_first + _index) / page + 1) + "/" + toText(std::max((all + page - 1) / page, 1)));
}

// --- Pages -------------------------------------------------------------------------------------------------------

void TeamListPanel::onNext() {
    if (!_chunk) return;
    if (_index < chunkSize() - rows()) {
        _index += rows();
        showPage();
    } else if (const int32_t next = _first + chunkSize(); next < _chunk->mn) {
        ask(next);
    }
}

/// Goes back by the largest chunk, since the last one of a list may be short.
void TeamListPanel::onPrevious() {
    if (!_chunk) return;
    if (_index > 0) {
        _index = std::max(_index - rows(), 0);
        showPage();
    } else if (_first > 0) {
        _pageBefore = _first;
        ask(std::max(_first - _largest, 0));
    }
}

void TeamListPanel::ask(int32_t first) {
    const auto event = make<TeamEvents>(TeamEvents::GET_TEAMS_INFO);
    event->index = first;
    event->oper = onWire(mode());
    dispatchEvent(event);
}

// --- Another list ------------------------------------------------------------------------------------------------

void TeamListPanel::beginList() {
    _first = _index = _largest = 0;
    _pageBefore = -1;
}
void TeamListPanel::onMode() {
    beginList();
    showPage();
    ask(0);
}

void TeamListPanel::onSearch() {
    beginList();
    const auto event = make<TeamEvents>(TeamEvents::GET_TEAMS_INFO);
    event->name = txtSearch->text();
    dispatchEvent(event);
}

} // namespace qm
