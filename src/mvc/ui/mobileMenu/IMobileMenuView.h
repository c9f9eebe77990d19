#pragma once

namespace qm {

/// The mobile top menu as the rest of the lobby sees it: an event dispatcher too.
class IMobileMenuView {
public:
    virtual ~IMobileMenuView() = default;
    virtual void destroy() = 0;
};

} // namespace qm
