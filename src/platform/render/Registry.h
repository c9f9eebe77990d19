#pragma once
#include "platform/core/PerWorker.h"

#include <unordered_map>

class AnyRegistry;
class GpuContext;

/// A GPU resource that frames refer to by its id. Uploaded when first drawn, or earlier by `upload`.
class RenderResource : public Object {
public:
    int32_t id() const { return id_; }

    /// Uploads the resource now, so that the first frame that uses it isn't slower. Without a context, the upload waits
    /// for that first frame.
    void upload(const Ref<GpuContext>& context);
    /// Frees the GPU copy, which is made again at the next use.
    void release();
    /// Frees the GPU copy and removes the resource from its registry. It may be added again.
    void dispose();

protected:
    explicit RenderResource(int32_t id) : id_(id) {}
    virtual AnyRegistry& registry() const = 0;
    virtual void send() = 0; // creates the GPU copy
    virtual void drop() = 0; // frees the GPU copy
    void use() { inUse_ = true; }

private:
    friend class AnyRegistry;
    int32_t id_;
    bool inUse_ = false; // whether it should have a GPU copy
};

/// The part of `Registry` that is the same for all kinds of resources.
class AnyRegistry {
public:
    void remove(int32_t id);
    void disposeAll();
    /// Frees all GPU copies, but remembers which resources were in use.
    void refreshAll();
    /// Uploads the resources that were in use when `refreshAll` freed their copies.
    void uploadInUse(const Ref<GpuContext>& context);
    /// To be called at the end of a battle. Removes the resources of the battle's worker, because the next battle
    /// reuses their ids; frees only the GPU copies of all others.
    void releaseBattle();

protected:
    explicit AnyRegistry(bool holds) : holds_(holds) {}
    Ref<RenderResource> find(int32_t id) const;
    void put(const Ref<RenderResource>& resource);

private:
    friend class RenderResource;
    struct Entry {
        WeakRef<RenderResource> resource;
        Ref<RenderResource> held;
    };
    std::vector<Ref<RenderResource>> living(); // the resources that still exist; removes the entries of the others
    bool holds_;
    std::unordered_map<int32_t, Entry> entries_;
};

/// All index streams, vertex streams, programs or textures of this worker, by id. It owns its resources, except for
/// textures, which live as long as something else holds them.
template <class T>
class Registry : public AnyRegistry {
public:
    static Registry& instance() { return perWorker<Registry>(); }
    Registry() : AnyRegistry(T::HELD) {}

    Ref<T> get(int32_t id) const { return castTo<T>(find(id)); } // null if there is none
    void add(const Ref<T>& resource) { put(resource); }          // replaces an older resource with the same id
};

/// Calls `releaseBattle` for all index streams, vertex streams, programs and textures.
void releaseBattleResources();
