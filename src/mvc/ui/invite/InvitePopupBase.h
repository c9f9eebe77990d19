#pragma once
#include "platform/core/List.h"
#include "uikit/component/BaseObject.h"
#include "uikit/component/RenderClass.h"

namespace qm {

class BaseList;
class Button;
class SliderV;
class TextButton;
struct UserID;

/// A list in which the user marks the players whom he invites. They are invited in the order of marking. A second click
/// removes a mark.
class InvitePopupBase : public BaseObject {
public:
    explicit InvitePopupBase(const char* skin) : BaseObject(skin, true, true) {}

    Ref<TextButton> btnTitle, btnOk, btnCancel;
    Ref<Button> btnClose;
    Ref<TextField> txtLevelT, txtNameT, txtTeamT;
    Ref<BaseList> list;
    Ref<SliderV> slider;
    RECORD(InvitePopupBase, (BaseObject),
           (btnTitle, btnOk, btnCancel, btnClose, txtLevelT, txtNameT, txtTeamT, list, slider))

protected:
    void built() override;
    /// Creates the rows as `Row`. Call it once, in the derived class's `built`.
    template <class Row>
    void makeRows() {
        makeRows(RenderClass::of<Row>(), bind(this, &InvitePopupBase::onRow<Row>));
    }
    /// `id`: the field that holds a player's account.
    template <class Player>
    void showPlayers(const std::vector<Ref<Player>>& players, Ref<UserID> Player::* id) {
        players_.clear();
        for (const Ref<Player>& player : players) players_.push_back({player, player.get()->*id});
        showUnmarked();
    }
    virtual void invite(const std::vector<Ref<UserID>>& players); // sends an `InviteEvent`, unless overridden
    virtual void cancel();

private:
    struct Player {
        Value data; // the row's `userData`
        Ref<UserID> id;
    };
    void makeRows(const RenderClass& rowClass, const Function<void(const Ref<BaseObject>&, int)>& onRow);
    template <class Row>
    void onRow(const Ref<Row>& row, int index) {
        row->setUserData(players_.at(static_cast<size_t>(index)).data);
        row->setMarked(isMarked(index));
    }
    void showUnmarked();
    bool isMarked(int index) const;
    void onSelect(int index);
    void onOk();

    std::vector<Player> players_;
    std::vector<int> marked_; // rows, in the order in which they were marked
};

} // namespace qm
