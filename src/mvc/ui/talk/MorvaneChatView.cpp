/*
 * Runs the lobby's chat panel: which lines it shows, who gets the next line, and how it folds and
 * grows. Tabs, channel list and private talks all lead to `setLeftTitle`, which sets view and
 * receiver, and then to `setContents`, which redraws; this order is needed because the filter
 * reads the view. `_siliaos` holds the open talks in the order of their tabs. A written line is
 * checked by `mayTalk` and leaves as a `ChatEvent`; `ChatMediator` sends it and returns it for
 * display.
 */
#include "mvc/ui/talk/MorvaneChatView.h"

#include "config/LanManager.h"
#include "config/ShieldConfig.h"
#include "constants/ChatConstants.h"
#include "constants/SceneStateConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/ChatEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/common/GlowPulse.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/ui/talk/ChatSliderV.h"
#include "mvc/ui/talk/SiliaoButton.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/core/Text.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Clock.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "uikit/display/button/VChatList.h"
#include "uikit/display/event/ListEvents.h"
#include "util/StringUtil.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(MorvaneChatView)

namespace {

using Kinds = ChatConstants;
using Scenes = SceneStateConstants;
constexpr int32_t VIEW_ALL = 1, VIEW_TALK = 9, VIEW_PRIVATE = 10; // all other views have their channel's number
// Indexed by tab, so the order must match the labels set in `built` and the `tab` numbers in
// `channels`.
constexpr int32_t viewOfTab[] = {VIEW_ALL, Kinds::WORLD, Kinds::CURRENT, Kinds::F_TEAM, VIEW_PRIVATE};
constexpr int PRIVATE_TAB = 4, ROWS = 3;
constexpr double GROWS = 155 * places::SCALE; // how much taller the large panel is

struct Channel {
    int32_t kind;
    const char* label;
    uint32_t colour;
    int tab;
};
// The order is that of the drop-down list, whose index selects a row here. The current channel
// must stay first, because `setLeftTitle` and `buildDropList` use the first colour as the default.
constexpr Channel channels[] = {{Kinds::CURRENT, "chat_2", Kinds::MORVANE_CHAT_CURRENT_COLOR_UINT, 2},
                                {Kinds::WORLD, "chat_6", Kinds::MORVANE_CHAT_WORLD_COLOR_UINT, 1},
                                {Kinds::F_TEAM, "chat_3", Kinds::MORVANE_CHAT_TEAM_COLOR_UINT, 3}};

const PlayerVO& self() { return *QMGameEngine::s().chaPlayer; }

/// Whether the present screen needs the panel's space. The panel then folds to a bar.
bool isCollapsible() {
    const int32_t overlay = Scenes::fuState();
    return overlay == Scenes::WAREHOUSE_STATE || overlay == Scenes::STORE_STATE || overlay == Scenes::TEAM_STATE ||
           Scenes::state() == Scenes::CHANNEL_SELECT_STATE;
}

} // namespace

