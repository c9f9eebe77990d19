#pragma once
#include <string>

namespace qm {

/// The registration screen.
class IRegister {
public:
    virtual ~IRegister() = default;
    virtual void destroy() = 0;
    virtual void showTip(const std::string& text) = 0;
};

} // namespace qm
