/*
 * Shows the chat's lines over the battle and lets the player write his own. Enter opens the view;
 * a second Enter closes it and hands the typed line to trySend(), which sends it off as a
 * CHAT_SEND_MSG event. Lines to show come in through setMessage(), which remembers the latest ones
 * and draws them with append(); redraw() plays them again. Two states are kept apart:
 * `_sendStatus` is the channel of the next line, and `_worldStatus` the chosen tab.
 */
#include "battle/render/overlay/BattleChatView.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/overlay/BattleChatScrollBar.h"
#include "battle/render/QMRenderThread.h"
#include "config/LanManager.h"
#include "config/ShieldConfig.h"
#include "constants/GameStateConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMDebugInfo.h"
#include "hub/QMGameEngine.h"
#include "loading/LoadManager.h"
#include "mvc/events/ChatEvent.h"
#include "mvc/events/ScrollEvent.h"
#include "mvc/vo/ChatVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/core/Text.h"
#include "platform/display/input/Input.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Clock.h"
#include "uikit/display/button/VChatList.h"
#include "uikit/display/event/ListEvents.h"
#include "uikit/display/label/VLabel.h"
#include "uikit/display/text/VInputText.h"
#include "util/StringUtil.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

namespace {

using Chat = ChatConstants;
constexpr double TABS_HEIGHT = 26;

struct Kind {
    int32_t status;
    const char *label, *color;
};
// append() looks a line's status up here. ALL and CURRENT look the same to the reader.
constexpr Kind KINDS[] = {
    {Chat::SYS, "chat_5", Chat::BATTLE_SYS_COLOR},   {Chat::SILIAO, "chat_4", Chat::BATTLE_SILIAO_COLOR},
    {Chat::TEAM, "chat_7", Chat::BATTLE_TEAM_COLOR}, {Chat::WORLD, "chat_6", Chat::BATTLE_WORLD_COLOR},
    {Chat::ALL, "chat_1", Chat::BATTLE_ALL_COLOR},   {Chat::CURRENT, "chat_1", Chat::BATTLE_ALL_COLOR},
};

Ref<DisplayObject> picture(const char* name) { return LoadManager::getObject("ui", name, "resUI"); }
// The engine's `chaPlayer` must be set before this is called, as it is dereferenced unchecked.
const PlayerVO& self() { return *QMGameEngine::s().chaPlayer; }

} // namespace

// --- Its parts ---------------------------------------------------------------------------------------------------

BattleChatView::BattleChatView() : VTabPanel(picture("ui.battle.chat.tabNormal"), picture("ui.battle.chat.tabDown")) {}
BattleChatView::~BattleChatView() = default;

// The order matters: the scroll bar listens to the container made by buildContents(),
// setChildVisible() touches every part, and changeTab() writes to the input row and redraws the
// field. The view starts closed, with the team tab chosen.
void BattleChatView::afterMake() {
    buildTabs();
    buildContents();
    buildInput();
    showScrollBar();
    setChildVisible(false);
    constexpr int teamTab = 1;
    changeSelected(teamTab);
    changeTab(Chat::TEAM);
}

void BattleChatView::buildTabs() {
    constexpr uint32_t grey = 0xC3BCB8;
    setTabNum(2);
    setTitle(0, text("chat_1"), grey, 12);
    setTitle(1, text("chat_7"), grey, 12);
    setPanel(picture("ui.battle.chat.Bg"), TABS_HEIGHT - 2);
    addEventListener(VTabEvent::TAB_CLICK, bind(this, &BattleChatView::onTab));
    _tip = make<VLabel>(0, 0, 12, 0x3AFB2B, text("battleChatTip"));
    _tip->textStroke(0, 2);
    _tip->setPosition(300, 1);
    add(_tip);
}

void BattleChatView::buildContents() {
    _container = make<Sprite>();
    _container->setY(TABS_HEIGHT);
    _contents = make<TextField>();
    _contents->setMultiline(true);
    _contents->setWordWrap(true);
    _contents->setWidth(485);
    _contents->setHeight(105);
    const Filter outline = Filter::glow(0, 1, 2, 2, 10); // keeps red and blue letters readable over sandy ground
    _contents->setFilters({Filter::shadow(1, 120, 0, 1, 4, 4, 2), outline});
    _contents->addEventListener("link", bind(this, &BattleChatView::onLink));
    _container->add(_contents);
    add(_container);
}

