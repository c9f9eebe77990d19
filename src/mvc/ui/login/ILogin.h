#pragma once
#include <string>

namespace qm {

/// The login screen.
class ILogin {
public:
    virtual ~ILogin() = default;
    virtual void destroy() = 0;
    virtual void showTip(const std::string& text) = 0;
};

} // namespace qm
