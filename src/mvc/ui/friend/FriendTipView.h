#pragma once
#include "uikit/display/base/BaseSprite.h"

#include <span>

class DisplayObject;
struct FocusEvent;

namespace qm {

struct PlayerBroadcastInfo;

/// The entries of the context menus for a player. They depend on whether he is currently a friend or blacklisted.
struct PlayerMenu {
    enum Entry { INFO, COPY, CHAT, FRIEND, BLACK };
    static bool isOwn(const PlayerBroadcastInfo& player);
    static bool isBlack(const PlayerBroadcastInfo& player);
    /// The language key of the entry's label. The key is also the name of the entry's display object.
    static const char* key(Entry entry, const PlayerBroadcastInfo& player);
    static std::string label(Entry entry, const PlayerBroadcastInfo& player);
    /// Copies the name, or has the menu send the choice as a `FriendEvent` that doesn't bubble.
    static void choose(EventDispatcher& menu, Entry entry, const Ref<PlayerBroadcastInfo>& player);
};

/// The menu of a player's row in any list.
///
///     void onClick() { menu_ = FriendTipView::open(Ref(this), player, menu_); }
class FriendTipView : public BaseSprite {
public:
    explicit FriendTipView(const Ref<PlayerBroadcastInfo>& player);

    /// Opens a menu at the pointer and closes `last`, the row's previous menu. The row passes on each choice as a
    /// `FriendEvent` that bubbles. The menu closes after a choice, or when something else gets the focus.
    static Ref<FriendTipView> open(const Ref<EventDispatcher>& row, const Ref<PlayerBroadcastInfo>& player,
                                   const Ref<FriendTipView>& last = {});

private:
    void choose(PlayerMenu::Entry entry);
    void onFocusOut(FocusEvent& event);
    Ref<PlayerBroadcastInfo> player_;
};

/// An entry of the menu, highlighted under the pointer.
class FriendTipItem : public BaseSprite {
public:
    FriendTipItem(const std::string& text, double width, double height);

private:
    Ref<DisplayObject> light_;
};

} // namespace qm
