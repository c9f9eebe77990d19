#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

struct LoginRe;

/// Creates the character of a new account, then does what a successful login does.
class CreateAchiProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "CreateAchiProxy";
    CreateAchiProxy() : BaseProxy(NAME) {}

    /// `code`: the number from the server's `GoCreAchiRe`, as text, which the request sends back. The callback runs
    /// when the server refuses.
    void createAchievement(const std::string& name, const std::string& code, const Function<void()>& callback);

private:
    void created(const LoginRe& reply);
};

} // namespace qm
