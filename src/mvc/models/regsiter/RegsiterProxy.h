#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

/// Registers accounts.
class RegsiterProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "RegsiterProxy";
    RegsiterProxy() : BaseProxy(NAME) {}

    /// Once the relay connection is up; a new account is logged in at once.
    void validCheck(const std::string& account, const std::string& password);

private:
    void send(const std::string& account, const std::string& password);
};

} // namespace qm
