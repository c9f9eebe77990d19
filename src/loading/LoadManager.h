#pragma once
#include "loading/BulkLoader.h"

class Bitmap;
class Clip;
class DisplayObject;
class Picture;

namespace qm {

/// A symbol of the loaded bundles, of which instances can be made.
struct SymbolClass {
    std::string name; // "" for none
    explicit operator bool() const { return !name.empty(); }

    Ref<DisplayObject> make() const;
    Ref<Bitmap> bitmap() const;
    Ref<ByteArray> bytes() const;
};

/// The loaders by name, the skins and pictures of all loaded bundles, and the packed configuration files. Only for the
/// primordial worker, in which the lobby runs.
class LoadManager {
public:
    static constexpr int MAXTRIES = 3;
    static LoadManager& instance();

    // --- Loaders -------------------------------------------------------------------------------------------------
    /// Makes a loader, or returns the existing one of that name unchanged.
    static Ref<BulkLoader> createLoader(const std::string& name, bool unloadable = false,
                                        int numConnections = BulkLoader::DEFAULT_NUM_CONNECTIONS,
                                        int logLevel = BulkLoader::DEFAULT_LOG_LEVEL);
    static Ref<BulkLoader> getLoader(const std::string& name); // empty when there is none
    static void removeLoader(const std::string& name);

    // --- Skins and pictures of all loaded bundles; each call makes a new object ----------------------------------
    static Ref<Clip> getMC(const std::string& className);
    static Ref<Picture> getBmp(const std::string& className);
    static Ref<Bitmap> getBmpD(const std::string& className);
    static SymbolClass getClassByName(const std::string& className);

    // --- The same out of one bundle: ("ui", NAME, "resUI") for the common one ------------------------------------
    static SymbolClass getClass(const std::string& loaderName, const std::string& className, const std::string& key);
    static Ref<DisplayObject> getObject(const std::string& loaderName, const std::string& className,
                                        const std::string& key);
    static Ref<Bitmap> getBitmapByClass(const std::string& loaderName, const std::string& className,
                                        const std::string& key); // 0 by 0 if there is no such picture

    // --- Packed configuration files ------------------------------------------------------------------------------
    // Both throw when the item is not loaded or its file is damaged
    static Xml getXML(const Ref<BulkLoader>& loader, const ItemKey& key, bool release = false);
    static Value getJSON(const Ref<BulkLoader>& loader, const ItemKey& key, bool release = false);

private:
    std::map<std::string, Ref<BulkLoader>> loaders_;
};

} // namespace qm
