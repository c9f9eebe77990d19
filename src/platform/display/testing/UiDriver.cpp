/*
 * Operates a stage as a user would, for tests: it finds objects by dotted names, sends pointer,
 * touch and key input to the stage's `Input`, and lets time pass. Actions on a path such as
 * `click` or `drag` first `aim`, which makes sure that the object would really be hit, then send
 * the input and call `step`, so that the program can react before the next action. `step` moves
 * the test clock if there is one, otherwise it turns the event loop. `run` splits a script into
 * words and maps each line to one of these methods. What goes wrong on the screen is thrown as
 * `UiError`, to which `run` adds the line.
 */
#include "platform/display/testing/UiDriver.h"

#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "platform/core/Value.h"
#include "platform/display/input/Input.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/paint/Cairo.h"
#include "platform/display/paint/Draw.h"
#include "platform/display/paint/StagePainter.h"
#include "platform/display/testing/Png.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/gpu/Bitmap.h"
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"

#include <chrono>
#include <map>
#include <thread>

namespace {
constexpr int64_t frameMs = 33;

template <class Visit>
void walk(const Ref<DisplayObject>& object, const std::string& path, Visit visit) {
    // A nameless object adds nothing to the path, so `visit` gets the path of its closest named
    // ancestor. Visitors that want named objects must check `name` themselves.
    const std::string here = object->name.empty() ? path : path.empty() ? object->name : path + "." + object->name;
    visit(object, here);
    if (auto box = object.as<Sprite>())
        for (auto& child : box->children()) walk(child, here, visit);
}

/// Whether an object's whole path fits a wanted one: "home.alert.buttons.btnOk" fits "alert.btnOk". The wanted names
/// must appear in this order, and the last one must be the object's own.
bool fits(std::string_view path, std::string_view wanted) {
    auto have = split(path, "."), want = split(wanted, ".");
    if (have.empty() || have.back() != want.back()) return false;
    size_t next = 0;
    // Wanted names are ticked off from left to right and others are skipped. "buttons.alert.btnOk"
    // doesn't fit "home.alert.buttons.btnOk": after "buttons", no "alert" follows.
    for (auto& name : have)
        if (next < want.size() && name == want[next]) ++next;
    return next == want.size();
}

bool isVisible(Ref<DisplayObject> object) {
    for (; object; object = object->parent())
        if (!object->visible()) return false;
    return true;
}

/// Whether an object takes the pointer. Its nameless parents are checked, too, because they are components that wrap
/// the object: when one is disabled, so is the object.
bool isEnabled(const Ref<DisplayObject>& object) {
    if (!object->isContainer()) return true;
    // The object itself is checked even if it has a name; the climb ends below the first named
    // parent, so a disabled named container doesn't count here.
    for (Ref<Sprite> box = object.as<Sprite>(); box; box = box->parent()) {
        if (!box->pointer && !box->childPointer) return false;
        if (!box->parent() || !box->parent()->name.empty()) break;
    }
    return true;
}

/// A name for error messages: the object's own, or "something in" its closest named ancestor. Popups have no names:
/// they, and the background that dims the screen behind them, are called by the popup's class.
std::string nameOf(const Ref<DisplayObject>& object) {
    // Plain sprites and the stage tell nothing about what they are for; an object of another class
    // does.
    const auto isView = [](const DisplayObject& o) {
        return typeid(o) != typeid(Sprite) && typeid(o) != typeid(Stage);
    };
    Ref<DisplayObject> view;
    // `view` is overwritten on the way up, so without a named ancestor the outermost one remains,
    // which is the popup rather than a part of it.
    for (auto o = object; o; o = o->parent()) {
        if (!o->name.empty()) return o == object ? o->name : "something in " + o->name;
        if (isView(*o)) view = o;
    }
    // Nothing above had a telling class, as with a plain background. The search goes down through
    // the last child each time, the one in front, until it meets such a class. A null object skips
    // both loops and gives "the stage".
    for (auto o = object; o && !view;) {
        const auto box = o.as<Sprite>();
        o = box && box->count() > 0 ? box->children().back() : Ref<DisplayObject>();
        if (o && isView(*o)) view = o;
    }
    return view ? Value(view).typeName() : "the stage";
}

std::vector<std::string> wordsOf(std::string_view line) {
    std::vector<std::string> words;
    for (size_t i = 0; i < line.size();) {
        if (line[i] == ' ' || line[i] == '\t' || line[i] == '\r') {
            ++i;
            continue;
        }
        // Quotes count only at the start of a word, and there are no escapes. `""` gives an empty
        // word, and a text without its end runs to the end of the line.
        const bool quoted = line[i] == '"';
        const size_t from = quoted ? i + 1 : i;
        const size_t end = std::min(line.find_first_of(quoted ? "\"" : " \t\r", from), line.size());
        words.emplace_back(line.substr(from, end - from));
        i = end + (quoted ? 1 : 0);
    }
    return words;
}
} // namespace

