#pragma once
#include "uikit/component/BaseObject.h"

struct Record;

namespace qm {

/// The desktop rankings. They aren't drawn yet.
class RankView : public BaseObject {
public:
    void setDataProvider(const List<Ref<Record>>& /*places*/) {}
    void setTarget(int32_t /*category*/) {}
};

} // namespace qm
