#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

struct SelectEvent;

/// Gives the popup of the player's ladder record the pages that he chooses.
class LadderDetailMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "LadderDetailMediator";
    LadderDetailMediator() : BaseMediator(NAME) {}
    void onRegister() override;

private:
    void onSelect(SelectEvent& event);
};

} // namespace qm
