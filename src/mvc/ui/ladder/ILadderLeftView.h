#pragma once
#include "platform/core/List.h"

namespace qm {

struct GldTInf;

/// The ladder's best players, shown beside the channels. Also an event dispatcher.
class ILadderLeftView {
public:
    virtual ~ILadderLeftView() = default;
    virtual void destroy() = 0;
    virtual void setTopData(const List<Ref<GldTInf>>& v) = 0;
};

} // namespace qm
