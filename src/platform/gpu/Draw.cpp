/*
 * Turns a `DrawCall` into OpenGL calls. `GpuDevice::draw` checks the index range, flushes the
 * quads, then sets up target, program, textures, raster state and vertex inputs before it draws
 * indexed triangles. The raster state is set in full for each call, so nothing of it carries over
 * from the previous one.
 */
#include "platform/core/Numbers.h"
#include "platform/gpu/Buffer.h"
#include "platform/gpu/DrawCall.h"
#include "platform/gpu/Gl.h"
#include "platform/gpu/Program.h"
#include "platform/gpu/Quads.h"
#include "platform/gpu/Target.h"
#include "platform/gpu/Texture.h"

namespace {

// Indexed by the numeric value of `Factor`, as `COMPARES` is by that of `Compare`: the order must
// match the enums.
constexpr GLenum FACTORS[] = {GL_ZERO,      GL_ONE,
                              GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA,
                              GL_SRC_COLOR, GL_ONE_MINUS_SRC_COLOR,
                              GL_DST_ALPHA, GL_ONE_MINUS_DST_ALPHA,
                              GL_DST_COLOR, GL_ONE_MINUS_DST_COLOR};
constexpr GLenum COMPARES[] = {GL_ALWAYS, GL_LESS, GL_LEQUAL, GL_EQUAL, GL_GEQUAL};

void setSwitch(GLenum what, bool on) { on ? glEnable(what) : glDisable(what); }

void setDepth(const RasterState& s) {
    // OpenGL writes no depth while the depth test is off, so writing needs it on even when every
    // pixel passes.
    setSwitch(GL_DEPTH_TEST, s.depthTest != Compare::always || s.writeDepth);
    glDepthFunc(COMPARES[static_cast<int>(s.depthTest)]);
    glDepthMask(s.writeDepth);
    glDepthRangef(s.depthNear, s.depthFar);
    bool offset = s.depthSlope != 0 || s.depthUnits != 0;
    setSwitch(GL_POLYGON_OFFSET_FILL, offset);
    if (offset) glPolygonOffset(s.depthSlope, s.depthUnits);
}

void setStencil(const RasterState& s) {
    // A negative value turns writing or testing off. Writing wins: if both are given,
    // `stencilTest` is ignored. The value is stored only where the depth test passes too.
    bool writes = s.stencilWrite >= 0;
    setSwitch(GL_STENCIL_TEST, writes || s.stencilTest >= 0);
    glStencilMask(writes ? 0xFF : 0);
    if (writes) glStencilFunc(GL_ALWAYS, s.stencilWrite, 0xFF);
    else glStencilFunc(GL_EQUAL, s.stencilTest, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, writes ? GL_REPLACE : GL_KEEP);
}

void setRaster(const RasterState& s, int targetHeight) {
    // Source times one plus destination times zero is the plain source, so blending can stay off.
    bool blends = s.source != Factor::one || s.destination != Factor::zero;
    setSwitch(GL_BLEND, blends);
    glBlendEquation(GL_FUNC_ADD);
    glBlendFunc(FACTORS[static_cast<int>(s.source)], FACTORS[static_cast<int>(s.destination)]);
    glColorMask(s.writeColour, s.writeColour, s.writeColour, s.writeColour && s.writeAlpha);
    setDepth(s);
    setStencil(s);
    setSwitch(GL_CULL_FACE, s.cull != Cull::none);
    glCullFace(s.cull == Cull::front ? GL_FRONT : GL_BACK);
    if (s.scissor) setScissor(*s.scissor, targetHeight);
    else glDisable(GL_SCISSOR_TEST);
}

} // namespace

void GpuDevice::draw(const DrawCall& call) {
    if (!call.target || !call.program || !call.indices) throw ArgumentError("a draw call without target or program");
    // In bytes, at 4 per index: first index 6 and count 3 end at 36. A negative number wraps
    // around here, but the sign checks below catch it.
    size_t end = (static_cast<size_t>(call.firstIndex) + static_cast<size_t>(call.indexCount)) * 4;
    if (call.firstIndex < 0 || call.indexCount < 0 || end > call.indices->size())
        throw RangeError("a draw call past the end of its indices");
    if (call.indexCount == 0) return;
    quads_->flush();
    call.target->prepare();
    call.program->use();
    for (size_t i = 0; i < call.textures.size(); ++i) {
        glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(i));
        // An empty slot is unbound, so that it doesn't keep an earlier call's texture.
        glBindTexture(GL_TEXTURE_2D, call.textures[i] ? call.textures[i]->name() : 0);
    }
    glActiveTexture(GL_TEXTURE0);
    call.target->bind();
    setRaster(call.state, call.target->height());

    state().setInputs(static_cast<int>(call.inputs.size()));
    for (GLuint place = 0; place < call.inputs.size(); ++place) {
        const VertexInput& input = call.inputs[place];
        // `glVertexAttribPointer` takes the buffer bound at that moment, so each input binds its
        // own just before. Stride 0 means tightly packed: 3 floats give 12 bytes.
        glBindBuffer(GL_ARRAY_BUFFER, input.buffer->name());
        glVertexAttribPointer(place, input.floats, GL_FLOAT, GL_FALSE, input.stride ? input.stride : input.floats * 4,
                              reinterpret_cast<const void*>(static_cast<intptr_t>(input.offset)));
    }
    // `name` binds the buffer only when it uploads, so it is bound here in any case.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, call.indices->name());
    glDrawElements(GL_TRIANGLES, call.indexCount, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(static_cast<intptr_t>(call.firstIndex) * 4));
}
