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

/// Thrown when a step of a script fails.
struct UiError : Error {
    using Error::Error;
};

/// Operates a stage like a player: sends real input to the middle of an object, which must not be covered there. The
/// pointer moves there step by step, over everything in between.
///
/// A path is the object's instance name, preceded by names of its ancestors if it isn't unique: "alert.btnOk". If
/// several objects match, a direct child of the named ancestor is preferred.
class UiDriver {
public:
    /// `clock`: a simulated clock, which the driver advances instead of waiting; null: real time passes. `ownFrames`:
    /// whether the driver runs the stage's frames, because no window does.
    explicit UiDriver(const Ref<Stage>& stage, StepClock* clock = nullptr, bool ownFrames = true);

    /// Waits until the object exists and is visible and enabled.
    void wait(std::string_view path, int64_t longestMs = 20'000);
    void gone(std::string_view path, int64_t longestMs = 20'000); // waits until the object has disappeared
    void pause(int64_t ms);

    /// Clicks the object. If something covers it, throws at once with a simulated `clock`; in real time, waits until it
    /// is free, as a player would.
    void click(std::string_view path);
    void press(std::string_view path);
    void release(std::string_view path);
    void drag(std::string_view path, double dx, double dy);
    void wheel(std::string_view path, int delta);
    void mouse(double dx, double dy);        // moves the pointer; `mouseDown` and `mouseUp` act at its new position
    void mouseDown(std::string_view button); // "left", "right"
    void mouseUp(std::string_view button);
    void touch(std::string_view path);
    void finger(int id, double x, double y); // puts a finger down on the stage, or moves it there if it is down
    void lift(int id);
    void type(std::string_view path, std::string_view text); // clicks the object, then enters the whole text
    void key(std::string_view name);                         // "Enter", "Esc", "A"
    void key(std::string_view name, std::string_view sign);  // repeats the key until the object `sign` appears
    void keyDown(std::string_view name);
    void keyUp(std::string_view name);

    void expect(std::string_view path, std::string_view text) const;
    void absent(std::string_view path) const;
    void shot(const std::string& file, bool names = false) const;

    /// Runs a script with one step per line: the name and arguments of a function above, as in `type txtInput "abc"`.
    void run(std::string_view script);

    Ref<DisplayObject> find(std::string_view path) const; // null if there is none; throws if there are several
    std::string names() const;                            // lists the visible objects, for error messages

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
    std::map<int, Point> fingers_; // positions of the fingers that are down
};
