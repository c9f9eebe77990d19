#pragma once
#include "mvc/events/StoreEvent.h"

namespace qm {

/// The mobile store: the same events.
class MobileStoreEvent : public StoreEvent {
public:
    using StoreEvent::StoreEvent;
};

} // namespace qm
