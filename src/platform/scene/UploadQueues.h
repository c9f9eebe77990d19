#pragma once
#include "platform/core/ByteArray.h"
#include "platform/scene/DrawData.h"

#include <deque>
#include <map>

class Geometry;
class Sound3D;
struct VertexData;

/// A way to draw that the render half must know before it draws so.
struct DrawProgram : Object {
    int32_t id = 0;
    DrawData::ProgramKey key;
    Ref<ByteArray> vertexBytes() const; // the key's number, for both shaders
    Ref<ByteArray> fragmentBytes() const { return vertexBytes(); }
};

/// What this worker's scene has made and the render half must get. Each operation hands out one thing, empty when none is
/// left; whoever asks carries it over.
class UploadQueues {
public:
    static UploadQueues& instance();

    Ref<Geometry> nextGeometry();
    Ref<Geometry> nextWireGeometry();
    Ref<VertexData> nextChangedStream();
    Ref<DrawProgram> nextProgram();
    Ref<Sound3D> nextSound();

    // --- For the scene -------------------------------------------------------------------------------------------
    void add(const Ref<Geometry>& geometry);
    void addWire(const Ref<Geometry>& geometry);
    void addChanged(const Ref<VertexData>& stream); // once until handed out
    void add(const Ref<Sound3D>& sound);
    /// The id of a program, which is made at its first use.
    int32_t program(const DrawData::ProgramKey& key);

private:
    std::deque<Ref<Geometry>> geometries_, wires_;
    std::deque<Ref<VertexData>> changed_;
    std::deque<Ref<DrawProgram>> programs_;
    std::deque<Ref<Sound3D>> sounds_;
    std::map<uint32_t, int32_t> known_; // programs by their key's number
};

/// The next id of each kind. What the primordial worker makes meets that of a battle's worker in one render half, so its
/// ids start far above.
struct SceneIds {
    int32_t geometry, stream, program;
    SceneIds();
    static SceneIds& instance();
    void start(int32_t first) { geometry = stream = program = first; }
};
