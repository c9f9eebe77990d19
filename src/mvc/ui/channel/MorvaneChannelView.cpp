/*
 * Puts the pages for free, ladder, infection and team battles into one frame, with tabs and two
 * extra buttons to choose among them. A click merely sends an event; the page changes when the
 * owner calls one of the show methods, which all end in showPage(). Data for a page is passed
 * straight on to the view that lies on it. The team page and its button are created in code and
 * have to exist before the set of pages is put together.
 */
#include "mvc/ui/channel/MorvaneChannelView.h"

#include "config/LanManager.h"
#include "hub/PreLoader.h"
#include "mvc/events/ChannelEvent.h"
#include "mvc/ui/channel/ChannelListView.h"
#include "mvc/ui/channel/MorvaneLadderChannelView.h"
#include "mvc/ui/team/squad/TeamBattleSelectView.h"
#include "uikit/component/Slice.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Squad.h"

namespace qm {

RECORD_TABLE(MorvaneChannelView)

void MorvaneChannelView::built() {
    BaseObject::built();
    channelTab->setLabels({text("free_mode"), text("ladder_mode"), text("evil_mode")});
    channelTab->selectedHandler = bind(this, &MorvaneChannelView::onTab);
    btnRace->setLabel(text("race_mode"));
    // The race button shares the handler of the tabs and passes an index that no tab has.
    btnRace->clickHandler = {bind(this, &MorvaneChannelView::onTab), INDEX_RACE};
    // Must come before the lines below: the set of pages takes in teamView, and btnTeam gets
    // disabled at the end.
    addTeam();
    // The order has to match INDEX_FREE, INDEX_LADDER, INDEX_EVIL and INDEX_TEAM, as showPage()
    // uses these values as positions.
    pages_ = make<Slice>(std::vector<Ref<DisplayObject>>{freeView, ladderView, evilView, teamView});

    if (PreLoader::s().isInvite)
        for (const int32_t page : {INDEX_LADDER, INDEX_EVIL}) channelTab->disable(page);
    btnRace->setDisable(PreLoader::s().isInvite);
    btnTeam->setDisable(PreLoader::s().isInvite);
}

/// Adds the clans' page and its button. To make room for the new button, the competitions' button and the tabs move
/// left.
void MorvaneChannelView::addTeam() {
    teamView = make<TeamBattleSelectView>();
    // The team page takes the place of the free page, as one page is shown at a time.
    teamView->setPosition(freeView->x(), freeView->y());
    content->add(teamView);

    btnTeam = make<TextButton>("ui.BtnText_10");
    btnTeam->name = "btnTeam";
    btnTeam->setLabel(text("teamMode"));
    btnTeam->clickHandler = bind(this, &MorvaneChannelView::onTeam);
    // Takes the race button's place before that button moves. With the race button at 600 and a
    // new button 90 wide, the new one lands at 600 and the race button at 510, while the tabs
    // shift left by 90.
    btnTeam->setPosition(btnRace->x(), btnRace->y());
    content->add(btnTeam);
    btnRace->setX(btnRace->x() - btnTeam->width());
    channelTab->setX(channelTab->x() - btnTeam->width());
}

// --- Pages -------------------------------------------------------------------------------------------------------

void MorvaneChannelView::showPage(int32_t page) {
    // The team page is marked on its button and has no tab, so the tabs get -1 for it. On the
    // other pages the tab index equals the page index.
    pages_->setIndex(page);
    btnTeam->setSelected(page == INDEX_TEAM);
    channelTab->setSelectedIndex(page == INDEX_TEAM ? -1 : page);
}

int32_t MorvaneChannelView::channelTabIndex() const { return channelTab->index(); }

// Any index other than the three tabs counts as the race mode, which has no page here.
void MorvaneChannelView::onTab(int32_t index) {
    // The team button is not part of the tabs, so its mark has to be taken off by hand.
    btnTeam->setSelected(false);
    const char* event = index == INDEX_FREE     ? ChannelEvent::SELECT_NORMAL
                        : index == INDEX_LADDER ? ChannelEvent::SELECT_LADDER
                        : index == INDEX_EVIL   ? ChannelEvent::SELECT_EVIL
                                                : ChannelEvent::SELECT_RACE;
    dispatchEvent(make<ChannelEvent>(event));
}
void MorvaneChannelView::onTeam() { dispatchEvent(make<ChannelEvent>(ChannelEvent::SELECT_TEAM)); }

// --- What is on them ---------------------------------------------------------------------------------------------

void MorvaneChannelView::setNormalData(const Halls& list) { freeView->setListData(list); }
void MorvaneChannelView::setEvilData(const Halls& list) { evilView->setListData(list); }
void MorvaneChannelView::ladderShowDynamicInfo(const Ref<GlCInfRe>& info) { ladderView->showDynamicInfo(info); }
void MorvaneChannelView::teamZone(const Ref<EtBgtR>& reply) { teamView->setUserData(reply); }

void MorvaneChannelView::destroy() {
    leaveParent();
    BaseObject::destroy();
}

} // namespace qm
