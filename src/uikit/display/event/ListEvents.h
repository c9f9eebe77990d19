/*
 * Carries choices made in lists, drop-down lists and tabs from the sender to its listeners. Each
 * type hands its name and the two flags to Event and keeps its own data in public fields. Each
 * also overrides clone with a copy of its own type, so the data isn't cut off where only an Event
 * is known.
 */
#pragma once
#include "platform/core/Value.h"
#include "platform/loop/Event.h"

namespace qm {

/// An event about a row of a list.
struct VListEvent : Event {
    static constexpr const char *CLICK_TEAM = "CLICK_TEAM", *CLICK_ITEM = "CLICK_ITEM",
                                *SELECTED_ITEM = "SELECTED_ITEM", *HOVER_ITEM = "HOVER_ITEM",
                                *DOUBLE_CLICK_ITEM = "DOUBLE_CLICK_ITEM", *SELECTED = "SELECTED";

    // The index comes last here, but before the flags in VTabEvent. A number in the wrong place
    // compiles silently as a flag: SelectEvent(type, 3) has bubbles true and index 0.
    explicit VListEvent(std::string type, bool bubbles = false, bool cancelable = false, Value data = {}, int index = 0)
        : Event(std::move(type), bubbles, cancelable), datas(std::move(data)), _index(index) {}
    Ref<Event> clone() const override { return make<VListEvent>(*this); }

    Value datas;
    int _index;
    // The constructor takes no values for these; VList fills them in before it sends SELECTED.
    int currIndex = 0, preIndex = 0;
};

/// An entry of a drop-down list has been chosen.
struct VDropListEvent : Event {
    static constexpr const char* DROP_ITEM_CLICK = "DROP_ITEM_CLICK";

    // Doesn't bubble by default, so the listener belongs on the sender itself.
    VDropListEvent(std::string type, std::string text, int index, bool bubbles = false, bool cancelable = false)
        : Event(std::move(type), bubbles, cancelable), text(std::move(text)), index(index) {}
    Ref<Event> clone() const override { return make<VDropListEvent>(*this); }

    std::string text;
    int index;
};

/// A tab has been clicked.
struct VTabEvent : Event {
    static constexpr const char* TAB_CLICK = "TAB_CLICK_1";

    explicit VTabEvent(std::string type, int index = 0, bool bubbles = false, bool cancelable = false,
                       std::string text = "")
        : Event(std::move(type), bubbles, cancelable), index(index), text(std::move(text)) {}
    Ref<Event> clone() const override { return make<VTabEvent>(*this); }

    int index;
    std::string text;
};

/// An index has been selected.
struct SelectEvent : Event {
    static constexpr const char* SELECT = "Select";

    explicit SelectEvent(std::string type, bool bubbles = false, bool cancelable = false, int index = 0)
        : Event(std::move(type), bubbles, cancelable), index(index) {}
    Ref<Event> clone() const override { return make<SelectEvent>(*this); }

    int index;
};

} // namespace qm
