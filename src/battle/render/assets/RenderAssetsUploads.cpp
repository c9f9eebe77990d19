// Handles requests of the logic worker, which has no GPU and no fonts.
#include "battle/protocol/LogicCtrlCmd.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/protocol/RenderCtrlCmdData.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "battle/render/QMRenderThread.h"
#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "loading/FileCacherManager.h"
#include "loading/LoadManager.h"
#include "loading/Mesh3DLoadThread.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/paint/Draw.h"
#include "platform/display/tree/TextField.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/GpuStage.h"
#include "platform/render/ProgramResource.h"
#include "platform/render/Streams.h"
#include "platform/render/TextureResource.h"
#include "platform/services/UrlLoader.h"
#include "platform/sound/SoundDriver.h"
#include "platform/sound/SoundStore.h"

namespace qm {

// Asked for anew at each use rather than stored, because there can be no context at times;
// `uploadMap` checks for that.
static const Ref<GpuContext>& gpu() { return GpuStage::instance().context(); }

// --- Geometry and programs: once created, they are found by id; geometry is sent to the GPU when first drawn -----

void QMRenderAssetsManager::uploadGeometry(const GeometryUploadData& data) {
    make<IndexStream>(data.geometryID, data.indicesBuffer, data.indicesNum);
    // The three lists run in parallel: entry i of each describes the same stream. All streams of a
    // geometry have the same number of vertices.
    for (int i = 0; i < data.verticesIDs.size(); ++i)
        make<VertexStream>(data.verticesIDs.at(i), data.verticesBuffers.at(i), data.verticesNum,
                           data.verticesNumMappings.at(i));
}

// Unlike a geometry, a particle system has just one vertex stream, and its index stream goes by
// the id of the system itself.
void QMRenderAssetsManager::uploadParticleSystem(const ParticleSystemUploadData& data) {
    make<IndexStream>(data.particleSystemID, data.indicesBuffer, data.indicesNum);
    make<VertexStream>(data.verticesID, data.verticesBuffer, data.verticesNum, data.verticesNumMapping);
}

// Programs go to the GPU right away, whereas geometry may wait until it is drawn.
void QMRenderAssetsManager::uploadProgram(const ProgramUploadData& data) {
    make<ProgramResource>(data.programID, data.vertexShader, data.fragmentShader)->upload(gpu());
}

void QMRenderAssetsManager::updateVertex(const VertexUpdateData& data) {
    // An id that isn't registered is ignored, so an update that arrives for a stream that is gone
    // does nothing.
    if (const Ref<VertexStream> stream = Registry<VertexStream>::instance().get(data.verticesID))
        stream->setData(data.verticesBuffer);
}

template <class Kind>
static void upload(const List<int32_t>& ids) {
    for (int32_t id : ids.items())
        if (const Ref<Kind> known = Registry<Kind>::instance().get(id)) known->upload(gpu());
}

void QMRenderAssetsManager::uploadMap(const MapUploadData& data) {
    // Sends the map's geometry ahead of time, which would otherwise happen during the first frames
    // that draw it. Ids without a registered object are skipped.
    upload<IndexStream>(data.indicesIDs);
    upload<VertexStream>(data.verticesIDs);
    if (!gpu()) return;
    for (int32_t id : data.texturesIDs.items())
        if (const Ref<TextureResource> known = Registry<TextureResource>::instance().get(id)) known->uploadSoon();
}

template <class Kind>
static void dispose(const List<int32_t>& ids) {
    for (int32_t id : ids.items())
        if (const Ref<Kind> known = Registry<Kind>::instance().get(id)) known->dispose();
}

// The streams are looked up by the ids that the logic worker sends, since the assets here don't
// list them for this call. The table is replaced as a whole, so monsters have to be parsed again
// before they can be used in another battle.
void QMRenderAssetsManager::disposeMonster(const MonsterDisposeData& data) {
    dispose<IndexStream>(data.indicesIDs);
    dispose<VertexStream>(data.verticesIDs);
    monsterAssets = {}; // also frees the monsters' textures
}

// --- Pictures drawn for the logic worker -------------------------------------------------------------------------

static constexpr const char* BITMAP_TEXTURES[] = {"paintMask",  "killerIndiction", "singleACE",
                                                  "nameboard1", "nameboard2",      "damage"};

// Draws a picture and answers with the id of its texture. The answer is sent even if nothing was
// drawn; it then carries no new texture id. `type` and `bid` are sent back so that the logic
// worker can tell which request is answered.
void QMRenderAssetsManager::uploadBitmapTexture(const BitmapTextureUploadData& data) {
    auto reply = make<BitmapTextureUploadDataRe>();
    reply->type = data.type;
    reply->bid = data.bid;
    // `drawBitmap` returns null for types it doesn't know, so `BITMAP_TEXTURES` is indexed only
    // with known ones. Its order must follow the values of the type constants.
    if (const Ref<Bitmap> bitmap = drawBitmap(data)) {
        auto texture = make<TextureResource>(*bitmap);
        if (!_bitmapTextureAsset) _bitmapTextureAsset = make<QMRenderAsset>("bitmapTexture");
        // The types up to `TYPE_SINGLEACE` exist once, so a new picture replaces the old one. Name
        // boards and damage numbers can exist several times under one name and must not remove
        // each other.
        if (data.type <= BitmapTextureUploadData::TYPE_SINGLEACE) disposeBitmapTextures(BITMAP_TEXTURES[data.type]);
        _bitmapTextureAsset->parserMaterials(BITMAP_TEXTURES[data.type], texture);
        // Uploaded before the reply is sent, so that the logic worker doesn't get the id of a
        // texture that hasn't been uploaded.
        texture->upload(gpu());
        reply->textureID = texture->id();
    }
    QMThreadProxy::instance().renderThread()->addOneCtrlCmd(
        make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_BITMAP_TEXTURE_UPLOADRE_DATA, reply));
}

