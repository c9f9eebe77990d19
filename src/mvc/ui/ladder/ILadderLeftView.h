#pragma once
#include "platform/core/List.h"

namespace qm {

struct GldTInf;

/// The ladder's best beside the channels: an event dispatcher too.
class ILadderLeftView {
public:
    virtual ~ILadderLeftView() = default;
    virtual void destroy() = 0;
    virtual void setTopData(const List<Ref<GldTInf>>& v) = 0;
};

} // namespace qm