// `clock` may be null; time is then real, and `step` turns the event loop instead of advancing the
// clock.
UiDriver::UiDriver(const Ref<Stage>& stage, StepClock* clock, bool ownFrames)
    : stage_(stage), clock_(clock), ownFrames_(ownFrames) {}

// --- Finding -----------------------------------------------------------------------------------------------------

std::vector<Ref<DisplayObject>> UiDriver::findAll(std::string_view path) const {
    std::vector<Ref<DisplayObject>> found, direct;
    const std::string whole = "." + std::string(path);
    const bool hasPlace = path.find('.') != path.npos;
    walk(stage_, "", [&](auto& object, auto& here) {
        if (object->name.empty() || !fits(here, path) || !isVisible(object)) return;
        found.push_back(object);
        // If exactly one path ends with the wanted one without gaps, it wins: "alert.btnOk" picks
        // "home.alert.btnOk" over "home.alert.buttons.btnOk". The leading dot keeps
        // "myalert.btnOk" from matching.
        if (hasPlace && ("." + here).ends_with(whole)) direct.push_back(object);
    });
    return direct.size() == 1 ? direct : found;
}

Ref<DisplayObject> UiDriver::find(std::string_view path) const {
    auto found = findAll(path);
    // No match gives null, but several are an error, because an action on an arbitrary one of them
    // would make a test unreliable.
    if (found.size() <= 1) return found.empty() ? Ref<DisplayObject>() : found.front();
    std::string places;
    // `findAll` returns objects without their paths, so a second walk collects these for the
    // message.
    walk(stage_, "", [&](auto& object, auto& here) {
        if (std::find(found.begin(), found.end(), object) != found.end()) places += "\n  " + here;
    });
    throw UiError("several are called " + std::string(path) + ":" + places);
}

Ref<DisplayObject> UiDriver::need(std::string_view path) const {
    auto object = find(path);
    if (!object) throw UiError("no " + std::string(path) + " on the screen:" + names());
    return object;
}

std::string UiDriver::names() const {
    std::string all;
    walk(stage_, "", [&](auto& object, auto& here) {
        if (object->name.empty() || !isVisible(object)) return;
        all += "\n  " + here;
        if (auto text = object.template as<TextField>()) all += " \"" + text->text() + "\"";
    });
    return all;
}

Point UiDriver::aim(std::string_view path) const {
    auto object = need(path);
    const Rect area = object->content();
    // The centre of the content, converted to stage coordinates. The point holds only until
    // something moves, so callers aim again after each `step`.
    const Point at = object->toStage({area.x + area.width / 2, area.y + area.height / 2});
    auto hit = stage_->input().hit(at);
    // Hitting a descendant counts as well, such as the label on a button.
    auto inside = [](const Ref<DisplayObject>& inner, const Ref<DisplayObject>& outer) {
        auto box = outer.as<Sprite>();
        return inner == outer || (box && box->contains(*inner));
    };
    // If an ancestor takes the pointer for its children, hitting the ancestor counts as hitting the object.
    const auto box = hit.as<Sprite>();
    const bool stands = box && !box->childPointer && box->contains(*object);
    if (!hit || !(inside(hit, object) || stands))
        throw UiError(std::string(path) + " can't be hit, " + nameOf(hit) + " is in its place");
    return at;
}

// --- Time --------------------------------------------------------------------------------------------------------

void UiDriver::step(int64_t ms) {
    using namespace std::chrono_literals;
    // Other threads read files and pictures in real time, so the test's own clock waits for them.
    for (int i = 0; clock_ && waitsForWorkAside() && i < 2000; ++i) {
        // Each round sleeps for at least 1 ms, so after 2000 rounds, two seconds or more, the step
        // goes on even if the work isn't finished.
        std::this_thread::sleep_for(1ms);
        clock_->advance(0);
    }
    bool busy = true;
    if (clock_) clock_->advance(ms);
    else busy = EventLoop::current().turn(ms);
    if (ownFrames_) stage_->frame();
    if (clock_ || !busy) std::this_thread::sleep_for(1ms); // network connections need real time, not the test clock's
}