void MorvaneChatView::built() {
    BaseObject::built();
    std::vector<std::string> labels;
    for (const char* key : {"chat_1", "chat_6", "chat_2", "chat_3", "chat_4"}) labels.push_back(lang(key));
    chatTab->setLabels(labels);
    chatTab->selectedHandler = bind(this, &MorvaneChatView::onTab);

    siliaoTab->renderHandler = bind(this, &MorvaneChatView::onSiliaoRow);
    siliaoTab->selectedHandler = bind(this, &MorvaneChatView::selectSiliao);
    siliaoTab->setRenderClass(RenderClass::of<SiliaoButton>());
    siliaoTab->selectByClick = siliaoTab->repeatSelect = true;
    siliaoTab->setLength(0);
    siliaoTab->setSelectable(true);
    siliaoTab->markIndex(-1);
    siliaoContainer->setVisible(false);

    sendButton->setLabel(lang("enter"));
    sendButton->clickHandler = bind(this, &MorvaneChatView::sendTalk);
    logo->addBmp(uiPicture("local.Logo5"));
    txtLines->setMultiline(true);
    txtLines->setWordWrap(true);
    txtLines->pointer = true;
    txtLines->addEventListener("link",
                               guarded(this, [this](Event& event) { onLink(static_cast<TextEvent&>(event).text); }));
    scrollBar->bindObj(txtLines, &TextField::setScroll);
    scrollBar->setEnableMouseWheel(true);
    txtInput->setEditable(true);
    txtInput->setSelectable(true);
    txtInput->pointer = true;
    txtInput->setMaxChars(StringUtil::LONGEST_CHAT_LINE);
    // Has to come before any view is chosen, since `setLeftTitle` writes to `_channel` and places
    // the input beside it.
    buildDropList();

    txtInput->setGround({}); // `inputBg` is the background of both the field and the channel list
    txtInput->setBorder({});
    // From here on the skin's own measures, those of the small panel, are recorded. `layOut`
    // computes from them each time, so repeated folding and growing adds up no error. They must be
    // read before its first call.
    _linesTop = txtLines->y();
    _linesHeight = txtLines->height();
    // The part of the text's height that the track doesn't cover. It stays constant: a text of 150
    // with a track of 120 gives 30, and a text of 400 then gets a track of 370.
    _barEnds = _linesHeight - scrollBar->sliderH();
    _windowHeight = chatWnd->height();
    // Parts that only move when the panel grows. Text and scroll bar also change their height and
    // are handled on their own in `layOut`.
    for (const Ref<DisplayObject>& part :
         std::initializer_list<Ref<DisplayObject>>{chatWnd, chatTab, siliaoContainer, ctrlContainer, imgNew})
        _places.emplace_back(part, part->y());
    _glow = make<GlowPulse>(btnShow);

    chatTab->setIndex(0);
    imgNew->setVisible(false);
    txtTitle->setText(lang("chat_title"));
    btnClose->clickHandler = bind(this, &MorvaneChatView::closeAllSiliao);
    addEventListener(ChatEvent::CHAT_CLOSE_SILIAO, bind(this, &MorvaneChatView::closeSiliao));
    const auto opens = [this](int32_t state) {
        // Any use of these buttons counts as noticing the new lines, so the glow ends before the
        // state changes.
        return guarded(this, [this, state] {
            onMsgRemove();
            setState(state);
        });
    };
    btnShow->clickHandler = opens(STATE_MAX);
    btnMax->clickHandler = opens(STATE_MAX);
    btnHide->clickHandler = guarded(this, [this] {
        onMsgRemove();
        setState(isCollapsible() ? STATE_HIDE : STATE_MIN);
    });
}

void MorvaneChatView::onStage(Stage& stage) {
    BaseObject::onStage(stage);
    // Listens on the stage rather than on the input, hence the test of the focus in `onKeyUp`.
    stage.addEventListener("keyUp", bind(this, &MorvaneChatView::onKeyUp));
}
void MorvaneChatView::offStage(Stage& stage) {
    stage.removeEventListener("keyUp", bind(this, &MorvaneChatView::onKeyUp));
    BaseObject::offStage(stage);
}

void MorvaneChatView::destroy() {
    // The glow works on `btnShow`, a part of this panel, so it ends before the parts are
    // destroyed.
    onMsgRemove();
    leaveParent();
    _channel->dispose();
    BaseObject::destroy();
}

// --- Folding and growing -----------------------------------------------------------------------------------------

void MorvaneChatView::updataShowState() { setState(isCollapsible() ? STATE_HIDE : STATE_MIN); }

// Brings visibility, places and buttons in line with the new state. Asking for the present state
// does nothing, so it also leaves the scroll position alone.
void MorvaneChatView::setState(int32_t state) {
    if (state == _state) return;
    _state = state;
    fold(state == STATE_HIDE);
    layOut();
    btnMax->setVisible(state == STATE_MIN);
    btnHide->setVisible(state == STATE_MAX);
    // Folding stops here and thereby keeps `_isShow`, the memory of a private line without an open
    // talk. Unfolding shows the mark accordingly and uses the memory up.
    if (state == STATE_HIDE) return;
    imgNew->setVisible(_isShow);
    _isShow = false;
}

