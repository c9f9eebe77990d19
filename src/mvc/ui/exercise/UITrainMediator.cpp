/*
 * Turns the training course's notifications into views that lie directly on the stage.
 * `handleNotification` shows and removes the tips, the tab view and the mask itself. It passes the
 * rest to `handlePrompt`, but only while `_prompts` exists, which is from `LOAD_2D_UI` until
 * `DISPOSE_ALL`. Creating a view and placing it are separate steps: all positions come from
 * `resizeUI`, which runs after a view is made and again on `RESIZE_UI`.
 */
#include "mvc/ui/exercise/UITrainMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/exercise/TrainTabView.h"
#include "mvc/ui/exercise/TrainTipView.h"
#include "mvc/ui/exercise/TrainUI.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "uikit/display/text/VTextArea.h"

namespace qm {

UITrainMediator::UITrainMediator() : BaseMediator(NAME) {}
UITrainMediator::~UITrainMediator() = default;

// Holds each name that `handleNotification` or `handlePrompt` compares with. A new branch there
// needs its name here too, or the notification is never delivered.
std::vector<std::string> UITrainMediator::listNotificationInterests() {
    return {Names::SHOW_TRAIN_TAB_VIEW,
            Names::DISPOSE_TRAIN_TAB_VIEW,
            Names::SHOW_TRAIN_MAIN_TIP,
            Names::DISPOSE_TRAIN_MAIN_TIP,
            Names::SHOW_TRAIN_CORNER_TIP,
            Names::DISPOSE_TRAIN_CORNER_TIP,
            Names::SHOW_BACKGROUND_MASK,
            Names::DISPOSE_BACKGROUND_MASK,
            Names::SHOW_TRAIN_KEY,
            Names::SHOW_PRESSED_KEY,
            Names::DISPOSE_PRESSED_KEY,
            Names::DISPOSE_TRAIN_KEY,
            Names::SHOW_MOUSE_LEFT,
            Names::DISPOSE_MOUSE_LEFT,
            Names::SHOW_MOUSE_MOVE,
            Names::DISPOSE_MOUSE_MOVE,
            Names::SHOW_BONUS,
            Names::DISPOSE_BONUS,
            Names::RESIZE_UI,
            Names::DISPOSE_ALL,
            Names::LOAD_2D_UI};
}

template <class View>
static void takeOff(Ref<View>& slot) {
    // The slot is emptied before the view leaves its parent, so code that runs during the removal
    // already finds it null. An empty slot is left as it is, so a view can be disposed of twice.
    if (const Ref<View> old = std::exchange(slot, nullptr)) old->leaveParent();
}

template <class View, class... A>
void UITrainMediator::replace(Ref<View>& slot, A&&... arguments) {
    takeOff(slot);
    slot = make<View>(std::forward<A>(arguments)...);
    uiManager().stage()->add(slot);
    // The view was built with the text scale of that moment, so only the change since then is
    // applied: made at 1.25 and now at 1.5, it is scaled by 1.2.
    uiManager().keepPlaced(slot, [made = VTextArea::s().textSizeScale](DisplayObject& view) {
        view.setScale(VTextArea::s().textSizeScale / made); // `resizeUI` positions the view
    });
    // Needs the slot to be filled already, since `resizeUI` finds the views through the members.
    resizeUI();
}

void UITrainMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const Value& body = notification.body;
    // Everything below uses the stage without a further check, including `resizeUI` and
    // `showMask`.
    if (!uiManager().stage()) return;
    // The last branch lays out again on `RESIZE_UI` even without prompts, because the tips and the
    // mask need it too. A prompt's notification that comes before `LOAD_2D_UI` has no effect.
    if (name == Names::SHOW_TRAIN_TAB_VIEW) replace(_tipTab);
    else if (name == Names::DISPOSE_TRAIN_TAB_VIEW) takeOff(_tipTab);
    else if (name == Names::SHOW_TRAIN_MAIN_TIP) replace(_tipMain, body["title"].toText(), body["content"].toText());
    else if (name == Names::DISPOSE_TRAIN_MAIN_TIP) takeOff(_tipMain);
    else if (name == Names::SHOW_TRAIN_CORNER_TIP) showCornerTip(body.toText());
    else if (name == Names::DISPOSE_TRAIN_CORNER_TIP) takeOff(_tipCorner);
    else if (name == Names::SHOW_BACKGROUND_MASK) showMask();
    else if (name == Names::DISPOSE_BACKGROUND_MASK) takeOff(_backgroundMask);
    else if (name == Names::LOAD_2D_UI) _prompts = make<TrainUI>(uiManager().stage()), resizeUI();
    else if (name == Names::RESIZE_UI || (_prompts && handlePrompt(notification))) resizeUI();

