#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

class ChallengeResultView2;

/// Shows the result of a challenge stage. Lives as long as its popup.
class UIChallengeResultMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIChallengeResultMediator";
    UIChallengeResultMediator();

protected:
    void open(const Value& body) override;
    void ended() override;

private:
    Ref<ChallengeResultView2> challengeResultView;
};

} // namespace qm
