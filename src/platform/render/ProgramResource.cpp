/*
 * Reads a program key from the bytes and keeps two shader programs for it, one with the alpha test
 * and one without. Both are uploaded and released together, so a draw can switch between them. The
 * constructor registers the object last, so bytes that fail a check add nothing to the registry.
 */
#include "platform/render/ProgramResource.h"

#include "platform/core/Errors.h"
#include "platform/gpu/Program.h"
#include "platform/render/Shaders.h"

using namespace DrawData;

static ProgramKey keyIn(const Ref<ByteArray>& bytes) {
    if (!bytes || bytes->length() < 4) throw ArgumentError("a program without its number");
    uint32_t number = 0;
    // The highest byte comes first: the bytes 0, 0, 1, 2 give 1 * 256 + 2 = 258.
    for (uint32_t i = 0; i < 4; ++i) number = number << 8 | bytes->at(i);
    ProgramKey key = ProgramKey::of(number);
    // Converting the key back must give the same number; this rejects numbers with parts that the
    // key doesn't keep.
    if (key.form > Form::strip || key.coat > Coat::fill || key.number() != number)
        throw ArgumentError("a program of an unknown kind");
    return key;
}

ProgramResource::ProgramResource(int32_t id, const Ref<ByteArray>& vertexBytes, const Ref<ByteArray>& fragmentBytes)
    : RenderResource(id), key_(keyIn(vertexBytes)) {
    if (!(keyIn(fragmentBytes) == key_)) throw ArgumentError("a program whose halves do not fit");
    whole_ = shadersOf(key_, false), cut_ = shadersOf(key_, true);
    Registry<ProgramResource>::instance().add(Ref<ProgramResource>(this));
}
ProgramResource::~ProgramResource() = default;

Program* ProgramResource::program(bool cut) {
    // Marks both versions as in use, so that `uploadInUse` restores them after a refresh.
    use();
    return (cut ? cut_ : whole_).get();
}

AnyRegistry& ProgramResource::registry() const { return Registry<ProgramResource>::instance(); }
void ProgramResource::send() { whole_->upload(), cut_->upload(); }
void ProgramResource::drop() { whole_->release(), cut_->release(); }
