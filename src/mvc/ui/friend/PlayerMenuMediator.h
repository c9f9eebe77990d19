#pragma once
#include "mvc/base/BaseMediator.h"

class EventDispatcher;

namespace qm {

class FriendEvent;

/// Base class of mediators whose screens show players' names: carries out what is chosen in the menu of a name.
class PlayerMenuMediator : public BaseMediator {
public:
    using BaseMediator::BaseMediator;

    void addFriend(FriendEvent& event);
    void removeFriend(FriendEvent& event);
    void addBlack(FriendEvent& event);
    void removeBlack(FriendEvent& event);
    void checkInfo(FriendEvent& event); // opens the player's profile
    void onChat(FriendEvent& event);

protected:
    void hearMenus(EventDispatcher& view);
    void leaveMenus(EventDispatcher& view);
    /// Says why somebody can't become a friend.
    virtual void refuseFriend(std::string_view key);
};

} // namespace qm
