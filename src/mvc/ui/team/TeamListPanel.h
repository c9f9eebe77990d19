#pragma once
#include "mvc/manager/team/SquadSize.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class Button;
class DropList2;
class TeamItem2;
class TextButton;
struct TIfsR;
struct TpIfR;

/// The ranking of all clans, by pages. It asks for them in chunks as long as the server likes; each `TIfsR`, its user data,
/// is one.
class TeamListPanel : public BaseObject {
public:
    explicit TeamListPanel(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setUserData(const Value& chunk) override;
    void setTeamPlayer(const Ref<TpIfR>& player) { _player = player; } // his clan stands out
    SquadSize mode() const;                                            // whose wins rank them

    Ref<TextButton> btnRank, btnTeamName, btnLeader, btnLevel, btnWin, btnMember;
    Ref<BaseList> list;
    Ref<TextField> txtPage, txtSearch, txtModeT, txtEmpty;
    Ref<Button> btnPrevPage, btnNextPage, btnSearch;
    Ref<DropList2> dropMode;
    RECORD(TeamListPanel, (BaseObject),
           (btnRank, btnTeamName, btnLeader, btnLevel, btnWin, btnMember, list, txtPage, txtSearch, txtModeT, txtEmpty,
            btnPrevPage, btnNextPage, btnSearch, dropMode))

protected:
    void built() override;

private:
    void onRow(const Ref<TeamItem2>& row, int index);
    void onNext();
    void onPrevious();
    void onMode();
    void onSearch();
    void beginList();
    void ask(int32_t first);
    void showPage();
    int32_t rows() const;      // of a page
    int32_t chunkSize() const; // of the present one

    Ref<TIfsR> _chunk;
    Ref<TpIfR> _player;
    int32_t _first = 0;       // place of the chunk in the list
    int32_t _index = 0;       // of the page in the chunk
    int32_t _largest = 0;     // chunk of this list
    int32_t _pageBefore = -1; // the chunk that comes is to show the clans before this one
};

} // namespace qm
