#pragma once
#include "platform/core/List.h"

#include <string>

namespace qm {

struct GPNR;
struct PlayerBroadcastInfo;
struct PlayerBroadcastRe;
struct UserID;

/// The friend panel. Every implementation is also an event dispatcher, and sends `FriendEvent`s.
class IFriendView {
public:
    virtual ~IFriendView() = default;
    virtual void destroy() = 0;
    virtual void showHall() = 0;

    // --- What the next list is, and the list ---------------------------------------------------------------------
    static constexpr int32_t LIST = 1, SEARCH_RESULT = 2;
    virtual void setHasLeagon(bool hasLeagon) = 0;
    virtual void setDataFlag(int32_t dataFlag) = 0;
    virtual void setDataProvider(const Ref<PlayerBroadcastRe>& dataProvider) = 0;
    virtual void setGpnr(const Ref<GPNR>& gpnr) = 0;

    // --- What the player has chosen ------------------------------------------------------------------------------
    virtual int32_t tabIndex() const = 0; // 0 friends, 1 clan, 2 hall, 3 blacklist
    virtual std::string searchStr() const = 0;

    // --- Friend requests -----------------------------------------------------------------------------------------
    virtual void receiveAddMsg(const List<Ref<PlayerBroadcastInfo>>& list) = 0;
    virtual void removeMsg(const Ref<UserID>& aid) = 0;
    virtual void onAddedMe() = 0;
};

} // namespace qm
