#pragma once
#include "platform/core/ByteArray.h"
#include "platform/render/Registry.h"
#include "platform/scene/DrawData.h"

class Program;

/// A shader program requested by the scene half of the engine (`scene/`). Instead of shader code, its bytes hold the
/// number of a `DrawData::ProgramKey`, from which `shadersOf` makes the shaders. The constructor adds the program to
/// its `Registry`.
class ProgramResource : public RenderResource {
public:
    static constexpr bool HELD = true;
    /// Throws `ArgumentError` if the bytes don't identify a program.
    ProgramResource(int32_t id, const Ref<ByteArray>& vertexBytes, const Ref<ByteArray>& fragmentBytes);
    ~ProgramResource() override;

    const DrawData::ProgramKey& key() const { return key_; }

    Program* program(bool cut); // `cut`: the version that skips texels by their alpha

protected:
    AnyRegistry& registry() const override;
    void send() override;
    void drop() override;

private:
    DrawData::ProgramKey key_;
    Ref<Program> whole_, cut_; // `whole_` draws all texels; `cut_` skips some by their alpha, which is slower
};
