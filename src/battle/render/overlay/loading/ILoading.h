#pragma once
#include <cstdint>
#include <string>

namespace qm {

/// What shows how far a loading is while it fills the screen's one place for that.
class ILoading {
public:
    virtual ~ILoading() = default;
    virtual void destroy() = 0;
    virtual void showPercent(int32_t percent, const std::string& text) = 0;
};

} // namespace qm
