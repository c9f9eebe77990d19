#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Handles the events of the mobile top menu, as long as it is open.
class MobileMenuMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "MobileMenuMediator";
    MobileMenuMediator() : BaseMediator(NAME) {}
    void onRegister() override;

private:
    void onStore();
    void onReturn();
};

} // namespace qm
