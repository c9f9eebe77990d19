#pragma once
#include "platform/core/Ref.h"

class GpuDevice;

/// Has a copy on the GPU, made when it is first needed and made again after a loss.
class GpuResource : public Object {
public:
    /// Lets go of the GPU copy alone.
    void release();

protected:
    GpuResource() = default;
    GpuResource(const GpuResource&) = delete;
    GpuResource& operator=(const GpuResource&) = delete;
    ~GpuResource() override;   // each class releases its copy in its own destructor
    void hold();               // a copy is made now: the device tells when it is lost
    virtual void free() = 0;   // deletes the copy
    virtual void forget() = 0; // the copy is gone

private:
    friend class GpuDevice;
    void detach();
    GpuDevice* device_ = nullptr;
    size_t place_ = 0;
};