void UiDriver::wait(std::string_view path, int64_t longestMs) {
    const int64_t end = Clock::runtimeMs() + longestMs;
    for (;;) {
        // Checked before the time limit, so an object that is already there needs no step. Several
        // matches don't end the wait, since the path must be unambiguous.
        if (auto found = findAll(path); found.size() == 1 && isEnabled(found.front())) return;
        if (Clock::runtimeMs() > end) break;
        step(frameMs);
    }
    // If there are several matches, `find` throws here and lists them; a single one was found but
    // never enabled.
    if (auto object = find(path)) throw UiError(std::string(path) + " stays disabled");
    throw UiError("no " + std::string(path) + " came; there are:" + names());
}

void UiDriver::gone(std::string_view path, int64_t longestMs) {
    for (const int64_t end = Clock::runtimeMs() + longestMs; !findAll(path).empty() && Clock::runtimeMs() < end;)
        step(frameMs);
    // Throws if the object is still there when the time is over.
    absent(path);
}

void UiDriver::pause(int64_t ms) {
    // Time passes in whole frames, so a pause can last longer than asked: with exactly 33 ms per
    // step, 500 ms take 16 steps, or 528 ms.
    for (const int64_t end = Clock::runtimeMs() + ms; Clock::runtimeMs() < end;) step(frameMs);
}

// --- Input -------------------------------------------------------------------------------------------------------

/// Moves the pointer in small steps, over everything in between.
void UiDriver::moveTo(Point to) {
    constexpr double stride = 16; // pixels
    Input& input = stage_->input();
    const Point from = input.position(), way = to - from;
    // At (-1, -1) the pointer has no place on the stage yet, so it jumps straight to the target.
    // Otherwise a stride is at most about 16 pixels: a way of 100 pixels gives 100 / 16 = 6.25,
    // cut to 6, plus 1, so 7 strides.
    const int strides = from == Point{-1, -1} ? 1 : toInt32(std::hypot(way.x, way.y) / stride) + 1;
    for (int i = 1; i < strides; ++i) input.move({from.x + way.x * i / strides, from.y + way.y * i / strides});
    // The last move uses `to` itself rather than a computed point, so no rounding error is left.
    input.move(to);
}

/// Moves the pointer to the object, and again if the object moves meanwhile. If the stage would ignore a click there as
/// the second one of a double click, waits until the time for double clicks is over.
void UiDriver::reach(std::string_view path) {
    constexpr int tries = 3;
    while (stage_->input().isStray(aim(path))) step(frameMs);
    for (int i = 0; i < tries; ++i) {
        const Point at = aim(path);
        moveTo(at);
        // Moving can trigger reactions that shift the object. Only if a new aim gives exactly the
        // same point is the pointer where the click has to go.
        if (aim(path) == at) return;
    }
    throw UiError(std::string(path) + " flees from the pointer");
}

void UiDriver::press(std::string_view path) {
    reach(path);
    stage_->input().press();
    step(frameMs);
}

void UiDriver::release(std::string_view path) {
    // Doesn't use `aim`: what is being dragged may lie between the pointer and the target, and the
    // button must come up all the same.
    const Rect area = need(path)->content();
    moveTo(need(path)->toStage({area.x + area.width / 2, area.y + area.height / 2}));
    stage_->input().release();
    step(frameMs);
}

bool UiDriver::covered(std::string_view path) const {
    try {
        aim(path);
        // `aim` also throws if the object is missing, so `find` tells the two cases apart: only an
        // object that exists is covered.
        return false;
    } catch (const UiError&) { return static_cast<bool>(find(path)); }
}

void UiDriver::click(std::string_view path) {
    // In real time, something in front, such as a closing popup, gets 20 seconds to go away. With
    // a test clock there is no such wait and `reach` throws at once. A missing object isn't waited
    // for in either case.
    constexpr int64_t longestMs = 20'000;
    const int64_t end = Clock::runtimeMs() + longestMs;
    while (!clock_ && covered(path) && Clock::runtimeMs() < end) step(frameMs);
    reach(path);
    stage_->input().press();
    // Press and release happen without a step between them, so no frame can move the object away
    // in the middle of a click.
    stage_->input().release();
    step(frameMs);
}