void BattleChatView::buildInput() {
    _leftTip = make<VChatList>(QMGameEngine::s()._stage);
    _leftTip->createButton(text("chat_1") + "/", Chat::BATTLE_ALL_COLOR_UINT, 12, "SimSun");
    _leftTip->setDropPanel(picture("ui.chat.drop"));
    _leftTip->setColors({Chat::BATTLE_ALL_COLOR_UINT, Chat::BATTLE_TEAM_COLOR_UINT});
    _leftTip->setDataProvider({text("chat_1") + "/", text("chat_7") + "/"});
    _leftTip->setPosition(3, 129);
    _leftTip->addEventListener(VDropListEvent::DROP_ITEM_CLICK, bind(this, &BattleChatView::onChannel));
    add(_leftTip);
    _inputText = make<VInputText>(100, 22, 14);
    _inputText->setMaxChars(StringUtil::LONGEST_CHAT_LINE);
    _inputText->setY(127);
    add(_inputText);
}

void BattleChatView::showScrollBar() {
    if (_scrollbar) return;
    // Five rows of five mean that there is nothing to scroll yet; append() reports the real
    // number.
    _scrollbar = make<BattleChatScrollBar>(13, 104, 5, 5, _container);
    _scrollbar->setPosition(493, 20);
    _scrollbar->addEventListener(ScrollEvent::SCROLL_MOVE, guarded(this, [this](Event& event) {
                                     _contents->setScroll(static_cast<ScrollEvent&>(event).percent);
                                 }));
    add(_scrollbar);
}

// The container isn't among the parts that are hidden, so lines remain readable over the battle
// while the chat is closed.
void BattleChatView::setChildVisible(bool on) {
    _isFocus = on;
    setTabBtnVisible(on);
    for (const Ref<DisplayObject>& part :
         {Ref<DisplayObject>(panel_), Ref<DisplayObject>(_scrollbar), Ref<DisplayObject>(_leftTip),
          Ref<DisplayObject>(_inputText), Ref<DisplayObject>(_tip)})
        part->setVisible(on);
    _container->childPointer = on; // a closed chat ignores touches and the mouse wheel
    _container->pointer = on;
}

void BattleChatView::onStage(Stage& stage) {
    VTabPanel::onStage(stage);
    // Keys are heard on the stage, because Enter has to open the chat when nothing in it has the
    // focus.
    stage.addEventListener("keyUp", bind(this, &BattleChatView::onKeyUp));
}
void BattleChatView::offStage(Stage& stage) {
    stage.removeEventListener("keyUp", bind(this, &BattleChatView::onKeyUp));
    VTabPanel::offStage(stage);
}

void BattleChatView::dispose() {
    _scrollbar->dispose();
    _leftTip->dispose();
    _inputText->dispose();
    VTabPanel::dispose();
}

// --- Lines -------------------------------------------------------------------------------------------------------

void BattleChatView::setMessage(const Value& record) {
    constexpr size_t most = 20;
    if (record.none()) return;
    const Ref<ChatVO> line = ChatVO::of(record);
    // New records are remembered, and the oldest beyond 20 dropped. redraw() passes lines that are
    // already a ChatVO, and these must not be stored a second time.
    if (!record.as<ChatVO>()) {
        _allContents.push_back(line);
        if (_allContents.size() > most) _allContents.pop_front();
    }
    append(*line);
    constexpr int many = 100; // lines that the field can hold; one more, and it is redrawn with only the latest `most`
    // The 101st line triggers the redraw. That sets `_drawn` to 0 and calls this method again for
    // up to 20 lines, far below the limit, so it can't recurse further. After that 80 more lines
    // fit.
    if (++_drawn > many) redraw();
}

/// Who wrote a private line, and to whom. A click on another player's name begins an answer.
std::string BattleChatView::privatePart(const ChatVO& line) const {
    // The player's own line names the addressee and has no link. Own lines are recognised by name,
    // not by account.
    if (line.name == self().name) return escapeMarkup(text("yourself") + text("chat_4_c", line.tName));
    return "<a href=\"event:" + escapeMarkup(line.name + "#" + line.id) + "\">" + escapeMarkup(line.name) + "</a>" +
           escapeMarkup(text("chat_4_c", text("yourself")));
}

