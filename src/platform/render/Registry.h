#pragma once
#include "platform/core/PerWorker.h"

#include <unordered_map>

class AnyRegistry;
class GpuContext;

/// Something that a frame may name by its id. It reaches the GPU when it is first drawn, or before when told to.
class RenderResource : public Object {
public:
    int32_t id() const { return id_; }

    /// Now, so that its first picture takes no longer than the others. Without a context it waits for its first use.
    void upload(const Ref<GpuContext>& context);
    /// Lets go of the GPU copy, which comes back at the next use.
    void release();
    /// The same, and no frame finds it any more. Whoever holds it may `add` it to its registry again.
    void dispose();

protected:
    explicit RenderResource(int32_t id) : id_(id) {}
    virtual AnyRegistry& registry() const = 0;
    virtual void send() = 0; // makes the GPU copy
    virtual void drop() = 0; // frees it
    void use() { inUse_ = true; }

private:
    friend class AnyRegistry;
    int32_t id_;
    bool inUse_ = false; // wanted on the GPU
};

/// What all registries do alike.
class AnyRegistry {
public:
    void remove(int32_t id);
    void disposeAll();
    /// Forgets all GPU copies, but not what was in use.
    void refreshAll();
    /// Sends what was in use when the copies were forgotten.
    void uploadInUse(const Ref<GpuContext>& context);
    /// At a battle's end: what its worker named is forgotten, for the next one gives the same ids again. All the rest only
    /// leaves the GPU.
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
    std::vector<Ref<RenderResource>> living(); // what is gone is struck off
    bool holds_;
    std::unordered_map<int32_t, Entry> entries_;
};

/// All index streams, vertex streams, programs or textures of this worker by their ids. Textures live as long as someone
/// else holds them, the others as long as they are here.
template <class T>
class Registry : public AnyRegistry {
public:
    static Registry& instance() { return perWorker<Registry>(); }
    Registry() : AnyRegistry(T::HELD) {}

    Ref<T> get(int32_t id) const { return castTo<T>(find(id)); } // empty when unknown
    void add(const Ref<T>& resource) { put(resource); }          // in place of an earlier one with its id
};

/// `releaseBattle` of all four.
void releaseBattleResources();
