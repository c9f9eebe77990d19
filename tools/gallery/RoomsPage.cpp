/*
 * Runs a lobby screen on made-up rooms. The names in `owners_` are the page's whole state:
 * `showRooms` hands them to the list and writes their number, so it must be called after each
 * change to them. The create button opens a prompt; its OK button puts the typed name in front of
 * the others, closes the prompt and shows the list again, while cancel just closes it.
 */
#include "tools/gallery/Gallery.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextButton.h"

#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/TextField.h"

namespace qm {

namespace {

// A whole screen of the lobby, its list with 1,000 rows, and a popup that adds another one.

class Room : public BaseObject {
public:
    Room() : BaseObject("ui.mobile.roomInfoItem", true, true) {}
    // The record of a room is nothing but its owner's name; the other columns show the same sample
    // words in each row.
    void setUserData(const Value& owner) override {
        BaseObject::setUserData(owner);
        roomOwnerTitle->setText("房主");
        roomOwnerName->setText(owner.toText());
        roomModel->setText("对抗战斗");
        roomMapName->setText("沙漠小镇");
        roomPlayerNum->setText("12/16");
        roomState->setText("等待中");
    }
    void setSelected(bool on) override { chosen->setVisible(on); }

    RECORD(Room, (BaseObject),
           (roomOwnerTitle, roomOwnerName, roomModel, roomMapName, roomPlayerNum, roomState, chosen))

private:
    Ref<TextField> roomOwnerTitle, roomOwnerName, roomModel, roomMapName, roomPlayerNum, roomState;
    Ref<Sprite> chosen;
};
RECORD_TABLE(Room)

struct RoomMenu : BaseObject {
    explicit RoomMenu(const Skin& skin) : BaseObject(skin, true, true) {}
    Ref<TextField> channelName, roomNum;
    Ref<TextButton> createButton, enterButton, quickEnterButton;
    RECORD(RoomMenu, (BaseObject), (channelName, roomNum, createButton, enterButton, quickEnterButton))
};
RECORD_TABLE(RoomMenu)

struct RoomList : BaseObject {
    explicit RoomList(const Skin& skin) : BaseObject(skin, true, true) {}
    Ref<ScrollListV> roomItemContainer;
    RECORD(RoomList, (BaseObject), (roomItemContainer))
};
RECORD_TABLE(RoomList)

struct NamePrompt : BaseObject {
    NamePrompt() : BaseObject("ui.AlertInputPopup", true, true) {}
    Ref<TextField> txtInfo, txtInput;
    Ref<TextButton> btnOk, btnCancel;
    RECORD(NamePrompt, (BaseObject), (txtInfo, txtInput, btnOk, btnCancel))

protected:
    void built() override {
        txtInfo->setText("请输入房主的名字");
        btnCancel->clickHandler = bind(this, &NamePrompt::destroy);
    }

public:
    // Cancel and OK both end here. The prompt leaves its parent before the base class takes it
    // down, so that it does not stay on the screen.
    void destroy() override {
        leaveParent();
        BaseObject::destroy();
    }
};
RECORD_TABLE(NamePrompt)

class RoomsPage : public GalleryPage {
public:
    RoomsPage() : GalleryPage("ui.mobile.channelView") {}

    RECORD(RoomsPage, (BaseObject), (leftView, rightView))

protected:
    void built() override {
        leftView->channelName->setText("自由频道一");
        leftView->createButton->clickHandler = bind(this, &RoomsPage::askForName);
        ScrollListV& list = *rightView->roomItemContainer;
        // One column of rows 110 high in a window of 770, so seven rows fit at a time.
        list.setRender(RenderClass::of<Room>(), 1, Rect{0, 0, 1248, 770}, 1240, 110);
        list.setSelectable(true);
        list.addEventListener("mouseWheel", bind(this, &RoomsPage::onWheel));
        list.selectedHandler = teller("room");
        for (int i = 1; i <= 1000; ++i) owners_.emplace_back("玩家 " + toText(i));
        showRooms();
    }

private:
    void showRooms() {
        leftView->roomNum->setText("房间总数:" + toText(owners_.size()));
        rightView->roomItemContainer->setUserData(Value::list(owners_));
        // Back to the first row, which is where `create` puts a new room.
        rightView->roomItemContainer->markIndex(0);
    }
    void onWheel(MouseEvent& event) {
        ScrollListV& list = *rightView->roomItemContainer;
        // The position is a share of the scrolling height, so the height of a row is divided by
        // that height: a delta of 1 moves the list by one row. With a `maxHeight` of 11000 that is
        // 0.01. A positive delta leads towards the start.
        list.setPosition(list.position() - event.delta * 110.0 / list.maxHeight());
    }
    void askForName() {
        prompt_ = make<NamePrompt>();
        // Centred in an area of 1920 by 1080, in the page's own coordinates: a prompt 800 wide
        // would stand at x 560.
        prompt_->setPosition((1920 - prompt_->width()) / 2, (1080 - prompt_->height()) / 2);
        prompt_->btnOk->clickHandler = bind(this, &RoomsPage::create);
        add(prompt_);
    }
    void create() {
        // The words must be read before the prompt that holds them is destroyed.
        owners_.insert(owners_.begin(), prompt_->txtInput->text());
        prompt_->destroy();
        showRooms();
    }

    Ref<RoomMenu> leftView;
    Ref<RoomList> rightView;
    Ref<NamePrompt> prompt_;
    std::vector<Value> owners_;
};
RECORD_TABLE(RoomsPage)

} // namespace

Ref<BaseObject> makeRoomsPage() { return make<RoomsPage>(); }

} // namespace qm
