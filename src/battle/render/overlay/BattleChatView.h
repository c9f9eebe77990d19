#pragma once
#include "constants/ChatConstants.h"
#include "platform/core/Value.h"
#include "uikit/display/panel/VTabPanel.h"

#include <deque>

struct KeyboardEvent;
class TextField;

namespace qm {

class BattleChatScrollBar;
class ChatVO;
class VChatList;
class VInputText;
class VLabel;

/// The battle's chat at the lower left. Enter opens it, and sends what was typed. While closed, it shows only the
/// lines. Dispatches a `ChatEvent` for each line that is to be sent, and for each that is refused.
class BattleChatView : public VTabPanel {
public:
    BattleChatView();
    ~BattleChatView() override;
    void afterMake(); // called only by `make`

    /// Adds a line. `record`: a `ChatRe`, or a record with "tp" kind, "ct" content, "f" sender, "fid" the sender's id,
    /// "isfb" whether the sender has switched on chat in the game-box client, a separate program. If he has, the line
    /// ends with that program's name.
    void setMessage(const Value& record);
    bool isFocus() const { return _isFocus; } // the chat is open
    void setChildVisible(bool on);
    void close();        // what was typed stays for the next time
    void focusOnInput(); // gives the open chat the focus, unless something else has it
    void onKeyUp(KeyboardEvent& event);
    void dispose() override;

protected:
    void onStage(Stage& stage) override;
    void offStage(Stage& stage) override;

private:
    // --- Its parts -----------------------------------------------------------------------------------------------
    void buildTabs();
    void buildContents();
    void buildInput();
    void showScrollBar();

    // --- Lines ---------------------------------------------------------------------------------------------------
    void append(const ChatVO& line);
    std::string privatePart(const ChatVO& line) const;
    void redraw();
    void onLink(Event& event);

    // --- The channel of the next line ----------------------------------------------------------------------------
    void onTab(Event& event);
    void onChannel(Event& event);
    void changeTab(int32_t tab);
    void setLeftTitle(int32_t status);

    // --- Sending -------------------------------------------------------------------------------------------------
    void onEnter();
    void trySend();
    bool mayTalk(); // the player's level allows it, and his last line is long enough ago
    void refuse(const char* event);

    std::deque<Ref<ChatVO>> _allContents; // the oldest first
    int _drawn = 0;                       // lines in the field
    int32_t _sendStatus = ChatConstants::CURRENT, _worldStatus = ChatConstants::ALL;
    uint32_t _uintColor = 0;
    bool _isFocus = false;
    int64_t _limitTime = 0; // runtime ms at which a line was last allowed; 0: never
    std::string _targetName, _targetID;

    Ref<Sprite> _container;
    Ref<TextField> _contents;
    Ref<BattleChatScrollBar> _scrollbar;
    Ref<VChatList> _leftTip;
    Ref<VInputText> _inputText;
    Ref<VLabel> _tip;
};

} // namespace qm
