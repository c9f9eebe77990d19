#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Fetches the ranking of the season that is chosen in the hall of fame.
class LadderFamousMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "LadderFamousMediator";
    LadderFamousMediator() : BaseMediator(NAME) {}
    void onRegister() override;
    void onRemove() override;

private:
    void fetch();
};

} // namespace qm
