#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

/// The channels, one for each kind of play, and their halls, which are numbered from 1.
class ChannelProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "ChannelProxy";
    static constexpr int32_t CHANNEL_LADDER = 1, CHANNEL_FREE = 2, CHANNEL_EVIL = 3, CHANNEL_TEAM = 4;
    ChannelProxy() : BaseProxy(NAME) {}

    int32_t channelType = CHANNEL_LADDER; // channel that the player is in or looks at
    int32_t channelIndex = 0;             // the hall entered last; 0 before the first
    bool isInHall = false;                // the player is still in hall `channelIndex`

    /// Calls `callback` when the player is in the hall. If he may not enter, a toast says so, and `refused` is called.
    void joinHall(int32_t cIndex, const Function<void()>& callback, const Function<void()>& refused = {});
    /// Fetch the halls of channel `type` into `loginResult` of `LoginProxy`.
    void joinInHall(int32_t type, const Function<void()>& callback);
    void refreshHall(int32_t type, const Function<void()>& callback);

    std::string getChannelName(); // of the hall entered last

private:
    void fetchHalls(int32_t type, int32_t operation, const Function<void()>& callback);
};

} // namespace qm
