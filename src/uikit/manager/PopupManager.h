#pragma once
#include "platform/core/PerWorker.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class BasePopup;

/// Shows popups one after another on their own layer, above an invisible sheet that blocks clicks on what is below.
/// Only for an `App`: the game's popups are shown by `UIManager::addPopup`, mostly through a `PopupMediator`.
class PopupManager : public Object {
public:
    static PopupManager& instance();
    /// Sets the layer that popups are shown on. It has to be on a stage.
    void setLayer(const Ref<Sprite>& layer);

    void addPopup(const Ref<BasePopup>& popup); // waits until nothing else shows
    void addPopupAt(const Ref<BasePopup>& popup, int index);
    void addInstantPopup(const Ref<BasePopup>& popup); // shown at once, above other popups
    void removePopup(const Ref<BasePopup>& popup);

private:
    void show(const Ref<BasePopup>& popup);
    void stretchMask();

    Ref<Sprite> layer_, mask_;
    std::vector<Ref<BasePopup>> waiting_, shown_;
};

/// A popup that grows out of the middle of the stage. `destroy` takes it away and keeps it for the next `create`.
class BasePopup : public BaseObject {
    template <class T>
    struct Pool {
        std::vector<Ref<BasePopup>> released;
    };

public:
    explicit BasePopup(const Skin& skin = {}, bool autoBuild = false, int buildLayer = 1);

    template <class T>
    static Ref<T> create(bool isInstant = false) {
        auto& pool = perWorker<Pool<T>>().released;
        Ref<BasePopup> popup = pool.empty() ? Ref<BasePopup>(make<T>()) : pool.back();
        if (!pool.empty()) pool.pop_back();
        popup->start(pool, isInstant);
        return popup.as<T>();
    }
    void destroy() override;
    void open(); // called by the manager once the popup is on the layer

protected:
    virtual void reconstruct() {} // called before the popup is used again
    virtual void destruct() {}    // called when `destroy` has put the popup aside for reuse

private:
    void start(std::vector<Ref<BasePopup>>& pool, bool isInstant);
    std::vector<Ref<BasePopup>>* pool_ = nullptr;
    bool released_ = false;
};

} // namespace qm
