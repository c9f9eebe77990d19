#pragma once
#include "platform/core/ByteArray.h"
#include "platform/render/Registry.h"
#include "platform/scene/DrawData.h"

class Program;

/// A way to draw that the scene half asked for. The bytes carry the number of its `DrawData::ProgramKey`; the shaders
/// themselves stand in `Shaders`. Making one registers it.
class ProgramResource : public RenderResource {
public:
    static constexpr bool HELD = true;
    ProgramResource(int32_t id, const Ref<ByteArray>& vertexBytes, const Ref<ByteArray>& fragmentBytes);
    ~ProgramResource() override;

    const DrawData::ProgramKey& key() const { return key_; }
    bool valid() const { return whole_; } // else nothing is drawn by it
    void dispose() override;

protected:
    void send() override;
    void drop() override;

private:
    friend class View3D;
    DrawData::ProgramKey key_;
    Ref<Program> whole_, cut_; // the second leaves out texels by their alpha, which costs more
};
