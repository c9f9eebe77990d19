#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class MapConfig;
class MapLoadingView;
class PicContainer;
class SliderV;
class TextButton;

/// The resources that can be downloaded ahead of time, in groups: the weapons, the characters, the infected, and each
/// large map. Complete groups are green. One group is downloaded at a time.
class MapDetailView : public BaseObject {
public:
    explicit MapDetailView(const Skin& skin) : BaseObject(skin, true, true) {}

    void startLoad(int entry);
    void startLoadAll(); // downloads everything that is missing
    void loadComplete(); // called when the running download has finished
    void loadFailed();
    void destroy() override;

    Ref<BaseList> list;
    Ref<SliderV> slider;
    Ref<PicContainer> pic;
    Ref<TextButton> btnLoad, btnLoadAll;
    RECORD(MapDetailView, (BaseObject), (list, slider, pic))

protected:
    void built() override;

private:
    bool isCached(int entry) const;
    std::string label(int entry) const;
    int entries() const;
    int firstMissing(int from = 0) const; // `entries()` if none is missing
    void onRow(const Ref<TextButton>& row, int entry);
    void onSelect(int entry);
    void showPicture(int entry);
    void onPass(Event& event); // the pointer enters a row
    void onPassed();
    void showState();
    void onLoad();
    void loadNext(int from);
    void endLoad();
    void showBar(bool on);

    std::vector<Ref<MapConfig>> maps_;
    int loading_ = -1; // the entry whose download runs
    bool all_ = false; // whether the remaining entries are downloaded next
    Ref<MapLoadingView> bar_;
    Ref<TextField> barText_;
};

} // namespace qm
