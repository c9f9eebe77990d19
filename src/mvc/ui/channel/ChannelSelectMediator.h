#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens the game mode that the player picks on the desktop lobby's selection screen. Lives as long as that screen.
class ChannelSelectMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ChannelSelectMediator";
    ChannelSelectMediator() : BaseMediator(NAME) {}
    void onRegister() override;
};

} // namespace qm