static Ref<PlayerVO> playerOf(int32_t bid) {
    // Gives null if no player of the battle has this `bid`; `drawBitmap` then leaves the texts
    // empty.
    const Ref<QMRenderPlayer> player =
        QMThreadProxy::instance().renderThread()->battleInfoManager->getNetPlayerByBid(bid);
    return player ? player->playerBattleVo->player : Ref<PlayerVO>();
}

static Ref<Bitmap> laidOnto(int width, int height, const Ref<Bitmap>& picture) {
    // The result has the requested size whatever the size of the picture. If the picture is
    // missing, the bitmap stays blank but is still returned, so the request gets a texture.
    auto bitmap = make<Bitmap>(width, height);
    if (picture) bitmap->copy(*picture, picture->bounds(), {}, true);
    return bitmap;
}

static void drawLine(Bitmap& board, const std::string& text, uint32_t colour, double y) {
    TextFormat format;
    format.size = 14;
    format.bold = true;
    format.align = TextAlign::centre;
    format.colour = colour;
    auto line = make<TextField>(text, format);
    // The field is as wide as the board, which lets the centred format place the text in the
    // board's middle. Only `y` differs between the lines.
    line->setWidth(QMRenderAssetsManager::NAME_BOARD_WIDTH);
    line->setHeight(QMRenderAssetsManager::NAME_BOARD_HEIGHT / 2.0);
    line->setFilters({Filter::glow(0, 1, 2, 2, 10)});
    draw(board, *line, {0, y});
}

Ref<Bitmap> QMRenderAssetsManager::drawBitmap(const BitmapTextureUploadData& data) const {
    constexpr uint32_t green = 0x25F70F, blue = 0x0096FF, orange = 0xFF7901;
    constexpr double upper = 15, lower = 32;
    switch (data.type) {
    case BitmapTextureUploadData::TYPE_PAINTMASK: return make<Bitmap>(1, 1);
    case BitmapTextureUploadData::TYPE_KILLERINDICTION:
        return laidOnto(128, 32, LoadManager::getBitmapByClass("ui", "ui.battle.killerIndication", "resUI"));
    case BitmapTextureUploadData::TYPE_SINGLEACE: return laidOnto(64, 64, LoadManager::getBmpD("ui.battle.singleAce"));
    case BitmapTextureUploadData::TYPE_NAMEBOARD_1:
    case BitmapTextureUploadData::TYPE_NAMEBOARD_2: {
        auto board = make<Bitmap>(NAME_BOARD_WIDTH, NAME_BOARD_HEIGHT);
        const Ref<PlayerVO> player = playerOf(data.bid);
        const bool first = data.type == BitmapTextureUploadData::TYPE_NAMEBOARD_1;
        // Both boards show `lang(player->ct)` in green above the name and differ only in the
        // colour of the lower line. A text in the request takes precedence over the player's name;
        // with neither a text nor a player, the board is drawn with two empty lines.
        drawLine(*board, player ? lang(player->ct) : "", green, upper);
        drawLine(*board, data.text ? *data.text : player ? player->name : "", first ? blue : orange, lower);
        return board;
    }
    case BitmapTextureUploadData::TYPE_DAMAGE_NUMBER: {
        auto board = make<Bitmap>(NAME_BOARD_WIDTH, NAME_BOARD_HEIGHT);
        drawLine(*board, data.text.value_or(""), green, upper);
        return board;
    }
    default: return {};
    }
}

