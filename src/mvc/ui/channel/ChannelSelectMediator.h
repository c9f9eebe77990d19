#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens the mode chosen on the desktop mode selection. Lives as long as that screen.
class ChannelSelectMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ChannelSelectMediator";
    ChannelSelectMediator() : BaseMediator(NAME) {}
    void onRegister() override;
};

} // namespace qm