/// Adds a line to the field. Names and messages are escaped, so that they can't act as markup.
void BattleChatView::append(const ChatVO& line) {
    constexpr double rowHeight = 20;
    // A line of unknown status shows only its box mark, or nothing at all if `isfb` isn't set
    // either.
    const auto kind = std::ranges::find(KINDS, line.status, &Kind::status);
    const bool isKnown = kind != std::end(KINDS);
    std::string markup = "<p leading=\"2\">";
    if (isKnown) {
        // System lines have no author. privatePart() returns finished markup with its link, so it
        // must not be escaped again, unlike the plain name.
        const std::string who = line.status == Chat::SYS      ? ""
                                : line.status == Chat::SILIAO ? privatePart(line) + ": "
                                                              : escapeMarkup(line.name + ": ");
        markup += std::string("<font face=\"Microsoft Yahei\" size=\"12\" color=\"") + kind->color + "\">" +
                  escapeMarkup("[" + text(kind->label) + "]") + who + escapeMarkup(line.content) + "</font>";
    }
    if (line.isfb)
        markup += std::string("<font face=\"宋体\" size=\"12\" color=\"") + Chat::MORVANE_BATTLE_CHAT_BOX_COLOR +
                  "\"> [" + escapeMarkup(text(line.status == Chat::SYS ? "chat_user_from_box" : "chat_8")) + "]</font>";
    if (!isKnown && !line.isfb) return;
    _contents->appendMarkup(markup + "</p>");
    _contents->setScroll(1);
    // Rows are counted from the height of the text, since a long line wraps: 130 pixels give 6.5,
    // so 7 rows. resetScorll() puts the thumb at the end, to match the scroll to 1 above.
    _scrollbar->resetScorll(toInt32(std::ceil(_contents->textHeight() / rowHeight)));
}

void BattleChatView::redraw() {
    _drawn = 0;
    _contents->setText("");
    // Goes through a copy, so that the loop doesn't depend on setMessage() leaving `_allContents`
    // alone.
    for (const Ref<ChatVO>& line : std::deque(_allContents)) setMessage(line);
}

/// Addresses the next line to the clicked player. The link holds his name and account, separated by the last "#".
void BattleChatView::onLink(Event& event) {
    const std::string who = static_cast<TextEvent&>(event).text;
    // A name may itself contain "#": "a#b#77" gives the name "a#b" and the account "77".
    const size_t cut = who.rfind('#');
    if (cut == std::string::npos) return;
    _targetName = who.substr(0, cut);
    _targetID = who.substr(cut + 1);
    if (_targetID == self().account) return;
    setLeftTitle(Chat::SILIAO);
    focusOnInput();
}

// --- The channel of the next line --------------------------------------------------------------------------------

void BattleChatView::onTab(Event& event) {
    // The event tells the tabs apart by title, so the text compared here must be the one that
    // buildTabs() set.
    const int32_t tab = static_cast<VTabEvent&>(event).text == text("chat_1") ? Chat::ALL : Chat::TEAM;
    if (tab != _worldStatus) changeTab(tab);
    if (const Ref<Stage> on = stage()) on->setFocus(_inputText); // the click has taken the focus
}
void BattleChatView::changeTab(int32_t tab) {
    setLeftTitle(tab == Chat::ALL ? Chat::CURRENT : Chat::TEAM);
    redraw();
}

void BattleChatView::onChannel(Event& event) {
    // setLeftTitle() also sets `_worldStatus`, but the list chooses only where the next line goes.
    // Putting the value back keeps the tab: on the team tab, a choice of "all" changes
    // `_sendStatus` alone.
    const int32_t tab = _worldStatus;
    setLeftTitle(static_cast<VDropListEvent&>(event).index == 0 ? Chat::CURRENT : Chat::TEAM);
    _worldStatus = tab;
}

void BattleChatView::setLeftTitle(int32_t status) {
    constexpr double width = 508;
    // A private line needs an addressee; without one the channel stays as it was.
    if (status == Chat::SILIAO && _targetName.empty()) return;
    _sendStatus = status;
    // A private channel leaves the tab's state alone.
    if (status != Chat::SILIAO) _worldStatus = status == Chat::TEAM ? Chat::TEAM : Chat::ALL;
    _uintColor = status == Chat::SILIAO ? Chat::BATTLE_SILIAO_COLOR_UINT
                 : status == Chat::TEAM ? Chat::BATTLE_TEAM_COLOR_UINT
                                        : Chat::BATTLE_ALL_COLOR_UINT;
    _leftTip->setTextColor(_uintColor);
    _leftTip->setText((status == Chat::SILIAO ? _targetName : text(status == Chat::TEAM ? "chat_7" : "chat_1")) + "/");
    const double label = _leftTip->getTextWidth();
    _inputText->setX(label + 2 + _leftTip->x());
    // The field gives up what the label takes, so its right edge stays at 509: with the list at 3
    // and a label of 40, it starts at 45 and is 464 wide.
    _inputText->setWidth(width - label - 1 - _leftTip->x());
    _inputText->setColor(_uintColor);
}

