#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

struct SelectEvent;

/// Shows the chosen page in the popup with the player's ladder record.
class LadderDetailMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "LadderDetailMediator";
    LadderDetailMediator() : BaseMediator(NAME) {}
    void onRegister() override;

private:
    void onSelect(SelectEvent& event);
};

} // namespace qm
