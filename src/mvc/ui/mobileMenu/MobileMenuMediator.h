#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Lives as long as the mobile top menu.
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
