#pragma once
#include "platform/core/ByteArray.h"
#include "platform/render/Registry.h"
#include "platform/scene/DrawData.h"

class Program;

/// A shader program. Its bytes hold no shader code, but the number of a `DrawData::ProgramKey`; `shadersOf` creates the
/// shaders for this key. The constructor adds the program to its `Registry`.
class ProgramResource : public RenderResource {
public:
    static constexpr bool HELD = true;
    /// Throws `ArgumentError` if the bytes don't identify a program.
    ProgramResource(int32_t id, const Ref<ByteArray>& vertexBytes, const Ref<ByteArray>& fragmentBytes);
    ~ProgramResource() override;

    const DrawData::ProgramKey& key() const { return key_; }

    Program* program(bool cut); // `cut`: the version that leaves out texels outside an alpha range

protected:
    AnyRegistry& registry() const override;
    void send() override;
    void drop() override;

private:
    DrawData::ProgramKey key_;
    Ref<Program> whole_, cut_; // `whole_` draws all texels; `cut_` only those in an alpha range, which is slower
};