// The panel grows upwards: tops move up by `more` and heights increase by it, so lower edges stay.
// With `more` at 200, a text at 300 with height 100 goes to 100 with height 300 and still ends at
// 400.
void MorvaneChatView::layOut() {
    // Without open talks, the text also takes the space of their row.
    const double more = _state == STATE_MAX ? GROWS : 0, row = _siliaos.empty() ? siliaoContainer->height() : 0;
    for (const auto& [part, y] : _places) part->setY(y - more);
    // Overrides the place that the loop has just set: in the folded state the buttons sit at the
    // input's bar.
    if (_state == STATE_HIDE) ctrlContainer->setY(inputBg->y() + 2);
    chatWnd->setHeight(_windowHeight + more);
    txtLines->setY(_linesTop - more - row);
    txtLines->setHeight(_linesHeight + more + row);
    scrollBar->setY(txtLines->y());
    scrollBar->setSliderH(txtLines->height() - _barEnds);
    resetScroll();
}

void MorvaneChatView::showTalks() {
    siliaoContainer->setVisible(_state != STATE_HIDE && !_siliaos.empty());
    // The first or last talk changes the space left for the text, so everything is placed again.
    layOut();
}

void MorvaneChatView::fold(bool folded) {
    txtTitle->setVisible(folded);
    btnShow->setVisible(folded);
    for (const Ref<DisplayObject>& part : std::initializer_list<Ref<DisplayObject>>{
             txtLines, txtInput, scrollBar, logo, sendButton, chatWnd, inputBg, _channel, chatTab})
        part->setVisible(!folded);
    siliaoContainer->setVisible(!folded && !_siliaos.empty());
    if (folded) imgNew->setVisible(false);
}

// Goes to the newest line, which is drawn last. Call this after the text or the field's height has
// changed, because the range comes from both.
void MorvaneChatView::resetScroll() {
    scrollBar->setRange(txtLines->height(), txtLines->textHeight());
    scrollBar->setPercent(1);
    txtLines->setScroll(1);
}

void MorvaneChatView::onSiliaoMsg() {
    // `btnShow` is visible only while the panel is folded, so a glow makes sense only then.
    if (_state == STATE_HIDE) _glow->start();
}
void MorvaneChatView::onMsgRemove() { _glow->stop(); }

// --- Views and channels ------------------------------------------------------------------------------------------

void MorvaneChatView::onTab(int tab) {
    siliaoTab->markIndex(-1);
    const int32_t view = viewOfTab[tab];
    if (tab == PRIVATE_TAB) {
        // The private tab shows the lines of all talks, and opening it counts as having seen them.
        _siliaoStatus = 0;
        _isShow = false;
        imgNew->setVisible(false);
    } else if (view == _worldStatus) {
        // Choosing the present view again keeps its text and scroll position.
        return;
    }
    setLeftTitle(view);
    setContents(view);
    resetScroll();
}

void MorvaneChatView::buildDropList() {
    constexpr double letters = 20 / places::SCALE, top = 13 / places::SCALE, margin = 6;
    _channel = make<VChatList>(UIManager::instance().stage());
    _channel->setScale(places::SCALE);
    // The label and colour on the button must be those of the first channel, which is the receiver
    // until another is chosen.
    _channel->createButton(text("chat_2") + "/", channels[0].colour, letters, "宋体");
    const Ref<DisplayObject> ground = LoadManager::getObject("ui", "ui.chat.drop", "resUI");
    _channel->setDropPanel(ground);
    _channel->lift = top; // so that the list doesn't cover the input's frame
    std::vector<uint32_t> colours;
    std::vector<std::string> labels;
    for (const Channel& channel : channels) {
        colours.push_back(channel.colour);
        labels.push_back(text(channel.label) + "/");
    }
    _channel->setColors(colours);
    _channel->setDataProvider(labels);
    if (ground) {
        ground->setX(-margin);
        // Moved left by one margin and widened by two, the background sticks out equally on both
        // sides: 80 becomes 92, starting at -6.
        ground->setWidth(ground->width() + 2 * margin);
    }
    _channel->setPosition(txtInput->x(), txtInput->y() + top * places::SCALE);
    _channel->addEventListener(VDropListEvent::DROP_ITEM_CLICK, bind(this, &MorvaneChatView::onChannel));
    add(_channel);
}