    // Keeps the loading screen in front: the first lesson begins before it closes.
    const Ref<DisplayObject> loading = uiManager().progressView.as<DisplayObject>();
    // Runs after every notification, because `replace` puts each new view on top. A loading screen
    // that isn't on a stage is not brought back.
    if (loading && loading->stage()) uiManager().stage()->add(loading);
}

void UITrainMediator::showCornerTip(const std::string& text) {
    replace(_tipCorner, text, 700, 126, 0xFFFFFFu, 2, "Microsoft Yahei", 20);
    // Must follow `replace`, which makes a new text area each time.
    _tipCorner->textStroke(0, 4, 6); // keeps the text readable over the battle
}

// Uses `_prompts` unchecked, so the caller has to make sure that it isn't null.
bool UITrainMediator::handlePrompt(const Notification& notification) {
    const std::string& name = notification.name;
    const int32_t key = notification.body["key"].toInt32();
    if (name == Names::SHOW_TRAIN_KEY) return _prompts->showKey(key), true;
    if (name == Names::SHOW_PRESSED_KEY) return _prompts->pressKey(key), true;
    if (name == Names::SHOW_MOUSE_MOVE) return _prompts->show("mouseMoveIcon"), true;
    if (name == Names::SHOW_BONUS) return _prompts->show(notification.body["type"].toText()), true;
    if (name == Names::DISPOSE_PRESSED_KEY) _prompts->releaseKey(key);
    else if (name == Names::SHOW_MOUSE_LEFT) _prompts->show("mouseLeftIcon");
    else if (name == Names::DISPOSE_MOUSE_LEFT) _prompts->hide("mouseLeftIcon");
    else if (name == Names::DISPOSE_MOUSE_MOVE) _prompts->hide("mouseMoveIcon");
    else if (name == Names::DISPOSE_BONUS)
        std::ranges::for_each(TrainUI::REWARDS, [&](auto one) { _prompts->hide(one); });
    else if (name == Names::DISPOSE_TRAIN_KEY) _prompts->hideAllKeys();
    else if (name == Names::DISPOSE_ALL) disposeAll();
    return false;
}

/// Removes the prompts; rewards disappear by themselves after their last frame.
void UITrainMediator::disposeAll() {
    _prompts->hideAllKeys();
    for (const char* name : {"mouseLeftIcon", "mouseMoveIcon"}) _prompts->hide(name);
    // From here on, prompts are ignored until the next `LOAD_2D_UI`. The caller `handlePrompt`
    // must not touch `_prompts` after this call. The tips and the mask stay.
    _prompts = nullptr;
}

void UITrainMediator::showMask() {
    const Ref<Stage>& stage = uiManager().stage();
    takeOff(_backgroundMask);
    _backgroundMask = make<Sprite>();
    _backgroundMask->graphics().fill(0xFFFFFF, 0.5);
    _backgroundMask->graphics().rect({0, 0, double(stage->stageWidth()), double(stage->stageHeight())});
    // Index 0 puts the mask behind the stage's other children, so it never covers a tip, whichever
    // of them was shown first.
    stage->addAt(_backgroundMask, 0);
    resizeUI();
}

void UITrainMediator::resizeUI() const {
    const double width = uiManager().stage()->stageWidth(), height = uiManager().stage()->stageHeight();
    const auto place = [&](const Ref<DisplayObject>& one, double top) {
        // Centres the view across the stage: at a width of 1280, a view 700 wide starts at 290.
        // Empty slots are skipped.
        if (one) one->setPosition((width - one->width()) / 2, top);
    };
    place(_tipCorner, 0.9 * height);
    // On a stage with a wider aspect ratio than the lobby's, the arrow that the player follows appears higher up. The
    // tip moves up, too, so that it doesn't hide the arrow.
    const double beyond = std::max(0.0, width - height * places::LOBBY.width / places::LOBBY.height);
    constexpr double highest = 20; // leaves 10 free above the tip's background, which starts 10 above the tip's origin
    // At a height of 1000 the tip starts at 100 and rises by 18 for every 100 of extra width,
    // until it stops at 20 once the extra width reaches about 444.
    place(_tipMain, std::max(0.1 * height - 0.18 * beyond, highest));
    if (_tipTab) place(_tipTab, (height - _tipTab->height()) / 2);
    if (_backgroundMask) _backgroundMask->setWidth(width), _backgroundMask->setHeight(height);
    if (_prompts) _prompts->layOut(width, height);
}

} // namespace qm
