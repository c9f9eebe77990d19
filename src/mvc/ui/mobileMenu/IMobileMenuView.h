#pragma once

namespace qm {

/// The mobile top menu as the rest of the lobby sees it. Every implementation is also an event dispatcher.
class IMobileMenuView {
public:
    virtual ~IMobileMenuView() = default;
    virtual void destroy() = 0;
};

} // namespace qm
