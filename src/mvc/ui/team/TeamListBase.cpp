/*
 * Pages through a long list of which it holds one chunk at a time. Moving within the chunk just
 * changes _index; moving past either end sends GET_TEAMS_INFO, and the page changes when
 * setUserData receives the answer. The position in the whole list is thus _first + _index.
 */
#include "mvc/ui/team/TeamListBase.h"

#include "config/LanManager.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/ui/team/searchField.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Button.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamListBase)

void TeamListBase::built() {
    BaseObject::built();
    btnNextPage->clickHandler = bind(this, &TeamListBase::onNext);
    btnPrevPage->clickHandler = bind(this, &TeamListBase::onPrevious);
    txtEmpty->setText(lang("teamListEmpty"));
    txtEmpty->setVisible(false);

    openSearch(txtSearch, btnSearch, bind(this, &TeamListBase::onSearch));
}

void TeamListBase::makeRows(const RenderClass& rowClass, const Function<void(const Ref<BaseObject>&, int)>& render) {
    list->renderHandler = render;
    list->setRenderClass(rowClass);
    list->setLength(0);
    // The page count divides by the number of row items, so the list needs its rows before this
    // call.
    showPage();
}

TIf& TeamListBase::clan(int index) const { return *_chunk->tIfs.at(index); }
bool TeamListBase::hasTeam() const { return _player && _player->tid > 0; }
bool TeamListBase::isOwn(const TIf& clan) const { return hasTeam() && clan.id == _player->tid; }
int32_t TeamListBase::rows() const { return toInt32(list->items.size()); }
int32_t TeamListBase::chunkSize() const { return _chunk ? _chunk->tIfs.size() : 0; }

// --- What shows --------------------------------------------------------------------------------------------------

void TeamListBase::setUserData(const Value& chunk) {
    BaseObject::setUserData(chunk);
    _chunk = chunk.as<TIfsR>();
    if (!_chunk) return;
    _first = _chunk->sn;
    // Takes the mark and clears it in one step, so that it applies to this chunk alone.
    const int32_t before = std::exchange(_pageBefore, -1);
    // After going back from place 40 to a chunk that starts at 20, with 10 rows a page, the index
    // is 40 - 20 - 10 = 10, which shows places 30 to 39. Otherwise the chunk opens at its
    // beginning.
    _index = before < 0 ? 0 : std::max(before - _first - rows(), 0);
    _largest = std::max(_largest, chunkSize());
    txtEmpty->setVisible(chunkSize() == 0);
    list->setLength(chunkSize());
    list->setIndex(0); // the former index may lie beyond the end of the new chunk
    showPage();
}

void TeamListBase::showPage() {
    list->setIndex(_index);
    const int32_t page = rows(), all = _chunk ? _chunk->mn : 0;
    // Both numbers round as needed: with 10 rows, chunk place 20, index 10 and 45 clans, this
    // shows 4/5.
    txtPage->setText(toText((_first + _index) / page + 1) + "/" + toText(std::max((all + page - 1) / page, 1)));
}

// --- Pages -------------------------------------------------------------------------------------------------------

void TeamListBase::onNext() {
    if (!_chunk) return;
    // With 20 clans and 8 rows the index goes 0, 8, 16; from 16 the next chunk is requested, if
    // the list has more.
    if (_index < chunkSize() - rows()) {
        _index += rows();
        showPage();
    } else if (const int32_t next = _first + chunkSize(); next < _chunk->mn) {
        ask(next);
    }
}

/// Goes back a page. On the first page of a chunk, loads the previous chunk. The previous chunk's size is unknown, so
/// the largest size so far is assumed. The present chunk's size won't do, because the last chunk can be shorter.
void TeamListBase::onPrevious() {
    if (!_chunk) return;
    if (_index > 0) {
        _index = std::max(_index - rows(), 0);
        showPage();
    } else if (_first > 0) {
        _pageBefore = _first;
        ask(std::max(_first - _largest, 0));
    }
}

void TeamListBase::ask(int32_t first) {
    const auto event = make<TeamEvents>(TeamEvents::GET_TEAMS_INFO);
    event->index = first;
    event->oper = order();
    dispatchEvent(event);
}

// --- Another list ------------------------------------------------------------------------------------------------

void TeamListBase::beginList() {
    _first = _index = _largest = 0;
    // Drops a pending step back, which would otherwise pick the page of the new list's first
    // chunk.
    _pageBefore = -1;
}
void TeamListBase::askAnew() {
    beginList();
    // Goes to the first page at once, without waiting for the answer.
    showPage();
    ask(0);
}

void TeamListBase::onSearch() {
    beginList();
    const auto event = make<TeamEvents>(TeamEvents::GET_TEAMS_INFO);
    event->name = txtSearch->text();
    dispatchEvent(event);
}

} // namespace qm
