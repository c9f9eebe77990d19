#pragma once
#include "mvc/base/ModelAccess.h"

namespace qm {

class UIManager;

/// Base of the lobby's mediators: those of the screens and those that tie an open screen to the models.
class BaseMediator : public Mediator, protected ModelAccess {
public:
    explicit BaseMediator(std::string name = "", Ref<Object> view = {}) : Mediator(std::move(name), std::move(view)) {}

    /// A number of bytes with at most three digits or two decimals: "1.50kb".
    static std::string bytesToString(uint32_t memory);
    /// Kept for its callers, who have just let go of a screen: memory is given back at once here.
    void gc() {}

protected:
    /// The root of all screens.
    template <class M = UIManager>
    static M& uiManager() {
        return M::instance();
    }
    /// Ends a view that may be absent. The caller forgets its own reference.
    template <class View>
    static void dispose(const Ref<View>& view) {
        if (view) view->dispose();
    }
};

} // namespace qm
