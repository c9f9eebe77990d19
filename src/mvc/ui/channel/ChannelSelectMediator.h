#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Lives as long as the desktop mode selection.
class ChannelSelectMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ChannelSelectMediator";
    ChannelSelectMediator() : BaseMediator(NAME) {}
    void onRegister() override;
};

} // namespace qm
