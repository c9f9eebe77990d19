#pragma once
#include "mvc/ui/race/RaceOverState.h"

namespace qm {

class TextButton;

/// For a player whose competition is over, without a place on the podium.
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
