/*
 * Builds a demonstration page of interface controls with fixed texts, positions and data, and
 * wires their events to small handlers. Buttons, tabs, a selectable list and text samples are made
 * in built(); the channel chooser and the image panels follow in init(). Top-level controls go
 * through put(), which places, names and adds them, while a dialog is created on demand by a
 * button click. The handlers turn an event into a short text or an index and hand it to tell() or
 * tellIndex().
 */
#include "tools/gallery/Gallery.h"
#include "uikit/display/button/SelectButton.h"
#include "uikit/display/button/VButton.h"
#include "uikit/display/button/VChatList.h"
#include "uikit/display/event/ListEvents.h"
#include "uikit/display/label/VLabel.h"
#include "uikit/display/list/VList.h"
#include "uikit/display/panel/VImagePanel.h"
#include "uikit/display/panel/VPopupPanel.h"
#include "uikit/display/panel/VTabPanel.h"
#include "uikit/display/text/VBitmapText.h"
#include "uikit/display/text/VInputText.h"
#include "uikit/display/text/VRichText.h"
#include "uikit/display/text/VTextArea.h"

#include "platform/display/skin/Symbols.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/Shape.h"
#include "platform/display/tree/Stage.h"
#include "platform/gpu/Bitmap.h"
#include "platform/services/Files.h"

namespace qm {

namespace {

// Makes a new Picture on each call, so two buttons, or two states of one button, do not share a
// display object even when they use the same bitmap.
Ref<DisplayObject> picture(const std::string& name) { return make<Picture>(Symbols::instance().bitmap(name)); }

// The fill is opened before the rectangle and closed after it, because it applies to the shapes
// drawn in between.
Ref<DisplayObject> box(double width, double height, uint32_t rgb, double alpha = 1) {
    auto shape = make<Shape>();
    shape->graphics().fill(rgb, alpha);
    shape->graphics().rect({0, 0, width, height});
    shape->graphics().endFill();
    return shape;
}

// A row of the list that list() builds. VList gets this class through classOf, so the constructor
// keeps the parameters that it passes on to ItemRender.
struct ResultRow : ItemRender {
    ResultRow(const Value& data, const Value& info, double width, double height, int index)
        : ItemRender(data, info, width, height, index) {
        setNormalState(box(width, height, 0x1A2129));
        setOverState(box(width, height, 0xF2A93B, 0.3));
        setMouseEventEnable(true);
        auto label = make<VLabel>(width, height, 18, 0xE9EEF3, data.toText());
        // The text height is known only once the label has its text, so centring comes after
        // construction: a text 24 high in a row of 36 is moved down by 6.
        label->setY((height - label->textHeight()) / 2);
        add(label);
        // Gives the rows names from the index, such as result2, with the same prefix that
        // onSelected() reports.
        name = "result" + toText(index);
    }
};

class WidgetsPage : public GalleryPage {
public:
    WidgetsPage() : GalleryPage("gallery.Widgets") {}

protected:
    void built() override {
        buttons();
        tabs();
        list();
        texts();
    }
    void init() override {
        chat();   // its list takes the stage's focus
        images(); // the page before has made the picture
    }

private:
    // Returns the object with its own type, so that a caller can go on with calls such as
    // setEnable() or textStroke(). Without a name argument the object's name becomes empty, which
    // also replaces a name that it had before.
    template <class T>
    Ref<T> put(const Ref<T>& object, double x, double y, const char* name = "") {
        object->setPosition(x, y);
        object->name = name;
        add(object);
        return object;
    }
    static Ref<VButton> button(std::string_view title) {
        auto made = make<VButton>(picture("gallery.vbuttonNormal"), picture("gallery.vbuttonHover"),
                                  picture("gallery.vbuttonDown"), Ref<DisplayObject>(), 2);
        made->setTitle(0xE9EEF3, 20, title);
        return made;
    }

    void buttons() {
        auto open = put(button("打开对话框"), 40, 52, "vOpen");
        open->addEventListener(VButton::CLICK, bind(this, &WidgetsPage::openDialog));
        put(button("禁用"), 220, 52, "vOff")->setEnable(false);
        put(button("翻转"), 40, 112)->reverseButton();
        put(button("翻转"), 220, 112)->reverseYButton();
    }

    // Builds a new dialog for each click. The Ref in this function ends with it, so after add()
    // the dialog is kept by the page, until one of the callbacks disposes of it.
    void openDialog() {
        const Ref<VConfirmPanel> dialog = make<VConfirmPanel>(picture("gallery.dialog"), 1920, 984);
        dialog->name = "dialog";
        dialog->setInput(320, 36, 150, 22, 0xE9EEF3, "SimSun", box(320, 36, 0x0D1217));
        dialog->setText("请输入房间密码", 22, 0xE9EEF3, "Microsoft Yahei", 480, 40);
        dialog->setClose(picture("gallery.closeNormal"), picture("gallery.closeHover"), picture("gallery.closeDown"));
        // The last argument tells the two buttons apart: true places the confirming one at x 100,
        // false the cancelling one at x 300. Both exist before leftButton() is used below.
        for (bool left : {true, false})
            dialog->setButton(picture("gallery.vbuttonNormal"), picture("gallery.vbuttonHover"),
                              picture("gallery.vbuttonDown"), left ? 100 : 300, 220, left ? "确定" : "取消", 0xE9EEF3,
                              20, "Microsoft Yahei", left);
        dialog->leftButton()->name = "vOk";
        dialog->inpuText()->name = "password";
        dialog->inpuText()->setMaskKeyWorld(true);
        // The dialog keeps its callbacks, so a strong reference inside them would form a cycle and
        // the dialog could never be freed.
        WeakRef<VConfirmPanel> weak(dialog);
        dialog->setLeftClick(guarded(this, [this, weak] {
            // The text is read before dispose(), while the dialog and its input field are still
            // intact.
            tell("密码 " + weak.lock()->inpuText()->text());
            weak.lock()->dispose();
        }));
        dialog->close(guarded(this, [weak] { weak.lock()->dispose(); }));
        add(dialog);
    }

