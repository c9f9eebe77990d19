/*
 * Declares the records that a `RenderCtrlCmd` can carry in its `data`, where the command's `type`
 * tells which one to expect. Geometry, particle and program uploads pair ids with bytes, a vertex
 * update sends bytes for one id, and the disposals name what goes by ids alone, the map's with its
 * name.
 */
#pragma once
#include "platform/data/Record.h"

#include <optional>

namespace qm {

// What the commands to the render side carry. Ids name the buffers, programs and textures on both sides.

struct ThrowErrorData : Record {
    std::string errorInfo;
    RECORD(ThrowErrorData, (Record), (errorInfo))
};
/// A texture to draw.
struct BitmapTextureUploadData : Record {
    static constexpr int32_t TYPE_PAINTMASK = 0, TYPE_KILLERINDICTION = 1, TYPE_SINGLEACE = 2, TYPE_NAMEBOARD_1 = 3,
                             TYPE_NAMEBOARD_2 = 4, TYPE_DAMAGE_NUMBER = 5;
    // `BitmapTextureUploadDataRe` has the same two fields beside its `textureID`, so an answer can
    // be matched to its request.
    int32_t type = 0, bid = 0;
    // Optional, so a request without text differs from one with an empty text.
    std::optional<std::string> text;
    RECORD(BitmapTextureUploadData, (Record), (type, bid, text))
};
/// The lists run side by side, one entry a vertex stream.
struct GeometryUploadData : Record {
    int32_t geometryID = 0, indicesNum = 0;
    Ref<ByteArray> indicesBuffer;
    // Entry i here belongs with entry i of `verticesBuffers` and `verticesNumMappings`, so the
    // three must stay equally long and in the same order.
    List<int32_t> verticesIDs = List<int32_t>::of();
    // One count for the whole geometry, not one for each stream.
    int32_t verticesNum = 0;
    List<Ref<ByteArray>> verticesBuffers = List<Ref<ByteArray>>::of();
    List<int32_t> verticesNumMappings = List<int32_t>::of();
    RECORD(GeometryUploadData, (Record),
           (geometryID, indicesNum, indicesBuffer, verticesIDs, verticesNum, verticesBuffers, verticesNumMappings))
};
// The parts of `GeometryUploadData` for a single vertex stream: plain fields stand where that
// record has lists.
struct ParticleSystemUploadData : Record {
    int32_t particleSystemID = 0, indicesNum = 0;
    Ref<ByteArray> indicesBuffer;
    int32_t verticesID = 0, verticesNum = 0;
    Ref<ByteArray> verticesBuffer;
    int32_t verticesNumMapping = 0;
    RECORD(ParticleSystemUploadData, (Record),
           (particleSystemID, indicesNum, indicesBuffer, verticesID, verticesNum, verticesBuffer, verticesNumMapping))
};
struct ProgramUploadData : Record {
    int32_t programID = 0;
    Ref<ByteArray> vertexShader, fragmentShader;
    RECORD(ProgramUploadData, (Record), (programID, vertexShader, fragmentShader))
};
// Carries neither a vertex count nor a mapping, unlike the uploads.
struct VertexUpdateData : Record {
    int32_t verticesID = 0;
    Ref<ByteArray> verticesBuffer;
    RECORD(VertexUpdateData, (Record), (verticesID, verticesBuffer))
};
struct SoundLoadData : Record {
    int32_t id = 0;
    std::string url;
    int32_t volume = 0;
    RECORD(SoundLoadData, (Record), (id, url, volume))
};
// Groups ids under a name and brings no bytes itself.
struct MapUploadData : Record {
    std::string name;
    List<int32_t> indicesIDs = List<int32_t>::of(), verticesIDs = List<int32_t>::of(),
                  texturesIDs = List<int32_t>::of();
    RECORD(MapUploadData, (Record), (name, indicesIDs, verticesIDs, texturesIDs))
};
// Lists no textures, though `MapUploadData` does.
struct MapDisposeData : Record {
    std::string name;
    List<int32_t> indicesIDs = List<int32_t>::of(), verticesIDs = List<int32_t>::of();
    RECORD(MapDisposeData, (Record), (name, indicesIDs, verticesIDs))
};
struct EvilDisposeData : Record {
    List<int32_t> indicesIDs = List<int32_t>::of(), verticesIDs = List<int32_t>::of();
    RECORD(EvilDisposeData, (Record), (indicesIDs, verticesIDs))
};
// Has the same fields as `EvilDisposeData`, so the command's type has to tell them apart.
struct MonsterDisposeData : Record {
    List<int32_t> indicesIDs = List<int32_t>::of(), verticesIDs = List<int32_t>::of();
    RECORD(MonsterDisposeData, (Record), (indicesIDs, verticesIDs))
};

} // namespace qm
