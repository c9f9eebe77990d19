#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// The result of a competition's battle. There are no competitions yet.
class RaceOverView : public BaseObject {
public:
    Ref<BaseObject> resultState, topState, selectState; // its panels: each sends "CLOSE_RESULT_VIEW"
};

} // namespace qm
