#pragma once
#include "platform/data/Record.h"
#include "platform/display/tree/Clip.h"
#include "uikit/component/ITick.h"
#include "uikit/component/Skin.h"

#include <vector>

class TextField;

namespace qm {

class IToolTip;

/// The base of all components and views: a container around a skin. With `autoBuild`, the members that its RECORD names
/// are filled from the skin's children of the same names. `buildLayer`: how many levels below the skin are searched for
/// these children; 1: only direct children.
///
/// After construction, when overrides of virtual functions already take effect, `make` calls `setSkin`, fills the
/// members, calls `init()` if the object is on the stage by now, and last calls `built()`.
class BaseObject : public Sprite, public ITick {
public:
    using MadeOn = Sprite; // `AutoBuild` builds the component around a skin child of this class

    explicit BaseObject(const Skin& content = {}, bool interactive = true, bool autoBuild = false, int buildLayer = 1);
    ~BaseObject() override;
    void afterMake(); // only `make` calls it

    // --- Skin ----------------------------------------------------------------------------------------------------
    Ref<Sprite> content;              // the skin; null if there is none
    WeakRef<BaseObject> parentObject; // the view that this one is a member of
    /// Destroys the components on the present skin and takes another skin. The members are not filled from the new
    /// skin.
    void replaceSkin(const Skin& skin);
    Ref<Clip> getChildTimeclipInstance(std::string_view name) const; // empty when absent
    Ref<TextField> getChildTextFieldInstance(std::string_view name) const;
    void stop(); // stops the skin's timeline

    // --- Data ----------------------------------------------------------------------------------------------------
    virtual Value userData() const { return userData_; }
    /// Gives the component its data. Components that show data override this function.
    virtual void setUserData(const Value& data) { userData_ = data; }
    /// Whether the component is selected, as a row of a list or a tab can be. Components that look different when
    /// selected override both functions.
    virtual bool selected() const { return false; }
    virtual void setSelected(bool) {}

    // --- Pointer -------------------------------------------------------------------------------------------------
    bool interactiveEnable() const { return interactiveEnable_; }
    void setInteractiveEnable(bool on); // whether the component and all in it react to the mouse
    /// Shows the tip while the pointer is over the component; null removes the tip.
    void setTip(const Ref<IToolTip>& tooltip, const Value& vars = {});
    void changeTip(const Value& vars);

    // --- Managed children, by draw priority ----------------------------------------------------------------------
    std::vector<Ref<BaseObject>> newObjects; // all managed children
    /// The children that the next `tickBase` ticks. That call ends by copying `newObjects` to this list.
    std::vector<Ref<BaseObject>> baseObjects;
    void addObject(const Ref<BaseObject>& object);
    void removeObject(const Ref<BaseObject>& object);
    int drawPriority() const { return drawPriority_; }
    void setDrawPriority(int priority);

    // --- Time ----------------------------------------------------------------------------------------------------
    void setTickEnable(bool on) override;
    void tick(uint32_t) override {}
    void tickBase(uint32_t interval);
    void addAndRemoveObject();

    // --- Place ---------------------------------------------------------------------------------------------------
    static constexpr int FLIP_VERTICAL = 1, FLIP_HORIZONTAL = 2;
    static constexpr int ALIGN_LEFT = 1, ALIGN_RIGHT = 2, ALIGN_HCENTER = 4, ALIGN_TOP = 8, ALIGN_BOTTOM = 16,
                         ALIGN_VCENTER = 32, ALIGN_CENTER = 36;
    void setAlignPosition(double x, double y, int mode = 0);
    void manipulate(int method);
    bool widthConst = false, heightConst = false; // set by views, but never read

    /// Destroys the components on the skin and the children added by `addObject`, and removes the tip. The component
    /// itself stays in its parent. Overrides call the base's version, too.
    virtual void destroy();

protected:
    virtual void setSkin(const Skin& skin);
    /// Called once, when the component is on the stage for the first time.
    virtual void init() {}
    /// Ends the construction: called once the members are filled. Overrides first call the base's version.
    virtual void built() {}

    /// Names of members for which the skin may have no child, separated by blanks. Any other missing child is reported.
    std::string_view mayLack;
    Value userData_;

    void onStage(Stage& stage) override;

private:
    friend struct AutoBuild;
    void begin();
    void insert(const Ref<BaseObject>& object);
    void onTipOver();
    void onTipOut();

    Skin given_;
    bool autoBuild_;
    int buildLayer_;
    bool ready_ = false, begun_ = false;
    bool interactiveEnable_ = true, tickEnable_ = false;
    int drawPriority_ = 0;
    Ref<IToolTip> tooltip_;
    Value tooltipVars_;
};

} // namespace qm
