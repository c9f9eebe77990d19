// Loads the models and textures of characters, weapons and adornments: in batches outside a battle, piece by piece
// during one.
#include "config/AnimConfig.h"
#include "config/BoxWeaponConfig.h"
#include "config/PropConfig.h"
#include "config/ServerConfig.h"
#include "config/VersionConfig.h"
#include "hub/QMGameEngine.h"
#include "loading/FileCacherManager.h"
#include "loading/LoadManager.h"
#include "loading/Mesh3DLoadThread.h"
#include "loading/RenderSide.h"
#include "mvc/vo/commodity/AdornmentVO.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/AnimVO.h"

namespace qm {

/// The files to load for one id, and the function that reads them.
struct Mesh3DLoadThread::Look {
    struct Piece {
        std::string key, url, backupUrl;
        Ids* marks = nullptr; // names of the shared pieces already loaded; null if only this id uses the piece
        std::string mark;
        bool exists() const { return !key.empty(); }
    };
    std::vector<Piece> pieces; // textures, model, animations
    size_t steps = 2;          // how many of the `pieces` are loaded during a battle
    bool (IRenderAssets::*parse)(const std::string& id, bool force) = nullptr; // null if the id can't be loaded
    bool isGoods = true;
    bool isBoxWeapon = false;

    void addModel(const std::string& name, const std::string& shared, const std::string& url, const std::string& backup,
                  Ids* marks) {
        pieces.push_back(
            {(shared.empty() ? name : shared) + "_model", url, backup, shared.empty() ? nullptr : marks, shared});
    }
    /// Adds the animation file that `entry` of the animation table names, or an empty piece if there is no such entry.
    void addAnimation(const std::string& entry, Ids* marks) {
        Ref<AnimVO> animation = AnimConfig::s().anims.getValue(entry);
        if (!animation) return pieces.push_back({});
        std::string package = animation->config.attr("reel");
        std::string path = "assets/animation/" + package + "." + AnimVersionConfig::version(package) + ".reel";
        pieces.push_back(
            {package, ServerConfig::s().res_url + path, ServerConfig::s().res_url_backup + path, marks, package});
    }
};

Mesh3DLoadThread::Look Mesh3DLoadThread::lookOf(const std::string& id) {
    Look look;
    auto textures = [&look](const auto& goods) {
        look.pieces.push_back({goods.name + "_material", goods.materialUrl(), goods.backupMaterialUrl(), nullptr, ""});
    };
    Ref<CommodityVO> goods = PropConfig::instance().getCommodity(toInt32(id));
    if (auto character = goods.as<CharacterVO>()) {
        look.parse = &IRenderAssets::parseCharacter;
        textures(*character);
        look.addModel(character->name, "", character->modelUrl(), character->backupModelUrl(), nullptr);
    } else if (auto weapon = goods.as<WeaponVO>()) {
        look.parse = &IRenderAssets::parseWeapon;
        look.steps = 4;
        textures(*weapon);
        look.addModel(weapon->name, weapon->mc, weapon->modelUrl(), weapon->backupModelUrl(), &wModelNames_);
        look.addAnimation(weapon->fpAnim, &animationReelFiles_);
        look.addAnimation("tpUpAnim1_" + weapon->tpAnim, &animationReelFiles_);
    } else if (auto adornment = goods.as<AdornmentVO>()) {
        look.parse = &IRenderAssets::parseAdornment;
        textures(*adornment);
        look.addModel(adornment->name, adornment->mc, adornment->modelUrl(), adornment->backupModelUrl(),
                      &aModelNames_);
    } else if (Ref<BoxWeaponVO> box = goods ? Ref<BoxWeaponVO>() : BoxWeaponConfig::getVO(id)) {
        look.parse = &IRenderAssets::parseBoxWeapon;
        look.isBoxWeapon = true;
        textures(*box);
        look.addModel(box->name, box->mc, box->modelUrl(), box->backupModelUrl(), &wModelNames_);
        look.addAnimation(box->fpAnim, &animationReelFiles_);
    }
    look.isGoods = static_cast<bool>(goods);
    if (!look.parse) {
        debugLine((look.isGoods ? "Unknown achi resource , id = " : "Unknown resource , id = ") + id);
        toBeLoadedMesh3Ds.erase(id);
    }
    return look;
}

/// Whether the render side has the piece already, from another id that shares it.
bool Mesh3DLoadThread::isMarked(const Look& look, size_t piece) const {
    const Look::Piece& shared = look.pieces[piece];
    return !forceLoadAchi_ && shared.marks && shared.marks->contains(shared.mark);
}

void Mesh3DLoadThread::addPiece(const Look& look, size_t index, bool backup) {
    const Look::Piece& piece = look.pieces[index];
    if (piece.exists() && !isMarked(look, index)) add(sets_[ACHI], piece.key, backup ? piece.backupUrl : piece.url);
}

void Mesh3DLoadThread::loadAchi(bool showProgress) {
    prepareAchi();
    ++achiLoadcount_;
    if (RenderSide::s().thread->inBattle) return loadStep();
    addAchi(false);
    start(sets_[ACHI], showProgress);
}

/// After too many failures a new loader loads everything again, and the render side reads it again, too.
void Mesh3DLoadThread::prepareAchi() {
    constexpr int32_t mostFailures = 5;
    Set& set = sets_[ACHI];
    set.complete = forceLoadAchi_ = false;
    set.added = 0; // items loaded during a battle may still be counted here: only `start` resets the count
    if (loadAchiErrorCount_ > mostFailures) {
        drop(ACHI);
        loadAchiErrorCount_ = 0;
        forceLoadAchi_ = true;
    }
    FileCacherManager::instance().forceSave = forceLoadAchi_;
    if (!LoadManager::getLoader(loaderName(ACHI))) debugLine("加载模型贴图资源");
    set.loader = LoadManager::createLoader(loaderName(ACHI), true);
}

void Mesh3DLoadThread::checkLoadAchi() {
    if (sets_[ACHI].loader) sets_[ACHI].loader->checkLoadingState();
}

void Mesh3DLoadThread::removeAchiBulkLoader() {
    drop(ACHI);
    curModelType_ = -1;
    sets_[ACHI].complete = true;
}

// --- A batch -----------------------------------------------------------------------------------------------------

void Mesh3DLoadThread::addAchi(bool backup) {
    for (const std::string& id : Ids(toBeLoadedMesh3Ds)) {
        Look look = lookOf(id);
        if (!look.parse) continue;
        size_t count = look.pieces.size();
        // If another id has already loaded the shared model, it has loaded the animations, too: only the textures of
        // this id are missing.
        bool sharesModel = isMarked(look, 1);
        if (sharesModel && (look.isBoxWeapon || backup)) count = 1;
        if (look.isBoxWeapon && backup) count = std::min<size_t>(count, 2);
        for (size_t piece = 0; piece < count; ++piece) addPiece(look, piece, backup);
    }
}

void Mesh3DLoadThread::onBatchComplete() {
    Set& set = sets_[ACHI];
    progressAchiStuckTimer_->stop();
    detach(set);
    RenderSide::s().assets->setAchiLoader(set.loader);
    set.failed = false;
    debugLine(std::string("加载武器与角色资源成功"));
    bool allTaken = true;
    for (const std::string& id : Ids(toBeLoadedMesh3Ds)) allTaken = parse(id) && allTaken;
    if (!allTaken) ++loadAchiErrorCount_;
    set.complete = true;
    curModelType_ = -1;
    // Goes on at once with the ids that are still missing. But if even files that were loaded anew (`forceLoadAchi_`)
    // can't be read, the next try waits for the next request.
    if (allTaken || !forceLoadAchi_) RenderSide::s().thread->loadResource();
}

bool Mesh3DLoadThread::parse(const std::string& id) {
    Look look = lookOf(id);
    if (!look.parse) return false;
    try {
        if (!((*RenderSide::s().assets).*look.parse)(id, forceLoadAchi_)) return false;
    } catch (const std::exception& error) {
        debugLine(error.what());
        return false;
    }
    bool inBattle = RenderSide::s().thread->inBattle;
    for (size_t i = 0; i < (inBattle ? look.steps : look.pieces.size()); ++i) {
        const Look::Piece& piece = look.pieces[i];
        if (!piece.exists()) return false; // its animation is missing
        if (piece.marks) piece.marks->insert(piece.mark);
        if (piece.marks == &animationReelFiles_ && !look.isBoxWeapon && !inBattle)
            debugLine("achi complete out battle, fpAnim: " + piece.mark);
    }
    loadedMesh3Ds.insert(id);
    toBeLoadedMesh3Ds.erase(id);
    return true;
}

// --- One piece of one id -----------------------------------------------------------------------------------------

/// The next id to load, "" for none. Ids take turns, so that one that can't be read doesn't hold up the others.
std::string Mesh3DLoadThread::nextId() {
    Ids waiting;
    std::set_difference(toBeLoadedMesh3Ds.begin(), toBeLoadedMesh3Ds.end(), failedInBattle_.begin(),
                        failedInBattle_.end(), std::inserter(waiting, waiting.end()));
    if (waiting.empty()) return "";
    auto next = waiting.upper_bound(curN_);
    return next == waiting.end() ? *waiting.begin() : *next;
}

void Mesh3DLoadThread::loadStep() {
    if (curModelType_ == -1) {
        curN_ = nextId();
        curModelType_ = 1;
    }
    Look look = curN_.empty() ? Look() : lookOf(curN_);
    if (!look.parse) {
        curModelType_ = -1;
        sets_[ACHI].complete = true;
        return;
    }
    size_t piece = static_cast<size_t>(curModelType_ - 1);
    if (!look.pieces[piece].exists() || isMarked(look, piece)) return onStepComplete();
    addPiece(look, piece, false);
    FileCacherManager::instance().startLoader(sets_[ACHI].loader, {}, bind(this, &Mesh3DLoadThread::onStepComplete),
                                              bind(this, &Mesh3DLoadThread::onStepError));
}

void Mesh3DLoadThread::onStepComplete() {
    endStep();
    if (++curModelType_ > static_cast<int32_t>(lookOf(curN_).steps)) {
        RenderSide::s().assets->setAchiLoader(sets_[ACHI].loader); // may be a new loader
        parse(curN_);
        curModelType_ = -1;
    }
    sets_[ACHI].complete = true;
}

/// Gives up the id: the battle goes on without it.
void Mesh3DLoadThread::onStepError() {
    endStep();
    sets_[ACHI].loader->removeFailedItems();
    failedInBattle_.insert(curN_);
    curModelType_ = -1;
    sets_[ACHI].complete = true;
}

void Mesh3DLoadThread::endStep() {
    const Ref<BulkLoader>& loader = sets_[ACHI].loader;
    loader->removeEventListener(BulkLoader::COMPLETE, bind(this, &Mesh3DLoadThread::onStepComplete));
    loader->removeEventListener(BulkLoader::ERROR, bind(this, &Mesh3DLoadThread::onStepError));
}

} // namespace qm