    void tabs() {
        auto panel = make<VTabPanel>(picture("gallery.tabNormal"), picture("gallery.tabDown"), 4);
        // The number of tabs comes first, because the loop addresses titles and buttons by index,
        // from 0 to 2.
        panel->setTabNum(3);
        for (int i = 0; i < 3; ++i) {
            panel->setTitle(i, "频道" + toText(i), 0xE9EEF3, 18);
            panel->tabBtns()[static_cast<size_t>(i)]->name = "vTab" + toText(i);
        }
        panel->setPanel(box(400, 120, 0x1A2129), 36);
        // The first tab is selected before the listener is added, so that building the page cannot
        // trigger a report from onTab().
        panel->changeSelected(0);
        panel->addEventListener(VTabEvent::TAB_CLICK, bind(this, &WidgetsPage::onTab));
        put(panel, 40, 244);
    }
    void onTab(VTabEvent& event) { tell(event.text + " " + toText(event.index)); }

    void list() {
        auto rows = make<VList>();
        rows->setItemClass(VList::classOf<ResultRow>());
        rows->setItemWidth(400);
        rows->setItemHeight(36);
        rows->setSpacing(2);
        rows->setSelectable(true);
        rows->setDispatchSelect(true);
        // The data comes after the row class, sizes and spacing, so that these are in place when
        // rows are made. Four rows of 36 with three gaps of 2 take up 150 in height.
        rows->setDataProvider(Value::list({"击杀 12", "死亡 3", "爆头 5", "助攻 7"}));
        rows->addEventListener(VListEvent::SELECTED, bind(this, &WidgetsPage::onSelected));
        put(rows, 40, 484);
    }
    void onSelected(VListEvent& event) { tellIndex("result", event.currIndex); }

    void texts() {
        auto plain = put(make<VLabel>(0, 0, 22, 0xE9EEF3, "普通标签"), 560, 52);
        put(make<VLabel>(0, 0, 22, 0xF2A93B, "描边", "Microsoft Yahei", true), 700, 52)->textStroke(0x3A2000, 4);
        put(make<VLabel>(0, 0, 22, 0xFFFFFF, "阴影", "Microsoft Yahei", true), 790, 52)
            ->setShadowFilter(3, 45, 0, 3, 1);
        plain->setPattern("第#名");
        plain->setText("3");
        put(make<VTextArea>("弹窗里的提示文字会自动换行,并且居中显示。", 360, 80, 0xE9EEF3, 5, "Microsoft Yahei", 20),
            560, 96);

        auto line = make<VRichText>(420, 40);
        line->setIcon(box(28, 28, 0xF2A93B), 0, 0);
        line->setField(" 金币 500  ", 0xE9EEF3, "Microsoft Yahei", 20, 120, 40, 1, 0);
        // The second icon starts at the width used so far, so it follows the first text however
        // wide that is. This is why the parts, numbered 0 to 3, are added from left to right.
        line->setIcon(box(28, 28, 0x66CC8A), 2, line->allRealWidth());
        line->setField(" 经验 1200", 0x66CC8A, "Microsoft Yahei", 20, 120, 40, 3, 0);
        line->resetY();
        put(line, 560, 196);

        // Lays the styles out in two columns, 220 apart, and six rows, 40 apart. Integer division
        // gives the row: style 4 has the offset 3, so it goes to column 1 and row 1, at 780, 524.
        for (int style = 1; style <= 12; ++style) {
            auto digits = make<VBitmapText>(200, style);
            // Styles 3, 7 and 9 are shown with a colon, the others with digits only.
            digits->setText(style == 3 || style == 7 || style == 9 ? "12:34" : "12345");
            put(digits, 560 + (style - 1) % 2 * 220, 484 + (style - 1) / 2 * 40);
        }
    }

    void chat() {
        auto channels = make<VChatList>(stage());
        channels->createButton("频道一", 0xE9EEF3, 20);
        channels->setDropPanel(box(80, 20, 0x1C242D));
        channels->setColors({0xE9EEF3, 0x66CC8A, 0xEC6455});
        channels->setDataProvider({"当前", "战队", "喇叭"});
        channels->addEventListener(VDropListEvent::DROP_ITEM_CLICK, bind(this, &WidgetsPage::onChannel));
        put(channels, 1080, 140, "channels");
    }
    void onChannel(VDropListEvent& event) { tell(event.text + " " + toText(event.index)); }

    void images() {
        // Makes a panel of 160 by 160 in the bottom row. The callers step x by 180, which leaves
        // gaps of 20.
        auto panel = [&](const std::string& url, double x) {
            return put(make<VImagePanel>(url, Ref<DisplayObject>(), 160, 160, box(160, 160, 0x0D1217), -1), x, 484);
        };
        const std::string url = Files::address("gallery.png");
        panel(url, 1080);
        // Starts with an empty address, so that the light is set up before resetLoad() asks for
        // the picture.
        auto lit = panel("", 1260);
        lit->setLightBd(Symbols::instance().bitmap("gallery.light"));
        lit->setDefaultOpenLight(true, 160, 160);
        lit->resetLoad(url);
        // This address leads to no picture, which shows how a panel looks when loading fails.
        panel("file://absent", 1440);
    }
};

} // namespace

// The page class is local to this source, so other code can create it only through this function.
Ref<BaseObject> makeWidgetsPage() { return make<WidgetsPage>(); }

} // namespace qm
