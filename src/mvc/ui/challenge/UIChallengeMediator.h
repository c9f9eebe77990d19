#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// The challenge stages.
class UIChallengeMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIChallengeMediator";
    UIChallengeMediator();

protected:
    void open(const Value& body) override;
};

} // namespace qm
