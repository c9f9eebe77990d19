/*
 * Runs a keyboard lesson as a list of steps, each with a key, its pictures and a text. `built`
 * collects the pictures, and `start` checks them, creates the text and begins listening to the
 * stage. From then on key events drive everything: pressing turns a key red, and releasing the
 * right one advances `step_` and redraws. `text_` also serves as the sign that the lesson runs: it
 * is null before `start` and after `end`. The subclasses supply only the steps and the place on
 * the stage.
 */
#include "mvc/ui/tutorials/KeyTutorials.h"

#include "config/LanManager.h"
#include "loading/LoadManager.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"

namespace qm {

// --- The keys ----------------------------------------------------------------------------------------------------

void KeyTutorial::Key::show(const Ref<Clip>& one) const {
    // Shows one of the three pictures and hides the others; null hides all of them. Pictures that
    // the skin lacks are skipped.
    for (const auto& clip : {plain, blue, red})
        if (clip) clip->setVisible(clip == one);
    if (blue && blue == one) blue->play();
    else if (blue) blue->stop();
}

void KeyTutorial::built() {
    const Ref<Clip> art = LoadManager::getMC("ui.TrainUI");
    for (const Step& step : steps_) {
        const std::string name = step.key;
        auto clip = [&](const std::string& child) { return art ? art->child<Clip>(child) : Ref<Clip>(); };
        // Adds an entry even if pictures are missing, so that an index means the same in `keys_`
        // and `steps_`. `start` refuses to run with such a gap.
        keys_.push_back({clip(name), clip(name + "_blue"), clip(name + "_red")});
    }
}

void KeyTutorial::layOut() {
    if (!text_ || !stage()) return;
    const auto width = [&](int key) { return keys_[static_cast<size_t>(key)].plain->width(); };
    const Point c = centre();
    // In the order of the steps: above the centre, at it, left and right of it. With keys of 50 x
    // 50 and the centre at (400, 300) these are (400, 250), (400, 300), (350, 300) and (450, 300);
    // the text goes to (350, 360).
    const Point places[] = {{c.x, c.y - keys_[0].plain->height()}, c, {c.x - width(2), c.y}, {c.x + width(1), c.y}};
    const Point below{places[2].x, c.y + keys_[2].plain->height() + 10};
    text_->setPosition(below.x, below.y);
    add(text_);
    for (size_t i = 0; i < keys_.size(); ++i) {
        // The keys after the movement keys share one place, which works because they are shown one
        // at a time.
        const Point place = i < movement ? places[i] : places[2];
        for (const auto& clip : {keys_[i].plain, keys_[i].blue, keys_[i].red}) {
            clip->setPosition(place.x, place.y);
            add(clip);
        }
    }
}

// --- Steps -------------------------------------------------------------------------------------------------------

void KeyTutorial::start() {
    for (const Key& key : keys_)
        if (!key.plain || !key.blue || !key.red) return; // without its pictures there is nothing to teach with
    text_ = make<TextField>("", TextFormat{.font = "Microsoft YaHei", .size = 30, .colour = 0x00FF00});
    text_->setAutoSize(AutoSize::left);
    text_->setFilters({Filter::glow(0, 1, 2, 2, 10)});
    text_->pointer = false;
    // `text_` must exist by now, because `layOut` does nothing without it.
    UIManager::instance().keepPlaced(Ref(this), guarded(this, [this] { layOut(); }));
    stage()->addEventListener("keyDown", bind(this, &KeyTutorial::onKeyDown));
    stage()->addEventListener("keyUp", bind(this, &KeyTutorial::onKeyUp));
    showStep();
}

void KeyTutorial::showStep() {
    if (step_ >= static_cast<int>(steps_.size())) return end();
    // While movement is taught, the other three movement keys stay visible at rest. Later steps
    // hide all keys but their own.
    for (size_t i = 0; i < keys_.size(); ++i)
        keys_[i].show(step_ < movement && i < movement ? keys_[i].plain : nullptr);
    const auto now = static_cast<size_t>(step_);
    keys_[now].show(keys_[now].blue);
    text_->setText(lang(steps_[now].text));
}

void KeyTutorial::end() {
    // Runs after the last step and again from `destroy`; the second call finds no text and
    // returns.
    if (!text_) return;
    for (const Key& key : keys_) key.show({});
    if (const Ref<Stage> on = stage()) {
        on->removeEventListener("keyDown", bind(this, &KeyTutorial::onKeyDown));
        on->removeEventListener("keyUp", bind(this, &KeyTutorial::onKeyUp));
    }
    text_->leaveParent();
    text_ = {};
}

void KeyTutorial::destroy() {
    end();
    BaseObject::destroy();
}

void KeyTutorial::onKeyDown(KeyboardEvent& event) {
    for (size_t i = 0; i < steps_.size(); ++i) {
        // During the first four steps any movement key answers to being pressed, even if it isn't
        // its turn. After them only the key of the current step does.
        const bool shown = i < movement ? step_ < movement : static_cast<int>(i) == step_;
        if (shown && steps_[i].code == event.code) keys_[i].show(keys_[i].red);
    }
}

void KeyTutorial::onKeyUp(KeyboardEvent& event) {
    if (!text_) return;
    // Any release redraws, which also returns a held key to its normal picture. At step 0,
    // releasing D only turns D plain again, while releasing W moves on to step 1. The index is
    // valid because `end` clears `text_` once the steps are used up.
    if (steps_[static_cast<size_t>(step_)].code == event.code) ++step_;
    showStep();
}

// --- For whom ----------------------------------------------------------------------------------------------------

FirstBattleTutorialManager::FirstBattleTutorialManager()
    : KeyTutorial({{'W', "keyW", "firstBattleTutorialTip0"},
                   {'S', "keyS", "firstBattleTutorialTip1"},
                   {'A', "keyA", "firstBattleTutorialTip2"},
                   {'D', "keyD", "firstBattleTutorialTip3"},
                   {' ', "keySpace", "firstBattleTutorialTip4"},
                   {'4', "key4", "firstBattleTutorialTip5"},
                   {'B', "keyB", "firstBattleTutorialTip6"}}) {}

Point FirstBattleTutorialManager::centre() const { return {stage()->stageWidth() / 2.0, stage()->stageHeight() / 5.0}; }

// The four movement keys must come first and in this order, because `layOut` places them by index.
InviteTutorialManager::InviteTutorialManager()
    : KeyTutorial({{'W', "keyW", "inviteTutorialTip0"},
                   {'S', "keyS", "inviteTutorialTip2"},
                   {'A', "keyA", "inviteTutorialTip3"},
                   {'D', "keyD", "inviteTutorialTip4"},
                   {'B', "keyB", "inviteTutorialTip1"}}) {}

// Two thirds of the way across and down: (800, 600) on a stage of 1200 x 900.
Point InviteTutorialManager::centre() const { return {stage()->stageWidth() / 1.5, stage()->stageHeight() / 1.5}; }

} // namespace qm
