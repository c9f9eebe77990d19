/*
 * Reports choices made in the channel screens. The constructor takes the hall's number, while info
 * has to be set on the event afterwards.
 */
#pragma once
#include "platform/loop/Event.h"

namespace qm {

struct ChannelInfo;

/// The channel screens.
class ChannelEvent : public Event {
public:
    static constexpr const char* JOIN_CHANNEL = "JOIN_CHANNEL";
    static constexpr const char* SELECT_LADDER = "SELECT_LADDER";
    static constexpr const char* SELECT_NORMAL = "SELECT_NORMAL";
    static constexpr const char* SELECT_EVIL = "SELECT_EVIL";
    static constexpr const char* SELECT_RACE = "SELECT_RACE";
    static constexpr const char* SELECT_TEAM = "SELECT_TEAM";
    static constexpr const char* REFRESH_CHANNEL = "REFRESH_CHANNEL";
    // HallEvent has a type with this same text, so the text alone doesn't tell the two classes
    // apart.
    static constexpr const char* CLK_ITEM = "CLK_ITEM";
    static constexpr const char* DOUBLE_CLK_ITEM = "DOUBLE_CLK_ITEM";

    explicit ChannelEvent(std::string type, bool bubbles = false, bool cancelable = false, int32_t channelIndex = 0)
        : Event(std::move(type), bubbles, cancelable), channelIndex(channelIndex) {}

    // Halls count from 1, so the default 0 names none.
    int32_t channelIndex; // the hall, from 1
    Ref<ChannelInfo> info;
};

} // namespace qm
