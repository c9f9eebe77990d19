#pragma once
#include "platform/core/PerWorker.h"

#include <string>
#include <vector>

namespace qm {

/// Developers' commands that look into a battle or change it. Both sides get every command, and each carries out its
/// own: the bodies are in `battle/render/` and `battle/logic/`.
class QMDebugInfoHandler : public Object {
public:
    static QMDebugInfoHandler& instance() { return perWorker<QMDebugInfoHandler>(); }

    void handleDebugInfoInRender(const std::string& info, const std::vector<std::string>& paras);
    void handleDebugInfoInLogic(const std::string& info, const std::vector<std::string>& paras);
};

} // namespace qm
