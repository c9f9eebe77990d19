#pragma once
#include "mvc/ui/race/RaceOverState.h"

namespace qm {

class TextButton;

/// The result panel for a player whose competition is over, and who isn't among the first three.
class RaceOverStateResult : public RaceOverState {
public:
    using RaceOverState::RaceOverState;

    Ref<TextField> txtTitle, txtGainTitle, txtGainValue, txtJjrs;
    Ref<TextField> txtBestTitle, txtBestValue; // hidden, because the best result isn't stored
    Ref<TextButton> btnLeave;
    RECORD(RaceOverStateResult, (RaceOverState),
           (txtTitle, txtGainTitle, txtGainValue, txtJjrs, txtBestTitle, txtBestValue, btnLeave))

protected:
    void built() override;
    void show(const CmpRt& result) override;
    std::optional<std::string> timeText(int64_t elapsed) const override;
};

} // namespace qm