void QMRenderAssetsManager::disposeNameBoardBitmapTexture() { disposeBitmapTextures("nameboard"); }

// Compares only the beginning of the name, so "nameboard" removes both "nameboard1" and
// "nameboard2". Materials of other names stay.
void QMRenderAssetsManager::disposeBitmapTextures(std::string_view name) {
    if (_bitmapTextureAsset)
        std::erase_if(_bitmapTextureAsset->materials,
                      [name](const Ref<QMRenderMaterialAsset>& material) { return material->name.starts_with(name); });
}

// --- Sounds ------------------------------------------------------------------------------------------------------

/// Loads a sound. During battles, sounds that need a new file are queued. All others are created immediately, because
/// the next shot of a weapon can't wait for its sound.
void QMRenderAssetsManager::loadSound(const Ref<SoundLoadData>& data) {
    // A url is in `_soundCache` from the moment its load starts, so a sound whose file is still
    // loading isn't queued either: it shares the clip that will be filled.
    if (RenderSide::s().thread->inBattle && !_soundCache.holdsValue(data->url)) _toBeLoadedSounds.push_back(data);
    else loadOneSound(*data);
}

/// Loads the next sound of a battle, unless models are waiting to be loaded.
void QMRenderAssetsManager::onSoundEnd() {
    // Must be cleared before `checkLoadSound`, whose loop doesn't run while a sound is loading. If
    // models are waiting, the queue rests here and needs another call of `checkLoadSound` to go
    // on.
    isLoadingSound = false;
    const Mesh3DLoadThread& models = Mesh3DLoadThread::instance();
    if (RenderSide::s().thread->inBattle && !models.isRunningAchi() && models.toBeLoadedMesh3Ds.empty() &&
        toBeLoadedMesh3Ds.empty())
        checkLoadSound();
}

/// Creates the queued sounds up to the first that needs a new file, and starts to load that file. Most sounds share
/// files that are already loaded.
void QMRenderAssetsManager::checkLoadSound() {
    // Only a new file sets `isLoadingSound` and so ends the loop. With a queue of a known, a new
    // and another known sound, the first is created, the second is created and starts its load,
    // and the third waits for `onSoundEnd`.
    while (!isLoadingSound && !_toBeLoadedSounds.empty()) {
        const Ref<SoundLoadData> next = _toBeLoadedSounds.front();
        _toBeLoadedSounds.pop_front();
        loadOneSound(*next);
    }
}

/// Creates a `SoundDriver` immediately, which stays silent until the sound's file is loaded. Files that couldn't be
/// loaded are tried again at the next request.
void QMRenderAssetsManager::loadOneSound(const SoundLoadData& data) {
    const std::string& url = data.url;
    if (url.empty()) return;
    const bool isKnown = _soundCache.holdsValue(url);
    // Stored before the load starts, so further requests for the same url find this clip and don't
    // load the file again.
    if (!isKnown) _soundCache.push(url, make<SoundClip>());
    const Ref<SoundClip> clip = _soundCache.getValue(url);
    SoundStore::instance().add(make<SoundDriver>(data.id, clip, data.volume));
    if (isKnown) return;

    isLoadingSound = true;
    auto loader = make<UrlLoader>();
    auto onError = guarded(this, [this, url](ErrorEvent& event) {
        debugLine("Sound load from url error:" + event.text);
        // Makes the url unknown again; otherwise later requests would take the empty clip for a
        // loaded one and never retry.
        _soundCache.remove(url);
        onSoundEnd();
    });
    loader->addEventListener(UrlLoader::IO_ERROR, onError);
    loader->addEventListener(UrlLoader::SECURITY_ERROR, onError);
    loader->addEventListener(UrlLoader::COMPLETE, guarded(this, [this, clip, url](Event& event) {
                                 const Ref<ByteArray> bytes = event.target.as<UrlLoader>()->data();
                                 try {
                                     clip->decode(*bytes);
                                     // Saved only once decoding has succeeded, so that bytes which
                                     // can't be decoded don't end up in the file cache.
                                     FileCacherManager::instance().save(url, bytes);
                                 } catch (const Error& error) {
                                     debugLine(std::string("Sound load bytes error:") + error.what());
                                     _soundCache.remove(url);
                                     // The broken bytes may have come from the file cache itself.
                                     // Without forgetting them, the next try could read the same
                                     // ones.
                                     FileCacherManager::instance().forget(url);
                                 }
                                 // Reached after success and failure alike, so one bad file
                                 // doesn't hold up the queue.
                                 onSoundEnd();
                             }));
    // The file cacher chooses the address to load from, while `_soundCache` and `save` keep using
    // the original url as their key.
    loader->load(FileCacherManager::instance().nearest(url));
}

} // namespace qm
