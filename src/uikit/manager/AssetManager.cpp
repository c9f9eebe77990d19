/*
 * Looks up symbols and fonts by name, and runs a loading sequence in stages. `next_` holds the
 * stage to run when the loader is done: first `readList`, then `loadRest`, then `finish`. Each
 * stage sets its successor before it adds files. A stage without files calls `onLoaded` itself,
 * because no completion would follow.
 */
#include "uikit/manager/AssetManager.h"

#include "loading/BulkProgressEvent.h"
#include "platform/core/PerWorker.h"
#include "platform/display/skin/Symbols.h"
#include "uikit/component/ILoadingBar.h"
#include "uikit/manager/FontsManager.h"

namespace qm {

AssetManager& AssetManager::instance() { return perWorker<AssetManager>(); }

Ref<DisplayObject> AssetManager::newAsset(std::string_view name) { return Symbols::instance().make(name); }
Ref<Clip> AssetManager::getTimeclip(std::string_view name) { return newAsset(name).as<Clip>(); }
Ref<Sprite> AssetManager::getSprite(std::string_view name) { return newAsset(name).as<Sprite>(); }
Ref<Bitmap> AssetManager::getBitmap(std::string_view name) { return Symbols::instance().bitmap(name); }
SymbolClass AssetManager::getClass(const std::string& name) { return LoadManager::getClassByName(name); }

std::string AssetManager::getFont(std::string_view name) {
    const auto& fonts = FontsManager::s().embedFonts;
    const auto found = fonts.find(name);
    return found == fonts.end() ? "" : found->second;
}

// --- Loading ahead -----------------------------------------------------------------------------------------------

static constexpr const char* LIST = "list"; // id of the list file

void AssetManager::loadConfig(const std::string& url) {
    // A second call gives up the loader before it, and the getters below then read from the new
    // one only.
    if (loader_) loader_->clear();
    loader_ = BulkLoader::createUniqueNamedLoader();
    loader_->addEventListener(BulkLoader::PROGRESS, bind(this, &AssetManager::onProgress));
    loader_->addEventListener(BulkLoader::ERROR, bind(this, &AssetManager::onError));
    loader_->addEventListener(BulkLoader::COMPLETE, bind(this, &AssetManager::onLoaded));
    // "a/b/list.xml" gives "a/b/". Without a slash, `rfind` returns `npos`, which plus 1 is 0, so
    // the folder is empty.
    folder_ = url.substr(0, url.rfind('/') + 1);
    next_ = &AssetManager::readList;
    loader_->add(url, Value::record({{"id", LIST}, {"type", BulkLoader::TYPE_XML}}));
    loader_->start();
}

void AssetManager::onLoaded() {
    // `next_` is cleared before the call because the stage sets it anew; clearing it afterwards
    // would lose the next stage. A completion with no stage waiting does nothing.
    if (const auto next = std::exchange(next_, nullptr)) (this->*next)();
}

/// Reports the error; the other files are loaded all the same.
void AssetManager::onError(ErrorEvent& event) {
    // The loader is still dispatching the event at hand, so a copy is sent on.
    dispatchEvent(event.clone());
    loader_->removeFailedItems();
}

void AssetManager::onProgress(BulkProgressEvent& event) {
    // There is no bar before `loadRest` or after `removeLoading`, so progress in those times isn't
    // shown.
    if (bar_) bar_->setProgress(event.weightPercent());
}

void AssetManager::readList() {
    list_ = loader_->getXML(LIST);
    // `next_` is null here and stays so, which ends the sequence without "initCompleted".
    if (!list_.exists()) return; // the event "error" has reported that the list is missing
    next_ = &AssetManager::loadRest;
    // Without `makeBar_` the section "loading" is skipped and its files aren't requested.
    if (!makeBar_ || add("loading", BulkLoader::TYPE_TIMECLIP) == 0) onLoaded();
}

void AssetManager::loadRest() {
    if (makeBar_) {
        bar_ = makeBar_();
        bar_->show(barContainer_);
    }
    next_ = &AssetManager::finish;
    // Adding the counts makes all three calls run; joined with `||`, they would stop at the first
    // section that has files.
    if (add("asset", BulkLoader::TYPE_TIMECLIP) + add("data") + add("image", BulkLoader::TYPE_IMAGE) == 0) onLoaded();
}

// Requests the files of one section and returns their number, which tells the caller whether there
// is anything to wait for.
int AssetManager::add(std::string_view section, const char* type) {
    const std::vector<Xml> files = list_.child(section).children();
    for (const Xml& file : files) {
        Value options = Value::record();
        for (const char* name : {"id", "weight"})
            if (file.hasAttr(name)) options.set(name, file.attr(name));
        if (type) options.set("type", type); // otherwise guessed from the address
        const std::string url = file.attr("url");
        // An address with "://" is used as it stands; "ui.reel" in the folder "a/b/" becomes
        // "a/b/ui.reel".
        loader_->add(url.find("://") == std::string::npos ? folder_ + url : url, options);
    }
    return static_cast<int>(files.size());
}

// Has to be called before the list is read, since `readList` decides by `makeBar_` whether to load
// the bar's bundle.
void AssetManager::setLoadingClass(const Function<Ref<ILoadingBar>()>& makeBar, const Ref<Sprite>& container) {
    makeBar_ = makeBar;
    barContainer_ = container;
}
void AssetManager::removeLoading() {
    // `bar_` is emptied first, so a second call does nothing.
    if (const Ref<ILoadingBar> bar = std::exchange(bar_, {})) bar->remove();
}

// The ids are those of the list file. Before `loadConfig` there is no loader, and the three
// getters return an empty result.
Value AssetManager::getData(const std::string& id) const { return loader_ ? loader_->getContent(id) : Value(); }
Xml AssetManager::getXML(const std::string& id) const { return loader_ ? loader_->getXML(id) : Xml(); }
Ref<Picture> AssetManager::getImage(const std::string& id) const {
    return loader_ ? loader_->getBitmap(id) : Ref<Picture>();
}

} // namespace qm
