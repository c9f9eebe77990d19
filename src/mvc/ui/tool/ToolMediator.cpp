/*
 * Links the settings popup to the stored settings: it listens to the popup's events, and on a save
 * it applies the sound, stores the record, tells the player and asks for the popup to be closed.
 * `toolView` must be set before `onRegister` runs, because the listeners are added to that view.
 */
#include "mvc/ui/tool/ToolMediator.h"

#include "config/LanManager.h"
#include "config/ToolConfig.h"
#include "mvc/events/ToolEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/ui/UIManager.h"
#include "platform/core/Text.h"
#include "platform/loop/EventDispatcher.h"

namespace qm {

namespace {

constexpr struct {
    Ref<KeyCode> ToolConfig::* field;
    const char* text;
} movements[] = {
    {&ToolConfig::forward, "tooltip_forw"},
    {&ToolConfig::back, "tooltip_back"},
    {&ToolConfig::left, "tooltip_left"},
    {&ToolConfig::right, "tooltip_right"},
};

/// Returns the names of the movements that no key is bound to. In the language table, each name ends with a separator.
/// The last separator is cut off.
std::string unboundMovements(const ToolConfig& settings) {
    std::string names;
    for (const auto& movement : movements) {
        const Ref<KeyCode>& key = settings.*movement.field;
        if (!key || key->code.empty()) names += text(movement.text);
    }
    // Counted in UTF-16 units, not bytes: a full-width comma is one unit but three bytes in UTF-8.
    return utf16Cut(names, 0, utf16Length(names) - 1);
}

} // namespace

void ToolMediator::onRegister() {
    Ref<EventDispatcher> view = uiManager().toolView.as<EventDispatcher>();
    view->addEventListener("no_key", [] { showToast("limit_key"); });
    view->addEventListener(ToolEvent::SAVE, bind(this, &ToolMediator::onSave));
    view->addEventListener(ToolEvent::CANCEL, guarded(this, [] { sendNotification(Names::DISPOSE_SET_VIEW); }));
}

void ToolMediator::onSave(ToolEvent& event) { save(Ref(event.datas)); }

void ToolMediator::save(const Ref<ToolConfig>& settings) {
    ToolProxy::applySound(*settings);
    toolProxy()->save(settings);

    std::string told = text("save_success");
    // Movements without a key don't prevent saving: the record is already stored, and the warning
    // is only added to the message.
    if (const std::string unbound = unboundMovements(*settings); !unbound.empty())
        told += text("tooltip_savewarn", unbound);
    sendNotification(Names::SHOW_TIP_VIEW, told);
    // Comes last, because this mediator exists only as long as the popup.
    sendNotification(Names::DISPOSE_SET_VIEW);
}

} // namespace qm
