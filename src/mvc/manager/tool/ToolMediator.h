#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class ToolEvent;

/// Lives as long as the desktop settings popup.
class ToolMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ToolMediator";
    ToolMediator() : BaseMediator(NAME) {}
    void onRegister() override;

private:
    void onSave(ToolEvent& event);
};

} // namespace qm
