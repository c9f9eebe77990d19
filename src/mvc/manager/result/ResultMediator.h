#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Lives as long as a result screen. No battle ends yet.
class ResultMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ResultMediator";
    ResultMediator() : BaseMediator(NAME) {}
};

} // namespace qm
