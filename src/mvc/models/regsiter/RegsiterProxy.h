#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

/// Registers accounts.
class RegsiterProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "RegsiterProxy";
    RegsiterProxy() : BaseProxy(NAME) {}

    /// Registers an account once the relay connection is up, and logs it in at once.
    void validCheck(const std::string& account, const std::string& password);

private:
    void send(const std::string& account, const std::string& password);
};

} // namespace qm
