#pragma once
#include "mvc/ui/ladder/LadderMatchPanel.h"
#include "platform/data/HashMap.h"

#include <array>

namespace qm {

class MorvaneTeamPlayerItem;
class PlayerBattleVO;
class RoomVO;

/// The members of a ladder team, and their common search: the leader chooses and begins it, the others get ready. All
/// its events bubble: its own `LadderEvent`s and those of the members' places.
class MorvaneLadderTeamRightView : public LadderMatchPanel {
public:
    explicit MorvaneLadderTeamRightView(const Skin& skin);

    using Members = HashMap<Ref<PlayerBattleVO>>; // the leader first
    /// Shares `players` with the model, so that later changes to the team reach this panel.
    void initData(const Members& players, const Ref<RoomVO>& room);

    void addPlayer(const Ref<PlayerBattleVO>& player, const Ref<RoomVO>& room);
    void removePlayer();
    void resetMatchButton(bool isMatching);
    void resetModeMap(bool val, bool changeHost);
    void setModeMap(int32_t mapId, int32_t modeId);
    void startReady(int32_t status) { showOwnState(status, true); }
    void cancelReady(int32_t status) { showOwnState(status, false); }
    void setReady(const std::string& aid, int32_t status);

    Ref<TextButton> btnReady, btnNoReady;
    Ref<MorvaneTeamPlayerItem> item0, item1, item2, item3, item4, item5;
    RECORD(MorvaneLadderTeamRightView, (LadderMatchPanel),
           (btnReady, btnNoReady, item0, item1, item2, item3, item4, item5))

protected:
    void built() override;
    void onCategory() override;
    void chosen() override;
    void showSearch(bool on) override;

private:
    std::array<Ref<MorvaneTeamPlayerItem>, 6> places() const { return {item0, item1, item2, item3, item4, item5}; }
    bool leads() const;
    void showMembers();
    void showButtons();
    void showOwnState(int32_t status, bool ready);
    void applyLastChoose();
    void resetLists();

    Members players_;
    Ref<RoomVO> room_;
    bool ready_ = false;
};

} // namespace qm
