#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Lives as long as the resource manager, and closes it.
class MapManagerMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "MapManagerMediator";
    MapManagerMediator() : BaseMediator(NAME) {}
    void onRegister() override;

private:
    void onClose();
};

} // namespace qm