void MorvaneChatView::onChannel(Event& event) {
    const int index = static_cast<VDropListEvent&>(event).index;
    if (index < 0 || index >= std::ssize(channels)) return;
    const Channel& chosen = channels[index];
    _channel->currIndex = index;
    setLeftTitle(chosen.kind);
    setContents(chosen.kind);
    siliaoTab->markIndex(-1);
    // The view is already set at this point, so if the tab reports the change, `onTab` finds
    // nothing new and returns.
    chatTab->setIndex(chosen.tab);
    if (const Ref<Stage> on = stage()) on->setFocus(txtInput);
}

/// Sets the view, and the channel or player that gets the next line.
void MorvaneChatView::setLeftTitle(int32_t view) {
    _worldStatus = view;
    std::string title = text("chat_2");
    uint32_t colour = channels[0].colour;
    // The default for views that name no receiver, such as all lines or all private lines, and for
    // a talk without a target. The branches below replace it.
    _sendStatus = Kinds::CURRENT;
    if (view == VIEW_TALK && !_targetName.empty()) {
        _sendStatus = Kinds::SILIAO;
        title = _targetName;
        colour = Kinds::MORVANE_CHAT_SILIAO_COLOR_UINT;
    }
    for (const Channel& channel : channels) {
        if (channel.kind != view) continue;
        _sendStatus = channel.kind;
        title = text(channel.label);
        colour = channel.colour;
    }
    _channel->setTextColor(colour);
    _channel->setText(title + "/");
    // The right edge is taken before the field moves, so the input shrinks or grows with the
    // title's width. A field from 100 to 400 whose title now ends at 150 becomes 250 wide.
    const double end = txtInput->x() + txtInput->width();
    txtInput->setX(_channel->x() + (_channel->getTextWidth() + 2) * places::SCALE);
    txtInput->setWidth(end - txtInput->x());
    txtInput->setColour(colour);
}

// --- Talks with single players -----------------------------------------------------------------------------------

void MorvaneChatView::onSiliaoRow(const Ref<BaseObject>& row, int index) {
    // The list may ask for a row beyond the open talks; such a row is left as it is.
    if (index >= 0 && index < std::ssize(_siliaos)) row->setUserData(_siliaos[static_cast<size_t>(index)]);
}

void MorvaneChatView::setTarget(const Siliao& talk) {
    _targetName = talk.n;
    _targetID = talk.id;
    _targetVip = talk.vl;
    _targetQuality = talk.vq;
}

// Opens a talk or returns to an open one, whose name, tier and level are then updated. A talk with
// oneself is ignored, and a folded panel opens in its large form.
void MorvaneChatView::setSiliao(const std::string& name, const std::string& account, int32_t quality, int32_t level) {
    if (account == self().account) return;
    if (_state == STATE_HIDE) setState(STATE_MAX);
    auto found = std::ranges::find(_siliaos, account, [](const auto& talk) { return talk->id; });
    if (found == _siliaos.end()) found = _siliaos.insert(found, make<Siliao>());
    Siliao& talk = **found;
    talk.id = account, talk.n = name, talk.vq = quality, talk.vl = level;
    const int index = static_cast<int>(found - _siliaos.begin()), count = static_cast<int>(_siliaos.size());
    siliaoTab->setLength(count);
    // Scrolls only if the tab is outside the three visible ones. With tabs 0 to 2 in view, talk 4
    // moves the start to 2, so that 2 to 4 show; a talk left of the view is handled by the lower
    // bound of 0.
    if (index < siliaoTab->index() || index >= siliaoTab->index() + ROWS)
        siliaoTab->setIndex(std::max(index + 1 - ROWS, 0));
    showTalks();
    chooseSiliao(index);
}

