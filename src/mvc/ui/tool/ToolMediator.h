#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class ToolConfig;
class ToolEvent;

/// Lives as long as the desktop settings popup.
class ToolMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ToolMediator";
    ToolMediator() : BaseMediator(NAME) {}
    void onRegister() override;

    /// Applies and saves the edited settings, and warns of movements without a key.
    void save(const Ref<ToolConfig>& settings);

private:
    void onSave(ToolEvent& event);
};

} // namespace qm
