#pragma once
#include "platform/core/ByteArray.h"
#include "platform/render/Registry.h"
#include "platform/scene/DrawData.h"

class Program;

/// A way to draw that the scene half asked for. The bytes carry the number of its `DrawData::ProgramKey`; the shaders
/// themselves stand in `Shaders.cpp`. Making one registers it.
class ProgramResource : public RenderResource {
public:
    static constexpr bool HELD = true;
    /// Throws `ArgumentError` for bytes that name no program.
    ProgramResource(int32_t id, const Ref<ByteArray>& vertexBytes, const Ref<ByteArray>& fragmentBytes);
    ~ProgramResource() override;

    const DrawData::ProgramKey& key() const { return key_; }

    Program* program(bool cut); // for drawing

protected:
    AnyRegistry& registry() const override;
    void send() override;
    void drop() override;

private:
    DrawData::ProgramKey key_;
    Ref<Program> whole_, cut_; // the second leaves out texels by their alpha, which costs more
};