void UiDriver::drag(std::string_view path, double dx, double dy) {
    constexpr int moves = 8;
    reach(path);
    Input& input = stage_->input();
    const Point from = input.position();
    input.press();
    for (int i = 1; i <= moves; ++i) {
        // Each point is computed from the start rather than from the previous one, so errors don't
        // add up. With `dx` = 80, the pointer moves 10 pixels per frame, and the eighth move ends
        // at the full distance.
        input.move({from.x + dx * i / moves, from.y + dy * i / moves});
        step(frameMs);
    }
    input.release();
    step(frameMs);
}

void UiDriver::wheel(std::string_view path, int delta) {
    reach(path);
    stage_->input().wheel(delta);
    step(frameMs);
}

void UiDriver::mouse(double dx, double dy) {
    Input& input = stage_->input();
    const Point at = input.position();
    // With a locked pointer the position stays the same and only the movement is passed on.
    input.move(stage_->pointerLocked ? at : at + Point{dx, dy}, {dx, dy});
    step(frameMs);
}

static MouseButton buttonOf(std::string_view name) {
    if (name != "left" && name != "right") throw UiError("no mouse button " + std::string(name));
    return name == "left" ? MouseButton::left : MouseButton::right;
}
void UiDriver::mouseDown(std::string_view button) {
    stage_->input().press(buttonOf(button));
    step(frameMs);
}
void UiDriver::mouseUp(std::string_view button) {
    stage_->input().release(buttonOf(button));
    step(frameMs);
}

void UiDriver::touch(std::string_view path) {
    while (stage_->input().isStray(aim(path))) step(frameMs);
    // Aims again, since the object may have moved during the wait. The pointer isn't moved, unlike
    // in `reach`.
    const Point at = aim(path);
    stage_->input().touchBegin(1, at);
    step(frameMs);
    stage_->input().touchEnd(1, at);
    step(frameMs);
}

void UiDriver::finger(int id, double x, double y) {
    // `second` is true if the id was new: the first call for a finger puts it down, later ones
    // move it. The position is kept because `lift` has to say where the finger leaves.
    if (fingers_.insert_or_assign(id, Point{x, y}).second) stage_->input().touchBegin(id, {x, y});
    else stage_->input().touchMove(id, {x, y});
    step(frameMs);
}

void UiDriver::lift(int id) {
    const auto finger = fingers_.find(id);
    if (finger == fingers_.end()) throw UiError("finger " + toText(id) + " is not down");
    stage_->input().touchEnd(id, finger->second);
    fingers_.erase(finger);
    step(frameMs);
}

void UiDriver::type(std::string_view path, std::string_view text) {
    click(path);
    // The click must have given the focus to something that takes text; otherwise the text would
    // go nowhere and the test would fail later, with a less clear message.
    if (!stage_->input().textInput()) throw UiError(std::string(path) + " takes no text");
    stage_->input().text(text);
    step(frameMs);
}

static int codeOf(std::string_view name) {
    static constexpr auto codes = std::to_array<std::pair<std::string_view, int>>({
        {"Enter", Keys::ENTER},
        {"Esc", Keys::ESCAPE},
        {"Tab", Keys::TAB},
        {"Space", Keys::SPACE},
        {"Shift", Keys::SHIFT},
        {"Back", Keys::BACK},
        {"Left", Keys::LEFT},
        {"Right", Keys::RIGHT},
        {"Up", Keys::UP},
        {"Down", Keys::DOWN},
        {"Home", Keys::HOME},
        {"End", Keys::END},
        {"Delete", Keys::DELETE},
        {"Backspace", Keys::BACKSPACE},
        {"Backquote", 192},
    });
    auto found = std::find_if(codes.begin(), codes.end(), [name](auto& c) { return c.first == name; });
    // Names in the table are case-sensitive. A single character outside it stands for its own key
    // through its capital: "w" gives the code of 'W', 87. An empty name throws.
    if (found == codes.end() && name.size() != 1) throw UiError("no key " + std::string(name));
    return found != codes.end() ? found->second : toUpper(name)[0];
}

void UiDriver::key(std::string_view name) {
    stage_->input().keyDown(codeOf(name));
    stage_->input().keyUp(codeOf(name));
    step(frameMs);
}

void UiDriver::key(std::string_view name, std::string_view sign) {
    // The key is pressed again about every 500 ms until `sign` appears, for use while the program
    // isn't ready to react yet. 240 tries make at least two minutes. If `sign` is already there,
    // the key isn't pressed at all.
    constexpr int tries = 240, interval = 500;
    for (int i = 0; i < tries && findAll(sign).empty(); ++i) {
        key(name);
        pause(interval);
    }
    wait(sign);
}