// --- Sending -----------------------------------------------------------------------------------------------------

void BattleChatView::focusOnInput() {
    // Takes the focus only in an open chat and only if nothing else holds it; onTab() sets it
    // regardless.
    if (const Ref<Stage> on = stage(); on && _isFocus && !on->focus()) on->setFocus(_inputText);
}

void BattleChatView::onKeyUp(KeyboardEvent& event) {
    // While the renaming form or the escape menu is open, the keys belong to them.
    if (QMBattleIOManager::s().showRename || QMThreadProxy::instance().renderThread()->uiManager->isShowEsc()) return;
    if (event.code == Keys::ENTER) return onEnter();
    const int tab = event.code == Keys::UP ? 0 : event.code == Keys::DOWN ? 1 : -1;
    if (tab < 0 || !_isFocus) return; // in a closed chat arrows choose no tab: they may steer the player
    changeSelected(tab);
    changeTab(tab == 0 ? Chat::ALL : Chat::TEAM);
}

void BattleChatView::close() {
    if (!_isFocus) return;
    setChildVisible(false);
    // Without this the hidden input field would keep the focus. Its text is kept.
    if (const Ref<Stage> on = stage()) on->setFocus({});
}

void BattleChatView::onEnter() {
    const bool inBattle = QMGameEngine::s().gameState == GameStateConstants::BattleState;
    QMBattleIOManager& input = *QMThreadProxy::instance().renderThread()->ioManager;
    if (_isFocus) {
        // Closes before sending, so the chat closes even if the line is empty or refused. A
        // refused line is there again at the next opening.
        close();
        if (inBattle) input.chatClose();
        trySend();
    } else if (const Ref<Stage> on = stage(); !on || !on->input().textInput()) { // no other field has the focus
        if (inBattle) input.chatOpen();
        setChildVisible(true);
        focusOnInput();
    }
}

void BattleChatView::refuse(const char* event) { dispatchEvent(make<ChatEvent>(event, true)); }

// Tells whether a line may be sent now, and if so starts the next pause. Call it only when a line
// is about to go out, because the call itself uses up the turn.
bool BattleChatView::mayTalk() {
    const int32_t pause = QMGameEngine::getChatLimitTime();
    // The largest int32_t stands for a player who may not talk at all, so it is tested before any
    // time is compared.
    if (pause == std::numeric_limits<int32_t>::max()) {
        refuse(ChatEvent::CHAT_LOW_LEVEL);
        return false;
    }
    const int64_t now = Clock::runtimeMs();
    // 0 means that no pause is running. With a pause of 3000 and the last line at 10000, a line at
    // 12000 is refused and one at 13000 passes. A refusal doesn't prolong the pause.
    if (_limitTime != 0 && now - _limitTime < pause) {
        refuse(ChatEvent::CHAT_TOO_FAST);
        return false;
    }
    _limitTime = now;
    return true;
}

/// Sends the typed line. A refused line stays in the input field.
void BattleChatView::trySend() {
    if (trim(_inputText->text()).empty()) return;
    const std::string line = ShieldConfig::replace(_inputText->text());
    // The player sees the filtered line, which is also what stays in the field if it is refused.
    _inputText->setText(line);
    if (trim(line).empty() || !mayTalk()) return; // the line was nothing but markup

    Value record = Value::record({{"tp", _sendStatus}});
    if (_sendStatus == Chat::SILIAO) {
        if (_targetID.empty()) {
            // mayTalk() has already started a pause, but nothing was sent, so it is taken back.
            _limitTime = 0;
            return;
        }
        record.set("tid", _targetID);
        record.set("tName", _targetName);
    } else if (const auto answer = QMDebugInfo::getDebugInfo(line); answer && !answer->empty()) {
        // If QMDebugInfo has an answer to the line, it is shown here as a system line and nothing
        // is sent. Private lines skip this test.
        setMessage(Value::record({{"tp", Chat::SYS}, {"ct", *answer}, {"f", self().name}, {"isfb", false}}));
        _inputText->setText("");
        return;
    }
    auto id = make<UserID>();
    id->aid = self().account;
    record.set("f", self().name);
    record.set("fid", id);
    record.set("ct", line);
    record.set("isfb", PreLoader::chatBox());
    // The record already holds the text, so the field can be emptied before listeners hear of the
    // line. The line isn't drawn here; that takes a call of setMessage().
    _inputText->setText("");
    dispatchEvent(make<ChatEvent>(ChatEvent::CHAT_SEND_MSG, true, false, record));
}

} // namespace qm
