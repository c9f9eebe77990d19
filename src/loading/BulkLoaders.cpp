/*
 * Keeps the tables that the loaders of one worker share: the loaders by name, and the kinds of
 * items with their makers and file extensions. A loader enters under a unique name, and the static
 * lookups walk that same map. `registerNewType` extends the tables that `guessType` reads, so a
 * type has to be registered before an address relies on it. The text and number helpers at the end
 * use no shared state.
 */
#include "loading/BulkLoaders.h"

#include "loading/loadingtypes/BundleItems.h"
#include "loading/loadingtypes/DataItems.h"
#include "loading/loadingtypes/StreamItems.h"
#include "platform/core/Log.h"
#include "platform/core/PerWorker.h"
#include "platform/services/UrlRequest.h"

#include <cctype>
#include <cmath>

namespace qm {

namespace {
// Gives each item class a plain function of the same signature, since a constructor's address
// can't be stored in `kinds`.
template <class Item>
Ref<LoadingItem> makeItem(const Ref<UrlRequest>& url, const std::string& type, const std::string& uid,
                          bool unloadable) {
    return make<Item>(url, type, uid, unloadable);
}
} // namespace

using L = BulkLoader;

// "nocache", "config" and "cacheimage" have makers but aren't in `availableTypes`, so
// `registerNewType` treats them as new: it demands a maker and replaces the one here.
BulkLoaders::BulkLoaders()
    : kinds{{L::TYPE_IMAGE, &makeItem<ImageItem>},
            {L::TYPE_TIMECLIP, &makeItem<ImageItem>},
            {L::TYPE_XML, &makeItem<XMLItem>},
            {L::TYPE_VIDEO, &makeItem<VideoItem>},
            {L::TYPE_SOUND, &makeItem<SoundItem>},
            {L::TYPE_TEXT, &makeItem<URLItem>},
            {L::TYPE_BINARY, &makeItem<BinaryItem>},
            {L::TYPE_CUSTOM, &makeItem<BinaryItem>},
            {L::TYPE_CACHE_BINARY, &makeItem<CacheBinaryItem>},
            {"nocache", &makeItem<NoCacheBinaryItem>},
            {"config", &makeItem<ConfigCacheBinaryItem>},
            {"cacheimage", &makeItem<CacheImageItem>}},
      availableTypes{L::TYPE_VIDEO, L::TYPE_XML,    L::TYPE_TEXT,   L::TYPE_SOUND,       L::TYPE_TIMECLIP,
                     L::TYPE_IMAGE, L::TYPE_BINARY, L::TYPE_CUSTOM, L::TYPE_CACHE_BINARY},
      builtIn{{L::TYPE_IMAGE, {"jpg", "jpeg", "gif", "png"}},
              {L::TYPE_SOUND, {"mp3", "f4a", "f4b"}},
              {L::TYPE_VIDEO, {"flv", "f4v", "f4p", "mp4"}},
              {L::TYPE_XML, {"xml"}},
              {L::TYPE_TIMECLIP, {"reel"}},
              {L::TYPE_TEXT, {"txt", "js", "php", "asp", "py"}}} {}

BulkLoaders& BulkLoaders::s() { return perWorker<BulkLoaders>(); }

// Numbers the loader only after its name is accepted, so a refused one uses up no number.
// `getUniqueName` reads the same counter without raising it: two calls with no loader entered in
// between give the same name.
int BulkLoaders::enter(const Ref<BulkLoader>& loader) {
    const std::string& name = loader->name();
    if (all.contains(name)) {
        std::vector<std::string> lines;
        for (const auto& [key, other] : all) lines.push_back("\t" + other->toString());
        std::sort(lines.begin(), lines.end());
        Log::debug("All loaders\n" + join(lines, "\n") + "\n===========");
        throw Error("BulkLoader with name'" + name + "' has already been created.");
    }
    all[name] = loader;
    return ++made;
}

void BulkLoaders::dispose() {
    for (const auto& [name, loader] : all) loader->removeAllListeners();
}

// The pointer leads into `lists` itself and goes stale when that vector grows. `registerNewType`
// keeps to this by adding an entry only when it found none.
std::vector<std::string>* BulkLoaders::listOf(std::vector<Extensions>& lists, std::string_view type) {
    for (Extensions& entry : lists)
        if (entry.type == type) return &entry.list;
    return nullptr;
}

// --- All loaders of this worker ----------------------------------------------------------------------------------

std::string BulkLoader::getUniqueName() { return "BulkLoader-" + toText(BulkLoaders::s().made); }

Ref<BulkLoader> BulkLoader::createUniqueNamedLoader(int numConnections, int logLevel, bool unloadable) {
    return make<BulkLoader>(getUniqueName(), numConnections, logLevel, unloadable);
}

Ref<BulkLoader> BulkLoader::getLoader(const std::string& name) {
    auto found = BulkLoaders::s().all.find(name);
    return found == BulkLoaders::s().all.end() ? Ref<BulkLoader>() : found->second;
}

Ref<BulkLoader> BulkLoader::whichLoaderHasItem(const ItemKey& key) {
    // The `false` is essential: with `true`, `hasItem` would call this function again without end.
    // It also means that only items already loaded are found.
    for (const auto& [name, loader] : BulkLoaders::s().all)
        if (loader->hasItem(key, false)) return loader;
    return {};
}

bool BulkLoader::hasItem(const ItemKey& key, bool searchAll) const {
    if (searchAll) return static_cast<bool>(whichLoaderHasItem(key));
    Ref<LoadingItem> item = get(key);
    return item && item->isLoaded;
}

void BulkLoader::removeAllLoaders() {
    // The shared map is emptied before the first `clear`, so the loop walks a detached copy that
    // changes to the shared one can't disturb.
    for (auto [name, loader] : std::exchange(BulkLoaders::s().all, {})) loader->clear();
}
void BulkLoader::pauseAllLoaders() {
    auto all = BulkLoaders::s().all;
    for (const auto& [name, loader] : all) loader->pauseAll();
}

// --- Kinds of items ----------------------------------------------------------------------------------------------

bool BulkLoader::registerNewType(std::string_view extension, std::string_view atType, const ItemMaker& withClass) {
    if (extension.starts_with('.')) extension.remove_prefix(1);
    std::string type = toLower(atType), name(extension);
    BulkLoaders& shared = BulkLoaders::s();
    auto& types = shared.availableTypes;
    std::vector<std::string>* own = BulkLoaders::listOf(shared.registered, type);
    if (std::find(types.begin(), types.end(), type) == types.end()) {
        if (!withClass)
            throw ArgumentError(
                "[BulkLoader]: When adding a new type and extension, you must determine which class to use");
        shared.kinds[type] = withClass;
        types.push_back(type);
        if (own) own->push_back(name);
        else shared.registered.push_back({type, {name}});
        return true;
    }
    // For a known type `withClass` is ignored and only the extension counts. Registering ".webp"
    // for "Image" adds "webp" to the built-in image list and returns true; a second call finds it
    // there and returns false.
    if (own) own->push_back(name);
    std::vector<std::string>* known = BulkLoaders::listOf(shared.builtIn, type);
    if (!known || std::find(known->begin(), known->end(), name) != known->end()) return false;
    known->push_back(name);
    return true;
}

std::string BulkLoader::guessType(std::string_view address) {
    std::string_view file = address.substr(0, address.find('?'));
    // The slash stays in `file`, so "data/xml" becomes "/xml", matches no built-in extension and
    // isn't mistaken for one. "maps/City.PNG?v=2" loses its query, then its path, and ends as
    // "png", an image.
    if (size_t slash = file.rfind('/'); slash != file.npos) file.remove_prefix(slash);
    if (size_t point = file.rfind('.'); point != file.npos) file.remove_prefix(point + 1);
    std::string extension = file.empty() ? "text" : toLower(file);

    auto lists = [&extension](const BulkLoaders::Extensions& entry) {
        return std::find(entry.list.begin(), entry.list.end(), extension) != entry.list.end();
    };
    // Built-in lists come first, so an extension found there wins over the same one registered for
    // a new type.
    for (const auto& entry : BulkLoaders::s().builtIn)
        if (entry.type == extension || lists(entry)) return entry.type;
    if (extension == "qmdt") return "custom"; // packed tables
    for (const auto& entry : BulkLoaders::s().registered)
        if (lists(entry)) return entry.type;
    return "text";
}

// --- Texts and figures -------------------------------------------------------------------------------------------

std::string BulkLoader::substituteURLString(std::string_view raw, const std::map<std::string, std::string>& values) {
    // Bounds the loop; references beyond this number stay in the text as they are. Inserted values
    // aren't searched again. With lang = "en", "img/{ lang }/{x}.png" becomes "img/en/.png":
    // blanks in a name are dropped, and an unknown name leaves nothing.
    constexpr int mostReferences = 401;
    std::string result;
    for (int count = 0; count < mostReferences; ++count) {
        size_t open = raw.find('{');
        size_t close = open == raw.npos ? raw.npos : raw.find('}', open + 2); // a name has at least one character
        if (close == raw.npos) break;
        std::string name(raw.substr(open + 1, close - open - 1));
        std::erase_if(name, [](char c) { return std::isspace(static_cast<uint8_t>(c)) != 0; });
        auto found = values.find(name);
        result += raw.substr(0, open);
        if (found != values.end()) result += found->second;
        raw.remove_prefix(close + 1);
    }
    return result + std::string(raw);
}

std::string BulkLoader::getFileName(std::string_view text, bool allowExtension) {
    // A trailing slash means a folder, whose name is cut at its first point whatever the caller
    // asked: "maps/city.v2/" gives "city".
    if (text.ends_with('/')) {
        text.remove_suffix(1);
        allowExtension = false;
    }
    if (size_t slash = text.rfind('/'); slash != text.npos) text.remove_prefix(slash + 1);
    size_t point = text.find('.');
    if (point == text.npos) return std::string(text.substr(0, text.find('?')));
    return std::string(allowExtension ? text : text.substr(0, point));
}

double BulkLoader::truncateNumber(double value, int decimals) {
    // `decimals` must not be negative, or the factor becomes 0 and the division gives no number.
    // With 2 decimals 3.14159 becomes 314.159, then 314 after adding a half and rounding down,
    // then 3.14.
    double factor = std::trunc(std::pow(10, decimals));
    return std::floor(value * factor + 0.5) / factor;
}

} // namespace qm
