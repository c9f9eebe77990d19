#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Lives as long as the clan screen, which stands in its slot by then, and answers what it asks for.
class TeamMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "TeamMediator";
    TeamMediator() : BaseMediator(NAME) {}
};

} // namespace qm
