#pragma once
#include "uikit/component/BaseObject.h"
#include "uikit/component/IToolTip.h"

namespace qm {

/// A tip: text in a box above the control that it explains. All controls share `instance()`:
///
///     button->setTip(Ref<IToolTip>(&ChangeTip::instance()), text("teamSearchTip"));
///
/// Skins can also contain `ChangeTip`s of their own: labels that stay in their place and are filled by `setData`.
class ChangeTip : public BaseObject, public IToolTip {
public:
    static ChangeTip& instance();
    explicit ChangeTip(const Skin& skin = "ui.ShootingRangeTip2") : BaseObject(skin, false, true) {}

    Ref<TextField> txtTip;
    Ref<Clip> bg;
    void setData(const Value& text) override { setUserData(text); }
    void setUserData(const Value& text) override;
    void setPosition(int x, int y, int width = 0, int height = 0) override;
    void show() override;
    void hide() override { leaveParent(); }

    RECORD(ChangeTip, (BaseObject), (txtTip, bg))

protected:
    void built() override;
    virtual void layOut(); // fits the box to the text
    /// Places the box, with the text in its middle.
    void placeBox(double x, double y, double width, double height);
    void placeAt(double x, double y); // x and y on the stage
    double rightEdge() const;         // x of the lobby's right edge on the stage
};

/// A tip below the control, aligned with its left edge. Explains a button or a progress bar, or shows the whole of a
/// text that was cut off.
class MailToolTip : public ChangeTip {
public:
    static MailToolTip& instance();
    explicit MailToolTip(const Skin& skin = "ui.ShootingRangeTip") : ChangeTip(skin) {}
    void setPosition(int x, int y, int width = 0, int height = 0) override;

protected:
    void layOut() override;
};

/// A tip with markup below the control, with an arrow at the control's middle.
class ActivityTip : public MailToolTip {
public:
    static ActivityTip& instance();
    ActivityTip() : MailToolTip("ui.AutoArrowTip") {}

    Ref<Clip> arrow;
    void setUserData(const Value& markup) override;
    void setPosition(int x, int y, int width = 0, int height = 0) override;

    RECORD(ActivityTip, (ChangeTip), (arrow))

protected:
    void built() override;
    void layOut() override;
};

/// A tip with markup above a button of a battle's menus.
class BattleTips : public ChangeTip {
public:
    static BattleTips& instance();
    void setUserData(const Value& markup) override;
    void setPosition(int x, int y, int width = 0, int height = 0) override;
    void show() override;
};

} // namespace qm
