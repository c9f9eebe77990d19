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
    ~GpuResource() override;
    void hold();               // a copy is there now: the device tells when it is lost
    virtual void free() = 0;   // deletes the copy
    virtual void forget() = 0; // the copy is gone already

private:
    friend class GpuDevice;
    GpuDevice* device_ = nullptr;
    int place_ = 0;
};
