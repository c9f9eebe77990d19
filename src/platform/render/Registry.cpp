/*
 * Finds GPU resources by id and frees or restores their GPU copies together. An entry has a weak
 * reference, and also a strong one if the registry holds its resources. The in-use mark links the
 * steps: `release` clears it, while `refreshAll` leaves it set for a later `uploadInUse`.
 */
#include "platform/render/Registry.h"

#include "platform/render/ProgramResource.h"
#include "platform/render/Streams.h"
#include "platform/render/TextureResource.h"

// --- Resources ---------------------------------------------------------------------------------------------------

void RenderResource::upload(const Ref<GpuContext>& context) {
    // Marked even without a context, so that `uploadInUse` can send it once there is one.
    use();
    if (context) send();
}

void RenderResource::release() {
    inUse_ = false;
    drop();
}

void RenderResource::dispose() {
    Ref<RenderResource> self(this); // the registry may hold the last reference
    // A newer resource may have taken the id; its entry must stay.
    if (registry().find(id_) == self) registry().remove(id_);
    release();
}

// --- Registries --------------------------------------------------------------------------------------------------

Ref<RenderResource> AnyRegistry::find(int32_t id) const {
    auto found = entries_.find(id);
    return found == entries_.end() ? Ref<RenderResource>() : found->second.resource.lock();
}

void AnyRegistry::put(const Ref<RenderResource>& resource) {
    entries_[resource->id()] = {resource, holds_ ? resource : Ref<RenderResource>()};
}

void AnyRegistry::remove(int32_t id) { entries_.erase(id); }

std::vector<Ref<RenderResource>> AnyRegistry::living() {
    std::erase_if(entries_, [](const auto& entry) { return !entry.second.resource.alive(); });
    // Strong references in a separate list: callers can dispose resources, which erases entries,
    // without disturbing their loop.
    std::vector<Ref<RenderResource>> all;
    for (const auto& [id, entry] : entries_) all.push_back(entry.resource.lock());
    return all;
}

void AnyRegistry::disposeAll() {
    for (const Ref<RenderResource>& resource : living()) resource->dispose();
}

void AnyRegistry::refreshAll() {
    // Calls `drop` and not `release`, which would also clear the in-use mark.
    for (const Ref<RenderResource>& resource : living()) resource->drop();
}

void AnyRegistry::uploadInUse(const Ref<GpuContext>& context) {
    for (const Ref<RenderResource>& resource : living())
        if (resource->inUse_) resource->upload(context);
}

void AnyRegistry::releaseBattle() {
    for (const Ref<RenderResource>& resource : living()) {
        // Ids below the limit are those of the battle's worker. Textures aren't held here, so they
        // only lose their GPU copies and keep their entries.
        if (holds_ && resource->id() < DrawData::PRIMORDIAL_IDS) resource->dispose();
        else resource->release();
    }
}

void releaseBattleResources() {
    Registry<IndexStream>::instance().releaseBattle();
    Registry<VertexStream>::instance().releaseBattle();
    Registry<ProgramResource>::instance().releaseBattle();
    Registry<TextureResource>::instance().releaseBattle();
}
