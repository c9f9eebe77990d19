/*
 * Links the friend panel and the player data in both directions: the `FriendEvent` handlers send
 * requests, and `handleNotification` brings results back to the panel. It stores no lists of its
 * own, and all questions share one popup.
 */
#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class FriendEvent;
struct PlayerBroadcastInfo;

/// Connects the friend panel to `PlayerProxy` while the panel is open.
class FriendMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "FriendMediator";
    FriendMediator() : BaseMediator(NAME) {}
    void onRegister() override;
    void onRemove() override { closeQuestion(); } // nobody would handle its answer any more
    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    // --- Lists ---------------------------------------------------------------------------------------------------
    void onSelect(FriendEvent& event);
    // The event's index is the panel's tab, not the kind of list that the proxy expects.
    void onSearch(FriendEvent& event);
    void showList();
    void showSearchResult();

    // --- A player's menu -----------------------------------------------------------------------------------------
    void onAddFriend(FriendEvent& event);
    // This handler and the two after it act only once the player confirms, whereas `onAddFriend`
    // sends its request without asking.
    void onRemoveFriend(FriendEvent& event);
    void onAddBlack(FriendEvent& event);
    void onRemoveBlack(FriendEvent& event);
    void onCheck(FriendEvent& event);
    void onChat(FriendEvent& event);

    // --- Friend requests -----------------------------------------------------------------------------------------
    void onPrompt(FriendEvent& event);
    void showNewFriend(const Ref<PlayerBroadcastInfo>& player);

    // `onOk` runs only on confirmation. Cancelling just closes the question.
    void ask(const std::string& question, const Function<void()>& onOk);
    void closeQuestion();
};

} // namespace qm
