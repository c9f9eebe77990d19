#pragma once
#include "mvc/ui/race/RaceOverState.h"

namespace qm {

class TextButton;

/// The result panel for a player who is among a competition's first three.
class RaceOverStateTopThree : public RaceOverState {
public:
    using RaceOverState::RaceOverState;

    Ref<TextField> txtName, txtGainTitle, txtGainValue;
    Ref<TextButton> btnLeave;
    RECORD(RaceOverStateTopThree, (RaceOverState), (txtName, txtGainTitle, txtGainValue, btnLeave))

protected:
    void built() override;
    void show(const CmpRt& result) override;
    std::optional<std::string> timeText(int64_t elapsed) const override;
};

} // namespace qm
