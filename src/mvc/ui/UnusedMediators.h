#pragma once
#include "mvc/base/BaseMediator.h"
#include "mvc/ui/alert/Confirm.h"

namespace qm {

/// Mediators that do nothing yet. They are registered like all others, which reserves their names for later screens.
class SessionMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "SessionMediator";
    SessionMediator() : BaseMediator(NAME) {}

    Ref<SureConfirm> confirm; // would report a lost connection; unused, because `tellNetworkLost` does so
};

class UIFirearmMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIFirearmMediator";
    UIFirearmMediator() : BaseMediator(NAME) {}
};

/// Never registered, because the weapon packages' mediator has the same name and comes first.
class UIPropertiesMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIPackageMediator";
    UIPropertiesMediator() : BaseMediator(NAME) {}
};

class UIPropsMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIPropsMediator";
    UIPropsMediator() : BaseMediator(NAME) {}
};

class UIRoleMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIRoleMediator";
    UIRoleMediator() : BaseMediator(NAME) {}
};

} // namespace qm
