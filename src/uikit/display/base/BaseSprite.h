#pragma once
#include "platform/display/tree/Sprite.h"

#include <map>
#include <string>
#include <vector>

namespace qm {

/// One listener as it was added.
struct EventModel {
    std::string type;
    EventHandler listener;
    bool useCapture = false;
    int priority = 0;
};

/// Remembers the first listener for each type of event.
class EventManager {
public:
    void push(std::string_view type, const EventHandler& listener, bool useCapture = false, int priority = 0);
    const EventModel* getEvent(std::string_view type) const; // null if there is none
    void remove(std::string_view type);
    bool hasEvent(std::string_view type) const { return getEvent(type); }
    const std::map<std::string, EventModel, std::less<>>& events() const { return events_; }

private:
    std::map<std::string, EventModel, std::less<>> events_;
};

/// The base of widgets that are built in code instead of from a skin. Remembers the first listener for each type of
/// event, and removes these listeners in `dispose`.
class BaseSprite : public Sprite {
public:
    void addEventListener(std::string_view type, EventHandler handler, bool capture = false, int priority = 0) override;
    void removeEventListener(std::string_view type, const EventHandler& handler, bool capture = false) override;
    bool hasEventListener(std::string_view type) const { return manager_.hasEvent(type); }

    /// Removes the listeners that it remembers, all children, and itself from its parent. Widgets inside are disposed
    /// of, too, clips stop, and pictures release their pixels.
    virtual void dispose();
    /// Makes a widget that looks the same; null if this class can't be copied.
    virtual Ref<BaseSprite> clone() { return {}; }
    /// Called when the stage's size has changed, but only for the widget in `UIManager::loadView`.
    virtual void resize() {}

    bool enable() const { return enable_; } // the value last set; false at first, though the widget reacts to the mouse
    virtual void setEnable(bool on);        // whether the widget and all in it react to the mouse

private:
    bool enable_ = false;
    EventManager manager_;
};

} // namespace qm
