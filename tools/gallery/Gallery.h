#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextTab;
class Slice;

/// Every component of the interface kit on a sample skin, a page for each family. "heard" tells what was done last.
class Gallery : public BaseObject {
public:
    /// Loads the skins that the pages stand on, once.
    static void loadSkins();
    Gallery();

    RECORD(Gallery, (BaseObject), (tabs, heard))

protected:
    void built() override;

private:
    void onHeard(Event& event);

    Ref<TextTab> tabs;
    Ref<TextField> heard;
    Ref<Slice> pages_;
};

/// A page tells what was done on it: "heard" with the words.
struct HeardEvent : Event {
    explicit HeardEvent(std::string text) : Event("heard", true), text(std::move(text)) {}
    Ref<Event> clone() const override { return make<HeardEvent>(*this); }
    std::string text;
};
class GalleryPage : public BaseObject {
protected:
    explicit GalleryPage(std::string_view skin) : BaseObject(skin, true, true) {}
    void tell(const std::string& text) { dispatchEvent(make<HeardEvent>(text)); }
    void tellIndex(const char* what, int index) { tell(what + (" " + toText(index))); }
    Function<void(int)> teller(const char* what) {
        return guarded(this, [this, what](int index) { tellIndex(what, index); });
    }
};

Ref<BaseObject> makeButtonsPage();
Ref<BaseObject> makeListsPage();
Ref<BaseObject> makeValuesPage();
Ref<BaseObject> makeWidgetsPage();
Ref<BaseObject> makeRoomsPage();

} // namespace qm
