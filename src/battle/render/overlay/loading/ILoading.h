#pragma once
#include <cstdint>
#include <string>

namespace qm {

/// A view that shows the progress of loading while it is the `loadingView` of the `UIManager`.
class ILoading {
public:
    virtual ~ILoading() = default;
    virtual void destroy() = 0;
    virtual void showPercent(int32_t percent, const std::string& text) = 0;
};

} // namespace qm
