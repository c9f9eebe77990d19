#pragma once
#include "platform/core/Errors.h"
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

class DisplayObject;
class Stage;
class StepClock;

/// A step of a script did not go as written.
struct UiError : Error {
    using Error::Error;
};

/// Acts on a stage as a player does: real input at the middle of an object, which must be what a player would hit there.
/// On its way the pointer passes over all that lies between.
///
/// A path is the object's instance name, with names of what it lies in before it where it is not unique: "alert.btnOk".
/// Of several, the one directly in what the path names counts.
class UiDriver {
public:
    /// Time is the clock's, else it really passes. `ownFrames`: no window runs the stage's frames.
    explicit UiDriver(const Ref<Stage>& stage, StepClock* clock = nullptr, bool ownFrames = true);

    /// Until it is there, visible and enabled.
    void wait(std::string_view path, int64_t longestMs = 20'000);
    void gone(std::string_view path, int64_t longestMs = 20'000); // until it isn't
    void pause(int64_t ms);

    /// Where time really passes, it waits while something covers that, as a player does.
    void click(std::string_view path);
    void press(std::string_view path);
    void release(std::string_view path);
    void drag(std::string_view path, double dx, double dy);
    void wheel(std::string_view path, int delta);
    void mouse(double dx, double dy);        // moves it by so much; `mouseDown` and `mouseUp` press it there
    void mouseDown(std::string_view button); // "left", "right"
    void mouseUp(std::string_view button);
    void touch(std::string_view path);
    void finger(int id, double x, double y); // down at that place of the stage, or there from where it was
    void lift(int id);
    void type(std::string_view path, std::string_view text); // a click, then text as from the input method
    void key(std::string_view name);                         // "Enter", "Esc", "A"
    void key(std::string_view name, std::string_view sign);  // again and again, until that shows
    void keyDown(std::string_view name);
    void keyUp(std::string_view name);

    void expect(std::string_view path, std::string_view text) const;
    void absent(std::string_view path) const;
    void shot(const std::string& file, bool names = false) const;

    /// One step a line, in the words of the operations above: `type txtInput "abc"`.
    void run(std::string_view script);

    Ref<DisplayObject> find(std::string_view path) const; // empty when absent; fails when there are several
    std::string names() const;                            // what is on the screen, for messages

private:
    std::vector<Ref<DisplayObject>> findAll(std::string_view path) const;
    Ref<DisplayObject> need(std::string_view path) const;
    Point aim(std::string_view path) const;
    bool covered(std::string_view path) const;
    void moveTo(Point to);
    void reach(std::string_view path);
    void step(int64_t ms);
    void runLine(const std::vector<std::string>& words);

    Ref<Stage> stage_;
    StepClock* clock_;
    bool ownFrames_;
    std::map<int, Point> fingers_; // that are down
};
