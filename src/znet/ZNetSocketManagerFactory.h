#pragma once
#include "znet/IZNetSocketManager.h"

/// Makes the links of this worker.
///
/// Settings: "relay.key.HOST" is the public key that the relays of a host prove (64 hexadecimal digits). Without one
/// only relays on this machine are accepted, since passwords travel on the links.
namespace ZNetSocketManagerFactory {
Ref<IZNetSocketManager> getZNetSocketManager();
/// Links from another maker from now on, scripted ones in tests; an empty one brings back the real ones.
void use(Function<Ref<IZNetSocketManager>()> maker);
} // namespace ZNetSocketManagerFactory
