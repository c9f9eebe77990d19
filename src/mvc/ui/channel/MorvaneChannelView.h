/*
 * Declares the tabbed channel screen behind the IChannelView interface. The show methods go
 * through one private method, so tabs, team button and visible page stay in step, and clicks take
 * the opposite way, out as events.
 */
#pragma once
#include "mvc/ui/channel/IChannelView.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class MorvaneEvilChannelView;
class MorvaneLadderChannelView;
class MorvaneNormalChannelView;
class Slice;
class TeamBattleSelectView;
class TextButton;
class TextTab;

/// The channel list, with a page for each kind of battle.
class MorvaneChannelView : public BaseObject, public IChannelView {
public:
    // The first four are positions in `pages_`, and the first three of them are tab indexes too,
    // so they can't be renumbered on their own. INDEX_RACE lies outside both ranges: it merely
    // tells onTab() which button was clicked and must not be given to showPage().
    static constexpr int32_t INDEX_FREE = 0, INDEX_LADDER = 1, INDEX_EVIL = 2, INDEX_TEAM = 3, INDEX_RACE = 8;
    MorvaneChannelView() : BaseObject("ui.morvane.ChannelView", true, true) {}

    // --- Pages; showing one tells nobody -------------------------------------------------------------------------
    void showNormal() override { showPage(INDEX_FREE); }
    void showLadder() override { showPage(INDEX_LADDER); }
    void showEvil() override { showPage(INDEX_EVIL); }
    void showTeam() override { showPage(INDEX_TEAM); }
    int32_t channelTabIndex() const override;

    // --- What is on them -----------------------------------------------------------------------------------------
    void setNormalData(const Halls& list) override;
    void setEvilData(const Halls& list) override;
    void ladderShowDynamicInfo(const Ref<GlCInfRe>& info) override;
    void teamZone(const Ref<EtBgtR>& reply) override;

    // Nothing to do: the pages mark the chosen entries themselves.
    void resetTabBtn(int32_t) override {}
    void normalClickItem(const Ref<ChannelInfo>&, int32_t) override {}
    void evilClickItem(const Ref<ChannelInfo>&, int32_t) override {}
    void destroy() override;

    // The members named in RECORD are used by built() without being created there, so they must be
    // in place once the base class has been built.
    Ref<TextTab> channelTab;
    Ref<TextButton> btnRace;
    Ref<MorvaneNormalChannelView> freeView;
    Ref<MorvaneLadderChannelView> ladderView;
    Ref<MorvaneEvilChannelView> evilView;
    RECORD(MorvaneChannelView, (BaseObject), (channelTab, freeView, ladderView, evilView, btnRace))

protected:
    void built() override;

private:
    void addTeam();
    void showPage(int32_t page);
    void onTab(int32_t index);
    void onTeam();

    // These three are left out of RECORD because built() creates them itself; until then they are
    // empty.
    Ref<TextButton> btnTeam;
    Ref<TeamBattleSelectView> teamView;
    Ref<Slice> pages_;
};

} // namespace qm
