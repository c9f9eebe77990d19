#pragma once
#include "platform/gpu/GpuResource.h"

#include <cstdint>
#include <span>
#include <vector>

/// Vertices or indices (32-bit). Keeps its bytes, so it comes back after a loss.
class Buffer : public GpuResource {
public:
    enum class Kind { vertices, indices };
    explicit Buffer(Kind kind, std::vector<uint8_t> bytes = {}) : kind_(kind), bytes_(std::move(bytes)) {}
    ~Buffer() override { release(); }

    void setData(std::vector<uint8_t> bytes);
    size_t size() const { return bytes_.size(); }
    void upload(); // now instead of at the first draw

protected:
    void free() override;
    void forget() override;

private:
    friend class GpuDevice;
    uint32_t name();
    Kind kind_;
    std::vector<uint8_t> bytes_;
    bool changed_ = true;
    uint32_t name_ = 0;
};
