#pragma once
#include "uikit/component/BaseObject.h"
#include "uikit/component/IToolTip.h"

namespace qm {

/// A component with a menu: a click on the component opens the menu, the next click elsewhere closes it.
class MenuObject : public BaseObject {
public:
    explicit MenuObject(const Skin& skin = {}, bool interactive = true, bool autoBuild = false);

    void setMenu(const Ref<IMenu>& menu, const Value& vars = {}); // null: a click opens nothing
    void changeMenu(const Value& vars);

private:
    void openMenu();
    void onStageClick(Event& event);

    Ref<IMenu> menu_;
    Value menuVars_;
};

} // namespace qm
