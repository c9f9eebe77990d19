#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class ToolConfig;
class ToolEvent;

/// Applies and saves what the player changes in the desktop settings popup. Exists as long as the popup.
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
