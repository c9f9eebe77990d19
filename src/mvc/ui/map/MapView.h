#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class MapDetailView;
class TextTab;

/// The resource manager: which of the game's large files are there, and the others' download. It wears the skin of the
/// activity centre.
class MapView : public BaseObject {
public:
    MapView() : BaseObject("ui.ActivityView", true, true) {}

    Ref<TextTab> tab;
    Ref<Button> btnClose;
    Ref<MapDetailView> activity;
    RECORD(MapView, (BaseObject), (tab, btnClose, activity))

protected:
    void built() override;
};

} // namespace qm
