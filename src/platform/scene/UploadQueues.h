#pragma once
#include "platform/core/ByteArray.h"
#include "platform/scene/DrawData.h"

#include <deque>
#include <map>

class Geometry;
class Sound3D;
struct VertexData;

/// A shader program that must be sent to the render half (`render/`) before surfaces can be drawn with it.
struct DrawProgram : Object {
    int32_t id = 0;
    DrawData::ProgramKey key;
    Ref<ByteArray> vertexBytes() const; // `key.number()`, from which the render half makes both shaders
    Ref<ByteArray> fragmentBytes() const { return vertexBytes(); }
};

/// Resources made by this worker's scene that still have to be sent to the render half. Each `next` operation removes
/// and returns one, or null if none is left; the caller sends it.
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
    void addChanged(const Ref<VertexData>& stream); // ignored if the stream is already waiting
    void add(const Ref<Sound3D>& sound);
    /// The id of a program, which is created and queued at its first use.
    int32_t program(const DrawData::ProgramKey& key);

private:
    std::deque<Ref<Geometry>> geometries_, wires_;
    std::deque<Ref<VertexData>> changed_;
    std::deque<Ref<DrawProgram>> programs_;
    std::deque<Ref<Sound3D>> sounds_;
    std::map<uint32_t, int32_t> known_; // ids of programs, by `ProgramKey::number`
};

/// The next id for each kind of resource. The primordial worker (the program's first one) and a battle's worker share
/// one render half, so their ids mustn't overlap: those of the primordial one start at `DrawData::PRIMORDIAL_IDS`.
struct SceneIds {
    int32_t geometry, stream, program;
    SceneIds();
    static SceneIds& instance();
    void start(int32_t first) { geometry = stream = program = first; }
};
