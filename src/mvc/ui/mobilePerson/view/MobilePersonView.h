#pragma once
#include "platform/core/List.h"
#include "uikit/component/BaseObject.h"

namespace qm {

struct BattleRecord;

/// The mobile view of a player. It isn't drawn yet.
class MobilePersonView : public BaseObject {
public:
    void setGradeInfo(const List<Ref<BattleRecord>>& infos) { gradeInfo_ = infos; }

private:
    List<Ref<BattleRecord>> gradeInfo_;
};

} // namespace qm
