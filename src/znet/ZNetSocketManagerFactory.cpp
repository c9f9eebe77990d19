/*
 * Picks the maker of links for the current worker: a function stored by `use` wins, and without
 * one a link is built that dials through `EnetHost::connect`.
 */
#include "znet/ZNetSocketManagerFactory.h"

#include "platform/core/PerWorker.h"
#include "znet/EnetHost.h"
#include "znet/ZNetSocketManager.h"

namespace {
struct Maker {
    Function<Ref<IZNetSocketManager>()> other;
};
} // namespace

Ref<IZNetSocketManager> ZNetSocketManagerFactory::getZNetSocketManager() {
    if (auto& other = perWorker<Maker>().other) return other();
    return make<ZNetSocketManager>(&EnetHost::connect);
}

void ZNetSocketManagerFactory::use(Function<Ref<IZNetSocketManager>()> maker) {
    perWorker<Maker>().other = std::move(maker);
}
