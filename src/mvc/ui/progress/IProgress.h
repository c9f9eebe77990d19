#pragma once
#include <cstdint>

namespace qm {

/// A screen that shows the progress of loading.
class IProgress {
public:
    virtual ~IProgress() = default;
    virtual void setProgressText(int32_t percent) = 0;
    virtual void destroy() = 0;
};

} // namespace qm
