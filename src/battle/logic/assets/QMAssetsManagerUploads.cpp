// The logic side's requests to the render side: upload, draw or release assets.
#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/QMLogicThread.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/protocol/RenderCtrlCmd.h"
#include "battle/protocol/RenderCtrlCmdData.h"
#include "platform/scene/effects/Particles.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Material.h"
#include "platform/scene/Mesh.h"
#include "platform/scene/UploadQueues.h"
#include "platform/sound/Sound3D.h"

namespace qm {

// Wraps the payload in a command and hands it to the logic thread. A request that needs no
// payload, such as the release of the name board textures, passes an empty Value.
static void send(int32_t type, const Value& data = {}) {
    QMThreadProxy::instance().logicThread()->addOneRenderCtrlCmd(make<RenderCtrlCmd>(type, data));
}

// --- What the scene has made -------------------------------------------------------------------------------------

void QMAssetsManager::loadSound() {
    // Takes sounds until the queue returns null, so one call handles everything that waits. The
    // loops below treat their own queues in the same way.
    while (Ref<Sound3D> sound = UploadQueues::instance().nextSound()) {
        auto data = make<SoundLoadData>();
        data->id = sound->id;
        data->url = sound->url;
        data->volume = toInt32(sound->volume);
        send(RenderCtrlCmd::TYPE_SOUND_LOAD_DATA, data);
    }
}

static void upload(const Geometry& geometry) {
    // A geometry without indices is still taken from its queue, but the render side hears nothing
    // of it.
    if (geometry.indices.empty()) return;
    auto data = make<GeometryUploadData>();
    data->geometryID = geometry.id;
    data->indicesNum = toInt32(double(geometry.indices.size()));
    data->indicesBuffer = geometry.indexBytes();
    data->verticesNum = toInt32(double(geometry.vertexCount()));
    // The three lists run in parallel: entry i of the ids, the buffers and the mappings belongs to
    // the same stream. Each stream must therefore push exactly once to each list.
    for (const Ref<VertexData>& stream : geometry.streams()) {
        data->verticesIDs.push(stream->id);
        data->verticesBuffers.push(stream->bytes());
        data->verticesNumMappings.push(stream->floats);
    }
    send(RenderCtrlCmd::TYPE_GEOMETRY_UPLOAD_DATA, data);
}

void QMAssetsManager::uploadGeometry() {
    while (Ref<Geometry> geometry = UploadQueues::instance().nextGeometry()) upload(*geometry);
}
// Wire geometry has its own queue but goes out through the same upload(), so its command looks
// like that of any other geometry.
void QMAssetsManager::uploadWireGeometry() {
    while (Ref<Geometry> geometry = UploadQueues::instance().nextWireGeometry()) upload(*geometry);
}

// The record carries only the id and the new bytes. Counts and mappings travel with the geometry
// upload, so a change in the number of vertices can't be told this way.
void QMAssetsManager::updateVertex() {
    while (Ref<VertexData> stream = UploadQueues::instance().nextChangedStream()) {
        auto data = make<VertexUpdateData>();
        data->verticesID = stream->id;
        data->verticesBuffer = stream->bytes();
        send(RenderCtrlCmd::TYPE_VERTEX_UPDATE_DATA, data);
    }
}

void QMAssetsManager::uploadProgram() {
    while (Ref<DrawProgram> program = UploadQueues::instance().nextProgram()) {
        auto data = make<ProgramUploadData>();
        data->programID = program->id;
        data->vertexShader = program->vertexBytes();
        data->fragmentShader = program->fragmentBytes();
        send(RenderCtrlCmd::TYPE_PROGRAM_UPLOAD_DATA, data);
    }
}

void QMAssetsManager::uploadParticlesystem() {
    ParticleSystem& particles = ParticleSystem::instance();
    if (!particles.needsUpload()) return;
    const Geometry& quads = *Geometry::quads();
    // Only the first stream is sent, as a single id and buffer instead of lists. The quads must
    // have at least one stream, since front() on an empty list is undefined.
    const VertexData& corners = *quads.streams().front();
    auto data = make<ParticleSystemUploadData>();
    data->particleSystemID = quads.id;
    data->indicesNum = toInt32(double(quads.indices.size()));
    data->indicesBuffer = quads.indexBytes();
    data->verticesID = corners.id;
    data->verticesNum = toInt32(double(quads.vertexCount()));
    data->verticesBuffer = corners.bytes();
    data->verticesNumMapping = corners.floats;
    send(RenderCtrlCmd::TYPE_PARTICLE_SYSTEM_UPLOAD_DATA, data);
    // Comes after the send, so the particle system is told of an upload only when a command was
    // really handed over.
    particles.uploaded();
}

// --- Textures ----------------------------------------------------------------------------------------------------

void QMAssetsManager::uploadBitmapTexure(int32_t kind, int32_t bid, const std::optional<std::string>& text) {
    auto data = make<BitmapTextureUploadData>();
    data->type = kind;
    data->bid = bid;
    data->text = text;
    send(RenderCtrlCmd::TYPE_BITMAP_TEXTURE_UPLOAD_DATA, data);
}
void QMAssetsManager::disposeNameBoardBitmapTexture() { send(RenderCtrlCmd::TYPE_BITMAP_TEXTURE_DISPOSE_DATA); }

// --- Whole assets ------------------------------------------------------------------------------------------------

/// Adds the ids of an asset's geometry to `data`, any record with `indicesIDs` and `verticesIDs`.
template <class Data>
static void addIds(Data& data, const QMAsset& asset) {
    // Collects the same ids that upload() sends: a geometry 7 with the streams 20 and 21 adds 7 to
    // `indicesIDs` and 20 and 21 to `verticesIDs`. A geometry that two meshes share is listed
    // twice.
    for (const Ref<QMModelAsset>& model : asset.modelList)
        for (const Ref<Mesh>& mesh : model->modelList) {
            data.indicesIDs.push(mesh->geometry->id);
            for (const Ref<VertexData>& stream : mesh->geometry->streams()) data.verticesIDs.push(stream->id);
        }
}

void QMAssetsManager::uploadMap(const std::string& name) {
    const Ref<QMAsset> map = mapAssets.getValue(name);
    if (!map) return;
    auto data = make<MapUploadData>();
    data->name = name;
    addIds(*data, *map);
    // Every material needs a texture resource here. The ids of the textures go out only with the
    // upload; disposeMap() names just the geometry.
    for (const Ref<QMMaterialAsset>& material : map->materials) data->texturesIDs.push(material->textureResource->id);
    send(RenderCtrlCmd::TYPE_MAP_UPLOAD_DATA, data);
}

void QMAssetsManager::disposeMap(const std::string& name) {
    const Ref<QMAsset> map = mapAssets.getValue(name);
    if (!map) return;
    auto data = make<MapDisposeData>();
    data->name = name;
    addIds(*data, *map);
    send(RenderCtrlCmd::TYPE_MAP_DISPOSE_DATA, data);
    // A second call for the same name finds no entry and returns before it sends anything.
    mapAssets.remove(name);
}

// The ids must be gathered before the tables are emptied, because the render side can release only
// what the message names. With no evil assets the command still goes out, with empty lists.
void QMAssetsManager::disposeEvil() {
    auto data = make<EvilDisposeData>();
    for (const Ref<QMAsset>& asset : evilAssets.getArray()) addIds(*data, *asset);
    send(RenderCtrlCmd::TYPE_EVIL_DISPOSE_DATA, data);
    evilAssets = {};
    // Animations are dropped on this side only; the message doesn't mention them.
    evilAnimationAssets = {};
}

void QMAssetsManager::disposeMonster() {
    auto data = make<MonsterDisposeData>();
    for (const Ref<QMAsset>& asset : monsterAssets.getArray()) addIds(*data, *asset);
    send(RenderCtrlCmd::TYPE_MONSTER_DISPOSE_DATA, data);
    monsterAssets = {};
    monsterAnimationAssets = {};
}

} // namespace qm