void UiDriver::keyDown(std::string_view name) {
    stage_->input().keyDown(codeOf(name));
    step(frameMs);
}

void UiDriver::keyUp(std::string_view name) {
    stage_->input().keyUp(codeOf(name));
    step(frameMs);
}

// --- Checks and pictures -----------------------------------------------------------------------------------------

void UiDriver::expect(std::string_view path, std::string_view text) const {
    auto field = need(path).as<TextField>();
    if (!field) throw UiError(std::string(path) + " is no text");
    // Compares the whole text once, without waiting; use `wait` first if the object is still to
    // come.
    if (field->text() != text)
        throw UiError(std::string(path) + " reads \"" + field->text() + "\", not \"" + std::string(text) + "\"");
}

void UiDriver::absent(std::string_view path) const {
    if (!findAll(path).empty()) throw UiError(std::string(path) + " is on the screen");
}

void UiDriver::shot(const std::string& file, bool names) const {
    auto picture = stage_->painter().picture();
    if (names) {
        // The frames and labels go into a sprite that isn't on the stage, so the walk doesn't meet
        // them and the tested view stays unchanged.
        auto over = make<Sprite>();
        walk(stage_, "", [&](auto& object, auto&) {
            if (object->name.empty() || !isVisible(object)) return;
            // Relative to the stage, so the frame fits however deeply the object is nested.
            const Rect area = object->bounds(*stage_);
            over->graphics().line(1, 0xFF3030, 0.8);
            over->graphics().rect(area);
            auto label = make<TextField>(object->name, TextFormat{.size = 11, .colour = 0xFFFF60});
            label->setAutoSize(AutoSize::left);
            label->setPosition(area.x + 2, area.y);
            over->add(label);
        });
        draw(*picture, *over);
    }
    savePng(*picture, file);
}

// --- Scripts -----------------------------------------------------------------------------------------------------

void UiDriver::run(std::string_view script) {
    int number = 0;
    for (auto& line : split(script, "\n")) {
        // Counts blank lines and comments, too, so the number in an error matches the script.
        ++number;
        auto words = wordsOf(line);
        if (words.empty() || words.front().starts_with("#")) continue;
        try {
            // The first `UiError` ends the script. Other exceptions pass through without the
            // line's number.
            runLine(words);
        } catch (const UiError& e) { throw UiError("line " + toText(number) + " (" + trim(line) + "): " + e.what()); }
    }
}

void UiDriver::runLine(const std::vector<std::string>& words) {
    // A missing word reads as empty and surplus words are ignored, so "wait btnOk 100" uses the
    // default time.
    auto word = [&](size_t i) { return i < words.size() ? words[i] : std::string(); };
    auto number = [&](size_t i) { return toNumber(word(i)); };
    // Built anew for each line, because the steps refer to this call's `words` through `word` and
    // `number`. "key Enter" presses once, while "key Enter alert" repeats until "alert" appears.
    const std::map<std::string_view, std::function<void()>> steps = {
        {"wait", [&] { wait(word(1)); }},
        {"gone", [&] { gone(word(1)); }},
        {"pause", [&] { pause(toInt32(word(1))); }},
        {"click", [&] { click(word(1)); }},
        {"press", [&] { press(word(1)); }},
        {"release", [&] { release(word(1)); }},
        {"drag", [&] { drag(word(1), number(2), number(3)); }},
        {"wheel", [&] { wheel(word(1), toInt32(word(2))); }},
        {"mouse", [&] { mouse(number(1), number(2)); }},
        {"mouseDown", [&] { mouseDown(word(1)); }},
        {"mouseUp", [&] { mouseUp(word(1)); }},
        {"touch", [&] { touch(word(1)); }},
        {"finger", [&] { finger(toInt32(word(1)), number(2), number(3)); }},
        {"lift", [&] { lift(toInt32(word(1))); }},
        {"type", [&] { type(word(1), word(2)); }},
        {"key", [&] { word(2).empty() ? key(word(1)) : key(word(1), word(2)); }},
        {"keyDown", [&] { keyDown(word(1)); }},
        {"keyUp", [&] { keyUp(word(1)); }},
        {"expect", [&] { expect(word(1), word(2)); }},
        {"absent", [&] { absent(word(1)); }},
        {"shot", [&] { shot(word(1), word(2) == "--names"); }},
    };
    auto step = steps.find(words.front());
    if (step == steps.end()) throw UiError("no step " + words.front());
    step->second();
}
