/*
 * Shows the training course's prompts on the stage: keys in three looks, mouse icons and rewards.
 * The constructor takes all clips from one skin, keys into `_keys` and the rest into `_clips` by
 * name. `showKey` and `pressKey` set the looks, and `showAllKeys` puts the matching clips on the
 * stage. `layOut` places the clips whether or not they are on the stage. A clip that the skin
 * lacks is null, which the methods for showing and hiding accept.
 */
#include "mvc/ui/exercise/TrainUI.h"

#include "battle/render/overlay/EscView2.h"
#include "loading/LoadManager.h"

#include <algorithm>

namespace qm {

namespace {

// Keys of the first two groups appear together with their whole group; a key that is `ALONE`
// appears by itself.
enum Group { WEAPONS, MOVEMENT, ALONE };
struct PromptKey {
    int32_t code;
    const char* name; // in the names of its clips: "W" in "keyW", "keyW_blue" and "keyW_red"
    Group group;
};
// A key's position here is also its index in `_keys`. The table must have `KEYS` entries, as a
// shorter one would end in entries with a null name.
constexpr std::array<PromptKey, TrainUI::KEYS> promptKeys{{{'1', "1", WEAPONS},
                                                           {'2', "2", WEAPONS},
                                                           {'3', "3", WEAPONS},
                                                           {'4', "4", WEAPONS},
                                                           {'W', "W", MOVEMENT},
                                                           {'A', "A", MOVEMENT},
                                                           {'S', "S", MOVEMENT},
                                                           {'D', "D", MOVEMENT},
                                                           {27, "Esc", ALONE},
                                                           {16, "Shift", ALONE},
                                                           {' ', "Space", ALONE}}};
// Indexed by the value of a key's look, so the order must be that of the looks.
constexpr const char* lookNames[] = {"", "_blue", "_red"};
constexpr const char* mouse[] = {"mouseLeftIcon", "mouseMoveIcon"};

// Gives `promptKeys.size()` for a code that isn't in the table; callers with arbitrary codes must
// check for it.
size_t indexOf(int32_t code) {
    return static_cast<size_t>(std::ranges::find(promptKeys, code, &PromptKey::code) - promptKeys.begin());
}

} // namespace

TrainUI::TrainUI(const Ref<Sprite>& stage) : _stage(stage) {
    const Ref<Clip> art = LoadManager::getMC("ui.TrainUI");
    if (!art) return; // without these pictures the course shows only its texts
    for (size_t i = 0; i < promptKeys.size(); ++i)
        for (size_t look = 0; look < 3; ++look)
            _keys[i].clips[look] = art->child<Clip>(std::string("key") + promptKeys[i].name + lookNames[look]);
    for (const char* name : mouse) _clips[name] = art->child<Clip>(name);
    for (const char* name : REWARDS) {
        const Ref<Clip> reward = _clips[name] = art->child<Clip>(name);
        // A reward takes itself off the stage at its last frame. The lambda holds a bare pointer,
        // since a `Ref` kept in the clip's own callback would make the clip own itself.
        if (reward) reward->atFrame(reward->frames(), guarded(reward, [it = reward.get()] { it->leaveParent(); }));
    }
}
TrainUI::~TrainUI() = default;

// --- On the stage ------------------------------------------------------------------------------------------------

void TrainUI::addTimeclipUI(const Ref<Clip>& clip) const {
    const Ref<Sprite> stage = _stage.lock();
    if (!clip || !stage) return;
    // A clip that is already on the stage keeps its place and just starts again.
    if (stage->indexOf(clip) < 0) {
        const int top = stage->count() - 1;
        // Stays below an `EscView2` on top: with five children and that view at 4, the clip goes
        // in at 4 and the view moves to 5. Otherwise the clip goes in at 5, on top.
        stage->addAt(clip, stage->at(top).as<EscView2>() ? top : top + 1);
    }
    clip->play(1);
}

void TrainUI::removeTimeclipUI(const Ref<Clip>& clip) {
    if (!clip) return;
    clip->show(1);
    clip->leaveParent();
}

// Null for an unknown name as well as for a clip missing from the skin; `show` and `hide` do
// nothing then.
Ref<Clip> TrainUI::clip(const std::string& name) const {
    const auto found = _clips.find(name);
    return found == _clips.end() ? nullptr : found->second;
}
void TrainUI::show(const std::string& name) { addTimeclipUI(clip(name)); }
void TrainUI::hide(const std::string& name) { removeTimeclipUI(clip(name)); }

// --- Keys --------------------------------------------------------------------------------------------------------

TrainUI::Key* TrainUI::keyOf(int32_t code) {
    const size_t index = indexOf(code);
    // Keys that aren't being prompted count as absent, so pressing them changes no look.
    return index < _keys.size() && _keys[index].look != NONE ? &_keys[index] : nullptr;
}

// 'W' shows W as due beside plain A, S and D; Esc shows Esc alone. An unknown code leaves no key
// on the stage, as the old ones are hidden first.
void TrainUI::showKey(int32_t code) {
    hideAllKeys();
    const size_t due = indexOf(code);
    if (due == promptKeys.size()) return;
    const Group group = promptKeys[due].group;
    for (size_t i = 0; i < promptKeys.size(); ++i)
        if (group != ALONE && promptKeys[i].group == group) _keys[i].look = PLAIN;
    // Must follow the loop, which has just made this key plain with its group.
    _keys[due].look = DUE;
    showAllKeys();
}

void TrainUI::pressKey(int32_t code) {
    if (Key* key = keyOf(code)) key->look = HELD;
    showAllKeys();
}
void TrainUI::releaseKey(int32_t code) {
    if (Key* key = keyOf(code)) key->look = PLAIN;
}

void TrainUI::takeOffKeys() {
    // Takes off the clips of all looks, because a key's look may have changed since its clip was
    // added.
    for (const Key& key : _keys) std::ranges::for_each(key.clips, removeTimeclipUI);
}
void TrainUI::hideAllKeys() {
    takeOffKeys();
    for (Key& key : _keys) key.look = NONE;
}
void TrainUI::showAllKeys() {
    // Without this, the clip of a key's former look would stay on the stage beside the new one.
    takeOffKeys();
    for (const Key& key : _keys)
        if (key.look != NONE) addTimeclipUI(key.clips[static_cast<size_t>(key.look)]);
}

// --- Places ------------------------------------------------------------------------------------------------------

static void centre(const Ref<Clip>& clip, double x, double y) {
    if (clip) clip->setPosition(x - clip->width() / 2, y - clip->height() / 2);
}

// On a stage of 1600 x 900, keys gather around (400, 450), mouse icons are centred at (1200, 450)
// and rewards at (800, 630). Sizes come from the clips, so this needs no clip on the stage.
void TrainUI::layOut(double stageWidth, double stageHeight) {
    const double x = stageWidth / 4, y = stageHeight / 2;
    for (const char* name : mouse) centre(clip(name), 3 * x, y);
    for (const char* name : REWARDS) centre(clip(name), stageWidth / 2, 0.7 * stageHeight);

    const auto plain = [&](int32_t code) { return _keys[indexOf(code)].clips[PLAIN]; };
    // Without the skin there are no sizes to read below.
    if (!plain('1')) return;
    const auto width = [&](int32_t code) { return plain(code)->width(); };
    const auto place = [&](int32_t code, double left, double top) {
        // All looks get the same corner, worked out from the plain clip, so that the corner stays
        // put when the look changes.
        for (const Ref<Clip>& one : _keys[indexOf(code)].clips)
            if (one) one->setPosition(left, top);
    };
    // A row with the gap between 2 and 3 at x: with keys 50 wide and x = 400, the keys 1 to 4
    // start at 300, 350, 400 and 450.
    place('3', x, y);
    place('4', x + width('3'), y);
    place('2', x - width('2'), y);
    place('1', x - width('2') - width('1'), y);
    // S starts at (x, y), with A and D at its sides and W directly above it, as on a keyboard.
    place('S', x, y);
    place('A', x - width('A'), y);
    place('D', x + width('S'), y);
    place('W', x, y - plain('W')->height());
    // These are centred on the point instead: a key of 200 x 50 at (400, 450) starts at (300,
    // 425).
    for (const PromptKey& key : promptKeys)
        if (key.group == ALONE) place(key.code, x - width(key.code) / 2, y - plain(key.code)->height() / 2);
}

} // namespace qm
