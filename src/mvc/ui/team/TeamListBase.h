#pragma once
#include "uikit/component/BaseObject.h"
#include "uikit/component/RenderClass.h"

namespace qm {

class BaseList;
class Button;
struct TIf;
struct TIfsR;
struct TpIfR;

/// All clans by rank, a page at a time, and a search among them. It asks for them in chunks as long as the server likes;
/// each `TIfsR`, its user data, is one. The list's rows are the derived class's.
class TeamListBase : public BaseObject {
public:
    explicit TeamListBase(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setUserData(const Value& chunk) override;
    void setTeamPlayer(const Ref<TpIfR>& player) { _player = player; } // his clan stands out

    Ref<BaseList> list;
    Ref<TextField> txtPage, txtSearch, txtEmpty;
    Ref<Button> btnPrevPage, btnNextPage, btnSearch;
    RECORD(TeamListBase, (BaseObject), (list, txtPage, txtSearch, txtEmpty, btnPrevPage, btnNextPage, btnSearch))

protected:
    void built() override;
    virtual int32_t order() const { return 0; } // on the wire: which ranking
    /// Once, when the derived class is ready to fill them.
    void makeRows(const RenderClass& rowClass, const Function<void(const Ref<BaseObject>&, int)>& render);
    void askAnew(); // the first clans, as after another order

    TIf& clan(int index) const;                               // of the chunk
    int32_t place(int index) const { return _first + index; } // in the whole list
    bool hasTeam() const;
    bool isOwn(const TIf& clan) const;

private:
    void onNext();
    void onPrevious();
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
