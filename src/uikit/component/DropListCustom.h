#pragma once
#include "uikit/component/BaseList.h"
#include "uikit/component/ComplexButton.h"
#include "uikit/component/MenuObject.h"

namespace qm {

/// An entry of a drop-down menu: shows its data as text.
class DropList2Item : public ComplexButton {
public:
    explicit DropList2Item(const Skin& skin = {});
    void setUserData(const Value& data) override;
    void setWidth(double width) override; // also widens label and background
};

/// The list that a drop-down control opens. Skin children: "bg", "item0" ..., and if wanted "slider".
class DropListMenuCustom : public BaseList, public IMenu {
public:
    explicit DropListMenuCustom(const Skin& skin = {}, RenderClass renderClass = {});

    WeakRef<Sprite> parentContaner; // the container in which the menu opens
    Ref<Sprite> bg;
    int direct = 0; // where the menu opens: 0 below its owner, 1 above
    void alignToCenter(double width);

    void setData(const Value& items) override;
    void setPosition(int x, int y, int width = 0, int height = 0) override; // opens the menu at its owner's place
    void show() override;
    void hide() override;
    void destroy() override;

protected:
    void built() override;
    void onMouseMoveEvent(MouseEvent& event) override;

private:
    void onRow(const Ref<BaseObject>& row, int index);
    void onOver();
    void onStageUp(MouseEvent& event);
    bool isSliding() const;

    List<Value> data_;
    bool dragged_ = false;  // the entries have been dragged since the last release
    bool insideUp_ = false; // the last release was on the slider or ended a drag, so the next `hide` is ignored
};

/// The default menu of a `DropListCustom`.
class DropList2Menu : public DropListMenuCustom {
public:
    DropList2Menu() : DropListMenuCustom("ui.morvane.DropListMenu", RenderClass::of<DropList2Item>()) {}
};

/// A drop-down control: shows the chosen entry's text beside a button that opens the list. Sends "DROP_ITEM_CLICK"
/// (`VDropListEvent`) for each choice.
class DropListCustom : public MenuObject {
public:
    static constexpr int DIRECTION_UP = 1, DIRECTION_DOWN = 0;
    explicit DropListCustom(const Skin& skin = {});

    Ref<Button> btn;
    Ref<TextField> txtLabel;

    Function<void(int)> selectedHandler;
    Function<std::string(const Value&)> showLabelFun; // returns an entry's text; by default the entry as text

    void setDropListSkinAndRender(const Skin& skin, RenderClass renderClass);
    void setUserData(const Value& data) override; // a list: the entries, of which the first is shown
    std::string label() const;
    void setLabel(std::string_view label);
    int index() const { return index_; } // -1: no entry has the label's text
    void setIndex(int index);            // chooses that entry
    bool disable() const { return disable_; }
    void setDisable(bool on);
    int direct() const { return direct_; }
    void setDirect(int direction);
    bool alignToCenter() const { return alignToCenter_; }
    void setAlignToCenter(bool on) { alignToCenter_ = on; }
    void destroy() override;

    RECORD(DropListCustom, (BaseObject), (btn, txtLabel))

protected:
    void built() override;
    /// What the label shows for an entry.
    virtual std::string textOf(int index) const;
    /// The index of the entry with the text `label`.
    virtual int entryOf(std::string_view label) const;
    void choose(int index);
    void placeLabel();

    List<Value> data_;
    Ref<DropListMenuCustom> menu_;
    int index_ = 0;

private:
    void takeMenu(const Ref<DropListMenuCustom>& menu);
    int direct_ = DIRECTION_DOWN;
    bool disable_ = false, alignToCenter_ = false;
    double labelX_ = 0;
};

} // namespace qm
