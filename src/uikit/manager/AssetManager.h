#pragma once
#include "loading/LoadManager.h"
#include "platform/display/tree/Clip.h"

#include <string_view>

namespace qm {

class ILoadingBar;

/// New objects of the loaded bundles' symbols, by full name. Empty for a name that there isn't, or of another kind.
///
/// It can also load what a program needs before it begins. The game has a start of its own; this serves an `App`.
class AssetManager : public EventDispatcher {
public:
    static AssetManager& instance();

    Ref<DisplayObject> newAsset(std::string_view name);
    Ref<Clip> getTimeclip(std::string_view name);
    Ref<Sprite> getSprite(std::string_view name);
    Ref<Bitmap> getBitmap(std::string_view name);
    SymbolClass getClass(const std::string& name);
    std::string getFont(std::string_view name); // that stands for one that skins were drawn with

    // --- Loading ahead -------------------------------------------------------------------------------------------
    static constexpr std::string_view INIT_COMPLETE = "initCompleted";
    /// Loads all that a list names; "initCompleted" tells the end, "error" what can't be had. Addresses begin at the list's
    /// folder:
    ///
    ///     <resource>
    ///         <loading><file url="bar.reel"/></loading>                 the loading bar's bundle, which comes first
    ///         <asset><file id="ui" url="ui.reel" weight="8"/></asset>   bundles
    ///         <data><file id="goods" url="goods.xml"/></data>
    ///         <image><file id="ground" url="ground.png"/></image>
    ///     </resource>
    void loadConfig(const std::string& url);
    /// What makes the bar once its bundle is there, and where it shows.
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
    void (AssetManager::*next_)() = nullptr; // once all is loaded that was asked for
    Function<Ref<ILoadingBar>()> makeBar_;
    Ref<Sprite> barContainer_;
    Ref<ILoadingBar> bar_;
};

} // namespace qm
