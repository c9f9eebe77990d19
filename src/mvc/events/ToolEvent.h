/*
 * Defines the event for actions on the settings: the type string tells a listener which action is
 * meant, and a `ToolConfig` may travel with it.
 */
#pragma once
#include "platform/loop/Event.h"

namespace qm {

class ToolConfig;

/// The settings.
class ToolEvent : public Event {
public:
    static constexpr const char* SAVE = "SAVE";
    static constexpr const char* CANCEL = "CANCEL";
    static constexpr const char* RETURNS = "RETURNS";
    static constexpr const char* DEFAULTS = "DEFAULTS";
    static constexpr const char* OPEN_KEYBOARD = "OPEN_KEYBOARD";
    static constexpr const char* SELECT_KEY = "SELECT_KEY";
    static constexpr const char* CLOSE = "CLOSE";

    // It doesn't bubble unless asked to, so by default listeners belong on the dispatcher itself.
    explicit ToolEvent(std::string type, bool bubbles = false, bool cancelable = false, Ref<ToolConfig> datas = {})
        : Event(std::move(type), bubbles, cancelable), datas(std::move(datas)) {}

    Ref<ToolConfig> datas; // as edited
};

} // namespace qm
