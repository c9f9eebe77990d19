/*
 * Offers one call, which does nothing and never runs the callback it is given.
 */
#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

/// The shop.
class StoreProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "StoreProxy";
    StoreProxy() : BaseProxy(NAME) {}

    void getLimitNumProps(const Function<void()>& /*callback*/ = {}) {}
};

} // namespace qm
