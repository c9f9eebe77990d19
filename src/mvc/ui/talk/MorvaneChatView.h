#pragma once
#include "mvc/ui/talk/ITalkView.h"
#include "uikit/component/BaseObject.h"

#include <deque>

struct KeyboardEvent;

namespace qm {

class BaseList;
class Button;
class ChatSliderV;
class ChatVO;
class ComplexTab;
class GlowPulse;
class PicContainer;
class TextButton;
class VChatList;
struct Siliao;

/// The lobby's chat: its lines by channel, private talks as tabs, and the input. Folded, it is only a bar. Sends
/// `ChatEvent`s: the lines that the player has typed, or why a line was refused.
class MorvaneChatView : public BaseObject, public ITalkView {
public:
    static constexpr int32_t STATE_HIDE = 0, STATE_MIN = 1, STATE_MAX = 2;
    MorvaneChatView() : BaseObject("ui.morvane.ChatPanel", true, true, 3) {}

    Ref<ComplexTab> chatTab;
    Ref<Clip> siliaoContainer, ctrlContainer, chatWnd, inputBg, imgNew;
    Ref<BaseList> siliaoTab;
    Ref<ChatSliderV> scrollBar;
    Ref<TextButton> sendButton;
    Ref<PicContainer> logo;
    Ref<TextField> txtTitle, txtLines, txtInput;
    Ref<Button> btnClose, btnHide, btnShow, btnMax;

    void setMessage(const Value& line) override;
    void setSiliao(const std::string& name, const std::string& account, int32_t quality, int32_t level) override;
    void updataShowState() override;
    void setState(int32_t state);
    void onSiliaoMsg(); // makes the button of the folded panel glow
    void onMsgRemove();
    void destroy() override;

    RECORD(MorvaneChatView, (BaseObject),
           (chatTab, siliaoContainer, ctrlContainer, chatWnd, inputBg, imgNew, siliaoTab, scrollBar, sendButton, logo,
            txtTitle, txtLines, txtInput, btnClose, btnHide, btnShow, btnMax))

protected:
    void built() override;
    void onStage(Stage& stage) override;
    void offStage(Stage& stage) override;

private:
    // --- What shows ----------------------------------------------------------------------------------------------
    void buildDropList();
    void onTab(int tab);
    void onChannel(Event& event);
    void setLeftTitle(int32_t view);
    void resetScroll();
    void layOut();
    void fold(bool folded);
    void showTalks(); // shows the tabs of private talks; without such talks, the lines use their space

    // --- Talks ---------------------------------------------------------------------------------------------------
    void onSiliaoRow(const Ref<BaseObject>& row, int index);
    void selectSiliao(int index);
    void chooseSiliao(int index); // selects a talk and marks its tab
    void closeSiliao(Event& event);
    void closeAllSiliao();
    void leaveSiliao();
    void setTarget(const Siliao& talk);
    void promptSiliao(const std::string& account);
    void onLink(const std::string& link);

    // --- Sending -------------------------------------------------------------------------------------------------
    void onKeyUp(KeyboardEvent& event);
    void sendTalk();
    bool mayTalk();
    void refuse(const char* event);

    // --- Lines: kept by channel, shown by view -------------------------------------------------------------------
    using Lines = std::deque<Ref<ChatVO>>;
    void keep(const Ref<ChatVO>& line);
    void keepPrivate(const Ref<ChatVO>& line);
    void setContents(int32_t view, const std::string& account = "");
    bool shows(const ChatVO& line) const;
    void showLine(const ChatVO& line);
    void showSysMessage(const ChatVO& line);

    Lines _allContents, _worldContents, _currentContents, _teamContents, _siliaoContents;
    std::vector<Ref<Siliao>> _siliaos;
    int _drawn = 0; // lines in the field
    Ref<VChatList> _channel;
    Ref<GlowPulse> _glow;
    std::vector<std::pair<Ref<DisplayObject>, double>>
        _places; // parts that move up in the large panel, and their y in the skin
    std::string _targetName, _targetID;
    int32_t _targetVip = 0, _targetQuality = 0;
    int32_t _state = -1, _worldStatus = 0, _sendStatus = 7, _siliaoStatus = 0;
    int64_t _limitTime = 0; // start of the pause required after a line of the player (by `Clock::runtimeMs`); 0: none
    double _linesTop = 0, _linesHeight = 0, _windowHeight = 0, _barEnds = 0;
    bool _isShow = false; // whether a private line has come from a player who has no tab yet
};

} // namespace qm