void MorvaneChatView::chooseSiliao(int index) {
    siliaoTab->markIndex(index);
    selectSiliao(index);
}

void MorvaneChatView::selectSiliao(int index) {
    if (index < 0 || index >= std::ssize(_siliaos)) return;
    const Ref<Siliao> talk = _siliaos[static_cast<size_t>(index)];
    talk->msg = false;
    // Status and target come before the next two calls: `setLeftTitle` needs the name for the
    // title and receiver, and the filter in `setContents` needs the status and the account.
    _siliaoStatus = 1;
    chatTab->setSelectedIndex(-1);
    setTarget(*talk);
    setLeftTitle(VIEW_TALK);
    setContents(VIEW_TALK, _targetID);
    resetScroll();
    siliaoTab->refresh(); // removes the mark for new lines from the tab
    if (const Ref<Stage> on = stage()) on->setFocus(txtInput);
}

void MorvaneChatView::closeSiliao(Event& event) {
    const Ref<SiliaoButton> tab = event.target.as<SiliaoButton>();
    if (!tab) return;
    const auto closed = std::ranges::find(_siliaos, tab->aid(), [](const auto& talk) { return talk->id; });
    if (closed == _siliaos.end()) return;
    // Both indices are read before the removal shifts the later talks.
    const int place = static_cast<int>(closed - _siliaos.begin()), chosen = siliaoTab->selectedIndex();
    _siliaos.erase(closed);
    const int left = static_cast<int>(_siliaos.size());
    // Moves the visible tabs back by one, so that no empty place remains at the end: of four talks
    // with 1 to 3 in view, three are left and the view starts at 0.
    if (left >= ROWS && siliaoTab->index() > 0) siliaoTab->setIndex(siliaoTab->index() - 1);
    siliaoTab->setLength(left);
    if (left == 0) return leaveSiliao();
    // Closing talk 1 while 2 is selected moves the mark to 1. If the closed talk was itself
    // selected, its successor is chosen, or the last one left: closing the selected 2 of three
    // talks chooses 1.
    if (chosen > place) siliaoTab->markIndex(chosen - 1); // the same talk stays selected
    else if (chosen == place) chooseSiliao(std::min(place, left - 1));
}

void MorvaneChatView::closeAllSiliao() {
    if (_siliaos.empty()) return;
    // Only the tabs go; the kept private lines stay and still appear under the private tab.
    _siliaos.clear();
    siliaoTab->setLength(0);
    siliaoTab->setIndex(0);
    leaveSiliao();
}

// Common end of closing the last talk and closing all: clears the receiver, gives the row's space
// back to the text and returns to the first tab. `_siliaos` must be empty by now, or the row would
// stay.
void MorvaneChatView::leaveSiliao() {
    siliaoTab->markIndex(-1);
    setTarget({});
    _siliaoStatus = 0;
    showTalks();
    chatTab->setIndex(0);
}

/// Draws attention to a private line of another player.
void MorvaneChatView::promptSiliao(const std::string& account) {
    if (account == self().account) return;
    onSiliaoMsg();
    const auto found = std::ranges::find(_siliaos, account, [](const auto& talk) { return talk->id; });
    // With an open talk, the mark goes on its tab; the general mark is for players without one.
    if (found != _siliaos.end()) {
        (*found)->msg = true;
        siliaoTab->refresh();
        return;
    }
    _isShow = true;
    if (_state != STATE_HIDE) imgNew->setVisible(true);
}

