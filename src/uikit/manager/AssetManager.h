#pragma once
#include "loading/LoadManager.h"
#include "platform/display/tree/Clip.h"

#include <string_view>

namespace qm {

class ILoadingBar;

/// Makes objects from the symbols of the loaded bundles, by full name. Returns null if there is no such symbol, or if
/// the symbol is of another kind than the function makes.
///
/// Can also load the files that an `App` needs before it begins. The game loads its own files differently.
class AssetManager : public EventDispatcher {
public:
    static AssetManager& instance();

    Ref<DisplayObject> newAsset(std::string_view name);
    Ref<Clip> getTimeclip(std::string_view name);
    Ref<Sprite> getSprite(std::string_view name);
    Ref<Bitmap> getBitmap(std::string_view name);
    SymbolClass getClass(const std::string& name);
    std::string getFont(std::string_view name); // the embedded font that replaces this font of a skin; "" for none

    // --- Loading ahead -------------------------------------------------------------------------------------------
    static constexpr std::string_view INIT_COMPLETE = "initCompleted";
    /// Loads all files named in the list at `url`. Sends "error" for each file that can't be loaded, and
    /// "initCompleted" at the end, but not if the list itself can't be loaded. Addresses are relative to the list's
    /// folder:
    ///
    ///     <resource>
    ///         <loading><file url="bar.reel"/></loading>                 the loading bar's bundle, which comes first
    ///         <asset><file id="ui" url="ui.reel" weight="8"/></asset>   bundles
    ///         <data><file id="goods" url="goods.xml"/></data>
    ///         <image><file id="ground" url="ground.png"/></image>
    ///     </resource>
    void loadConfig(const std::string& url);
    /// `makeBar` makes the loading bar once its bundle is loaded, and `container` shows it.
    void setLoadingClass(const Function<Ref<ILoadingBar>()>& makeBar, const Ref<Sprite>& container);
    void removeLoading();
    Value getData(const std::string& id) const;
    Xml getXML(const std::string& id) const;
    Ref<Picture> getImage(const std::string& id) const;

private:
    void onProgress(BulkProgressEvent& event);
    void onError(ErrorEvent& event);
    void onLoaded();
    void readList();
    void loadRest();
    void finish() { dispatchEvent(INIT_COMPLETE); }
    int add(std::string_view section, const char* type = nullptr);

    Ref<BulkLoader> loader_;
    std::string folder_;
    Xml list_;
    void (AssetManager::*next_)() = nullptr; // called once all requested files are loaded
    Function<Ref<ILoadingBar>()> makeBar_;
    Ref<Sprite> barContainer_;
    Ref<ILoadingBar> bar_;
};

} // namespace qm
