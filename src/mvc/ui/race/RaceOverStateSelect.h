#pragma once
#include "mvc/ui/race/RaceOverState.h"

namespace qm {

/// The result panel for a player who has reached the next round and waits for it.
class RaceOverStateSelect : public RaceOverState {
public:
    using RaceOverState::RaceOverState;

    Ref<TextField> txtTitle, txtState, txtJjrs;
    RECORD(RaceOverStateSelect, (RaceOverState), (txtTitle, txtState, txtJjrs))

protected:
    void built() override;
    void show(const CmpRt& result) override;
    std::optional<std::string> timeText(int64_t elapsed) const override;
};

} // namespace qm
