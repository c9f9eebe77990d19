#pragma once
#include "platform/loop/Timer.h"
#include "uikit/component/IToolTip.h"
#include "uikit/component/PicContainer.h"

namespace qm {

class VLabel;
struct Buff;

/// A tile for one of the player's buffs, set as `userData`; null leaves it empty. A click sends a bubbling `BuffEvent`
/// "REMOVE" with the tile's `index`, to ask for the removal of the buff.
class BuffItem : public PicContainer {
public:
    explicit BuffItem(const Skin& skin) : PicContainer(skin) {}

    int32_t index = 0; // of this tile in the list
    void setUserData(const Value& buff) override;
    void destroy() override;

protected:
    void built() override;

private:
    void onClick();
    void watch();
    void onWatched();
    double timeLeft() const; // ms

    Ref<Buff> buff_;
    Ref<Timer> watch_;
};

/// A tip that says what a buff does, and how long it still lasts. All tiles share one tip.
class BuffItemTip : public BaseObject, public IToolTip {
public:
    static BuffItemTip& instance();
    BuffItemTip();

    void setData(const Value& buff) override;
    void setPosition(int x, int y, int width = 0, int height = 0) override;
    void show() override;
    void hide() override { leaveParent(); }

private:
    Ref<VLabel> name_, time_;
    Point corner_; // the tile's lower right corner on the stage
};

} // namespace qm
