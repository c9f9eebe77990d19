#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class CDKeyView2;
class ComplexTab;
class MapDetailView;

/// The resource manager: shows which of the game's large files are on this device, and downloads the others. It uses
/// the skin of the activity centre.
class MapView : public BaseObject {
public:
    MapView() : BaseObject("ui.ActivityView", true, true) {}

    Ref<ComplexTab> tab;
    Ref<Button> btnClose;
    Ref<MapDetailView> activity;
    Ref<CDKeyView2> cdKey; // hidden
    RECORD(MapView, (BaseObject), (tab, btnClose, activity, cdKey))

protected:
    void built() override;
};

} // namespace qm
