#pragma once
#include "uikit/component/BaseObject.h"
#include "uikit/component/RenderClass.h"

namespace qm {

class BaseList;
class Button;
struct TIf;
struct TIfsR;
struct TpIfR;

/// All clans by rank, page by page, with a search. Loads them in chunks, whose size the server chooses. Its user data
/// is the present chunk, a `TIfsR`. Derived classes provide the rows.
class TeamListBase : public BaseObject {
public:
    explicit TeamListBase(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setUserData(const Value& chunk) override;
    void setTeamPlayer(const Ref<TpIfR>& player) { _player = player; } // whose clan is highlighted

    Ref<BaseList> list;
    Ref<TextField> txtPage, txtSearch, txtEmpty;
    Ref<Button> btnPrevPage, btnNextPage, btnSearch;
    RECORD(TeamListBase, (BaseObject), (list, txtPage, txtSearch, txtEmpty, btnPrevPage, btnNextPage, btnSearch))

protected:
    void built() override;
    virtual int32_t order() const { return 0; } // the server's id of the ranking to request
    /// To be called once, at the end of the derived class's `built`.
    void makeRows(const RenderClass& rowClass, const Function<void(const Ref<BaseObject>&, int)>& render);
    void askAnew(); // asks for the first clans, e.g. when `order` has changed

    TIf& clan(int index) const;                               // `index`: in the present chunk
    int32_t place(int index) const { return _first + index; } // returns the place in the whole list
    bool hasTeam() const;
    bool isOwn(const TIf& clan) const;

private:
    void onNext();
    void onPrevious();
    void onSearch();
    void beginList();
    void ask(int32_t first);
    void showPage();
    int32_t rows() const;      // number of rows on a page
    int32_t chunkSize() const; // number of clans in the present chunk

    Ref<TIfsR> _chunk;
    Ref<TpIfR> _player;
    int32_t _first = 0;   // place of the chunk in the list
    int32_t _index = 0;   // index in the chunk where the page begins
    int32_t _largest = 0; // size of the largest chunk so far
    // While the previous chunk loads: place in the list where the present chunk begins. The page just before that place
    // is shown next. Otherwise -1.
    int32_t _pageBefore = -1;
};

} // namespace qm
