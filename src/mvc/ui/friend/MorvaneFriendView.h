#pragma once
#include "mvc/ui/friend/IFriendView.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class Button;
class ComplexTab;
class GlowPulse;
class SliderV;

/// The friend panel: friends, clan, the hall's players and the blacklist, with a search. When folded, it shows only its
/// tabs.
class MorvaneFriendView : public BaseObject, public IFriendView {
public:
    static constexpr int32_t DATA_FREIDN = 0, DATA_HALL = 1, DATA_BLACK = 2, DATA_LEGION = 3; // kinds of lists
    static constexpr int32_t STATE_HIDE = 0, STATE_SHOW = 1;
    MorvaneFriendView() : BaseObject("ui.morvane.FriendPanel", true, true, 3) {}

    Ref<ComplexTab> tab;
    Ref<BaseList> list, fList; // for hall and clan; for friends and blacklist
    Ref<SliderV> slider, fSlider;
    Ref<Clip> container, friendList;
    Ref<TextField> txtFriendNum, txtName, txtSearch, txtSearchT, txtError, txtNumFriend, txtNumLeagon;
    Ref<Button> btnHide, btnSearch, btnClose;

    // --- Lists ---------------------------------------------------------------------------------------------------
    void showHall() override;
    void updataData(); // reloads the current tab's list
    void setHasLeagon(bool hasLeagon) override { _hasLeagon = hasLeagon; }
    void setDataFlag(int32_t dataFlag) override;
    void setDataProvider(const Ref<PlayerBroadcastRe>& dataProvider) override;
    void setGpnr(const Ref<GPNR>& gpnr) override;
    int32_t tabIndex() const override;
    std::string searchStr() const override { return _searchStr; }

    // --- Friend requests -----------------------------------------------------------------------------------------
    void receiveAddMsg(const List<Ref<PlayerBroadcastInfo>>& list) override;
    void refreshMsg();
    bool checkhasMsg(const std::string& account) const; // whether the player is among the friends and requests shown
    void removeMsg(const Ref<UserID>& aid) override;
    /// Makes the friends' tab glow until it is opened.
    void onAddedMe() override;
    void onAddMsgRemove();

    // --- Folding: some scenes keep it open, all others begin with it folded --------------------------------------
    void setState(int32_t state);
    void updataShowState();
    static bool canHide();

    void destroy() override;

    RECORD(MorvaneFriendView, (BaseObject),
           (tab, list, fList, slider, fSlider, container, friendList, txtFriendNum, txtName, txtSearch, txtSearchT,
            txtError, txtNumFriend, txtNumLeagon, btnHide, btnSearch, btnClose))

protected:
    void built() override;

private:
    using Entries = std::vector<Ref<PlayerBroadcastInfo>>;
    void selectTab(int index);
    void onTabClick();
    void onRow(const Ref<BaseObject>& row, int index);
    void showPeople();  // hall and clan
    void showFriends(); // friends and blacklist
    void showTexts();
    Ref<PlayerBroadcastInfo> ownEntry();

    void onSearchTyped();
    void onSearchKey(Event& event);
    void search();
    void cancelSearch();
    void clearSearch();

    Entries _friend, _msgPis;
    Ref<PlayerBroadcastRe> _dataProvider;
    Ref<PlayerBroadcastInfo> _self;
    std::string _searchStr;
    int32_t _state = -1, _dataFlag = 0, _tp = 0;
    bool _isSearch = false, _hasLeagon = false, _ndRf = true;
    Ref<GlowPulse> _glow;
    int32_t _glowTicks = 0; // if the friends' tab is already selected, counts the steps until the glow ends
};

} // namespace qm