/// Opens the menu of a player whose name was clicked. `link`: name and account, separated by the last "#".
void MorvaneChatView::onLink(const std::string& link) {
    // "A#1#77" gives the name "A#1" and the account "77".
    const size_t cut = link.rfind('#');
    const Ref<Stage> on = stage();
    if (cut == std::string::npos || !on) return;
    const auto player = make<PlayerBroadcastInfo>();
    player->n = link.substr(0, cut);
    player->aid = make<UserID>();
    player->aid->aid = link.substr(cut + 1);
    // The link carries no platform, so the player's own is used.
    player->aid->pf = self().platform;
    const Point at = on->pointerPosition();
    sendNotification(Names::SHOW_FRIEND_TIP, Value::record({{"p", player}, {"x", at.x}, {"y", at.y}}));
}

// --- Sending -----------------------------------------------------------------------------------------------------

void MorvaneChatView::onKeyUp(KeyboardEvent& event) {
    const Ref<Stage> on = stage();
    if (event.code == Keys::ENTER && on && on->focus() == txtInput) sendTalk();
}

void MorvaneChatView::refuse(const char* event) { dispatchEvent(make<ChatEvent>(event, true)); }

// Decides whether the receiver may be written to now, and reports the reason if not. On success it
// usually notes the time, so call it only when the line is about to be sent.
bool MorvaneChatView::mayTalk() {
    const int32_t pause = QMGameEngine::getChatLimitTime();
    const bool world = _sendStatus == Kinds::WORLD;
    const auto refused = [this](const char* event) {
        refuse(event);
        return false;
    };
    // The largest integer stands for a pause without end and is reported as a level too low. The
    // world channel is exempt.
    if (!world && pause == std::numeric_limits<int32_t>::max()) return refused(ChatEvent::CHAT_LOW_LEVEL);
    if (_sendStatus == Kinds::F_TEAM && self().teamName.empty()) return refused(ChatEvent::CHAT_NO_TEAM);
    const int64_t now = Clock::runtimeMs();
    // 0 means that no pause is running, so the first line passes. With a pause of 5000 after a
    // line at 60000, a line at 63000 is refused and one at 65000 passes.
    if (_limitTime != 0) {
        // A world line neither waits for a running pause nor restarts it; its limit is the horn
        // that `ChatMediator` takes.
        if (world) return true;
        if (now - _limitTime < pause) return refused(ChatEvent::CHAT_TOO_FAST);
    }
    _limitTime = now;
    return true;
}

/// Sends the line in the input. A refused line stays there.
void MorvaneChatView::sendTalk() {
    if (trim(txtInput->text()).empty()) return;
    const std::string line = ShieldConfig::replace(txtInput->text());
    // Written back before the checks, so a refused line stays in the input in its filtered form.
    txtInput->setText(line);
    if (trim(line).empty() || !mayTalk()) return; // empty: it was nothing but markup

    // An expired VIP membership is sent as tier and level 0.
    const bool member = !self().vipIsTimeout();
    Value record = Value::record(
        {{"tp", _sendStatus}, {"quality", member ? self().vipAdvance() : 0}, {"vl", member ? self().vipLevel() : 0}});
    if (_sendStatus == Kinds::SILIAO) {
        if (_targetID.empty()) {
            // Takes back the time that `mayTalk` noted, because nothing was sent.
            _limitTime = 0;
            return;
        }
        record.set("tid", _targetID);
        record.set("tName", _targetName);
        // Replaces the sender's tier and level with the receiver's, because `showLine` puts the
        // receiver's name in the player's own private lines.
        record.set("quality", _targetQuality);
        record.set("vl", _targetVip);
    }
    const auto id = make<UserID>();
    id->aid = self().account;
    record.set("f", self().name);
    record.set("fid", id);
    record.set("ct", line);
    record.set("isfb", PreLoader::chatBox());
    // The record already holds the line, so the input can be emptied before the listeners run.
    txtInput->setText("");
    dispatchEvent(make<ChatEvent>(ChatEvent::CHAT_SEND_MSG, true, false, record));
}

} // namespace qm
