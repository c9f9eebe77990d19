/*
 * Keeps one loader per name and gives access to what the loaders brought in. Skins and pictures
 * come from the common symbol register, and a `SymbolClass` is just a name that was found there.
 * Configuration files come from a loader's items and are unpacked before parsing. Missing loaders
 * and symbols mostly give empty results, while a missing packed file throws.
 */
#include "loading/LoadManager.h"

#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "loading/loadingtypes/LoadingItem.h"
#include "platform/core/Log.h"
#include "platform/core/PerWorker.h"
#include "platform/data/Json.h"
#include "platform/display/skin/Symbols.h"
#include "platform/display/tree/Picture.h"
#include "platform/gpu/Bitmap.h"

namespace qm {

Ref<DisplayObject> SymbolClass::make() const { return Symbols::instance().make(name); }
Ref<Bitmap> SymbolClass::bitmap() const { return Symbols::instance().bitmap(name); }
Ref<ByteArray> SymbolClass::bytes() const { return Symbols::instance().bytes(name); }

LoadManager& LoadManager::instance() { return perWorker<LoadManager>(); }

// --- Loaders -----------------------------------------------------------------------------------------------------

Ref<BulkLoader> LoadManager::createLoader(const std::string& name, bool unloadable, int numConnections, int logLevel) {
    // Refers to the entry in the map, so the assignment below also registers the new loader. For
    // an existing loader the other arguments have no effect.
    Ref<BulkLoader>& loader = instance().loaders_[name];
    if (!loader) loader = make<BulkLoader>(name, numConnections, logLevel, unloadable);
    return loader;
}

Ref<BulkLoader> LoadManager::getLoader(const std::string& name) {
    const auto& loaders = instance().loaders_;
    // Uses `find`, as `[]` would leave an empty entry for each unknown name.
    if (auto found = loaders.find(name); found != loaders.end()) return found->second;
    Log::debug("未发现名为" + name + "的加载器");
    return {};
}

void LoadManager::removeLoader(const std::string& name) {
    auto& loaders = instance().loaders_;
    auto found = loaders.find(name);
    if (found == loaders.end()) return;
    // Holds the loader beyond `erase`, which destroys the map's reference and may otherwise
    // destroy the loader before `clear`.
    Ref<BulkLoader> loader = found->second;
    loaders.erase(found);
    loader->clear();
}

// --- What the loaded bundles hold --------------------------------------------------------------------------------

// Bundles enter their symbols into one register, so there is no need to search each bundle.
SymbolClass LoadManager::getClassByName(const std::string& className) {
    debugLine("Get the " + className);
    // An unknown name gives an empty `SymbolClass`, which tests as false; the getters below rely
    // on that.
    return {Symbols::instance().has(className) ? className : ""};
}

Ref<Clip> LoadManager::getMC(const std::string& className) {
    return getClassByName(className) ? Symbols::instance().clip(className) : Ref<Clip>();
}
Ref<Bitmap> LoadManager::getBmpD(const std::string& className) {
    return getClassByName(className) ? Symbols::instance().bitmap(className) : Ref<Bitmap>();
}
Ref<Picture> LoadManager::getBmp(const std::string& className) {
    Ref<Bitmap> bitmap = getBmpD(className);
    return bitmap ? make<Picture>(bitmap) : Ref<Picture>();
}

SymbolClass LoadManager::getClass(const std::string& loaderName, const std::string& className, const std::string& key) {
    Ref<BulkLoader> loader = getLoader(loaderName);
    Ref<LoadingItem> item = loader ? loader->get(key) : Ref<LoadingItem>();
    // Loader and item serve only this check. If either is missing, the symbol is still looked up
    // in the common register and may be found.
    if (item && item->unloadable) return {};
    return {Symbols::instance().has(className) ? className : ""};
}
Ref<DisplayObject> LoadManager::getObject(const std::string& loaderName, const std::string& className,
                                          const std::string& key) {
    SymbolClass found = getClass(loaderName, className, key);
    return found ? found.make() : Ref<DisplayObject>();
}
Ref<Bitmap> LoadManager::getBitmapByClass(const std::string& loaderName, const std::string& className,
                                          const std::string& key) {
    SymbolClass found = getClass(loaderName, className, key);
    Ref<Bitmap> bitmap = found ? found.bitmap() : Ref<Bitmap>();
    // Unlike `getBmpD`, replaces a missing picture with an empty bitmap, so callers get an object
    // in either case.
    return bitmap ? bitmap : make<Bitmap>();
}

// --- Packed configuration files ----------------------------------------------------------------------------------

namespace {

std::string unpacked(const Ref<BulkLoader>& loader, const ItemKey& key, bool release) {
    // `release` is passed on to the loader; the unpacking is the same either way.
    Ref<ByteArray> file = loader->getBinary(key, release);
    if (!file) throw IoError("a configuration file is not loaded: " + key.text());
    Ref<ByteArray> bytes = file->clone(); // unpacks a copy, as the item may be asked for again
    bytes->inflate();
    return bytes->toString();
}

} // namespace

// Unlike `getJSON`, this has no exception for a platform: XML files are expected to be packed on
// all of them.
Xml LoadManager::getXML(const Ref<BulkLoader>& loader, const ItemKey& key, bool release) {
    return Xml::parse(unpacked(loader, key, release));
}

Value LoadManager::getJSON(const Ref<BulkLoader>& loader, const ItemKey& key, bool release) {
    constexpr int32_t overseas = 12; // platform whose JSON files aren't packed
    // Platform 12 must not get to `unpacked`, which would try to inflate plain text.
    if (PreLoader::s().PLATFORM != overseas) return json::parse(unpacked(loader, key, release));
    const Value content = loader->getContent(key, release); // bytes from the main resource root, text from the backup
    // Empty if the content is text; the next line then parses that text directly.
    const Ref<ByteArray> bytes = content.as<ByteArray>();
    return json::parse(bytes ? bytes->toString() : content.toText());
}

} // namespace qm
