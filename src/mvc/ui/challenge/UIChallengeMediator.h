#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// Opens and closes the list of challenge stages.
class UIChallengeMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIChallengeMediator";
    UIChallengeMediator();

protected:
    void open(const Value& body) override;
};

} // namespace qm
