#pragma once
#include "mvc/models/Notices.h"
#include "platform/core/List.h"
#include "uikit/component/BaseObject.h"

#include <array>

namespace qm {

class TeamRoomPlayerItem;
class TextButton;
struct LvSdBc;
struct SdMBcIf;

/// The squad's members, and what the player may do among them: the captain searches for opponents, the others get
/// ready. The list of members is shared with the model, so a new member is already in the list when `addPlayer` is
/// called. Sends `TeamEvents`.
class TeamBattleRoomPlayerPanel : public BaseObject {
public:
    explicit TeamBattleRoomPlayerPanel(const Skin& skin) : BaseObject(skin, true, true) {}

    int32_t sid = 0; // the squad's number; set it before `initData`
    void initData(const List<Ref<SdMBcIf>>& players);
    void showWins(int32_t inRow);

    void addPlayer(const Ref<SdMBcIf>& member);
    void removePlayer(const LvSdBc& left);
    void kickPlayer(const std::string& account);
    void startReady(int32_t status);  // sets the player's own `status`: 0 not ready, 1 ready, 2 in a battle
    void cancelReady(int32_t status); // does the same: `status` alone says whether the player is ready
    void setReady(const std::string& account, int32_t status);
    void checkStart();
    void setMatch(bool match);
    void updateWeapon(const std::string& weapon); // the weapon of the player's own figure

    void advance() override;
    void destroy() override;

    Ref<TextButton> btnQuit, btnStart, btnCancel, btnReady, btnNoReady;
    Ref<TextField> txtTeamName, txtSquadName, txtWinTime, txtTip, txtSearchTip, txtTime;
    Ref<TeamRoomPlayerItem> item0, item1, item2, item3, item4, item5;
    RECORD(TeamBattleRoomPlayerPanel, (BaseObject),
           (btnQuit, btnStart, btnCancel, btnReady, btnNoReady, txtTeamName, txtSquadName, txtWinTime, txtTip,
            txtSearchTip, txtTime, item0, item1, item2, item3, item4, item5))

protected:
    void built() override;

private:
    std::array<Ref<TeamRoomPlayerItem>, 6> places() const { return {item0, item1, item2, item3, item4, item5}; }
    Ref<TeamRoomPlayerItem> placeOf(const std::string& account) const; // or null
    Ref<SdMBcIf> member(const std::string& account) const;             // or null
    Ref<SdMBcIf> own() const;
    bool leads() const;
    void showMembers();
    void showSquad();
    void showButtons();

    List<Ref<SdMBcIf>> _players;
    bool _matching = false;
    double _since = 0; // start of the search (server time)
    ServerWatch _server;
};

} // namespace qm
