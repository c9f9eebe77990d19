/*
 * Shows a paged list, two scroll lists and four drop lists on made-up records, and tells which
 * index was selected. The paged list knows only a length and has `onRow` put the words into each
 * row, whereas the others are handed their records as a whole. Rows and cards share one class,
 * which differs only in its skin.
 */
#include "tools/gallery/Gallery.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/DropListCustom.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/SliderV.h"

#include "platform/display/tree/TextField.h"

namespace qm {

namespace {

/// A row or a card: a name, and a mark when it is selected.
class Sample : public BaseObject {
public:
    // A skin may do without this field; it is then null, which `setUserData` allows for.
    explicit Sample(const Skin& skin) : BaseObject(skin, true, true) { mayLack = "txtState"; }
    void setUserData(const Value& data) override {
        BaseObject::setUserData(data);
        txtName->setText(data.toText());
        if (txtState) txtState->setText("在线");
    }
    void setSelected(bool on) override { mark->setVisible(on); }

    RECORD(Sample, (BaseObject), (txtName, txtState, mark))

private:
    Ref<TextField> txtName, txtState;
    Ref<Clip> mark;
};
RECORD_TABLE(Sample)

struct Card : Sample {
    // Fixes the skin, so that a card can be made without arguments.
    Card() : Sample("gallery.Card") {}
};

class ListsPage : public GalleryPage {
public:
    ListsPage() : GalleryPage("gallery.Lists") {}

    RECORD(ListsPage, (BaseObject), (paged, scrollV, scrollH, dropOne, dropUp, dropOff, dropSole))

protected:
    void built() override {
        paged->renderHandler = bind(this, &ListsPage::onRow);
        paged->setRenderClass(RenderClass::of<Sample>());
        paged->setLength(12);
        paged->setSelectable(true);
        paged->selectedHandler = teller("paged");

        // Three cards of 186 take 558 of the 560 in width.
        scrollV->setRender(RenderClass::of<Card>(), 3, Rect{0, 0, 560, 400}, 186, 134);
        fill(*scrollV, "武器", 1000);
        scrollV->selectedHandler = teller("scrollV");
        // Two cards of 134 fill the height of 268 exactly; the width of 780 holds four whole cards
        // and a part of a fifth.
        scrollH->setRender(RenderClass::of<Card>(), 2, Rect{0, 0, 780, 268}, 186, 134);
        fill(*scrollH, "道具", 200);
        scrollH->selectedHandler = teller("scrollH");

        for (auto& [name, list] : {std::pair("dropOne", dropOne), {"dropUp", dropUp}, {"dropOff", dropOff}}) {
            list->setUserData(
                Value::list({"一天", "七天", "三十天", "永久", "五天", "六天", "八天", "九天", "十天", "百天"}));
            list->selectedHandler = teller(name);
        }
        dropUp->setDirect(DropListCustom::DIRECTION_UP);
        dropOff->setDisable(true);
        dropSole->setUserData(Value::list({"只有一项"}));
    }

private:
    void onRow(const Ref<Sample>& row, int index) { row->setUserData("玩家 " + toText(index)); }
    // Gives the list its records before marking one of them. The names count from 0, so the marked
    // index 1 is the second record, "武器 1" for instance.
    static void fill(ScrollList& list, const std::string& name, int count) {
        std::vector<Value> records;
        for (int i = 0; i < count; ++i) records.emplace_back(name + " " + toText(i));
        list.setUserData(Value::list(records));
        list.setSelectable(true);
        list.markIndex(1);
        list.refresh();
    }

    Ref<BaseList> paged;
    Ref<ScrollListV> scrollV;
    Ref<ScrollListH> scrollH;
    Ref<DropListCustom> dropOne, dropUp, dropOff, dropSole;
};
RECORD_TABLE(ListsPage)

} // namespace

Ref<BaseObject> makeListsPage() { return make<ListsPage>(); }

} // namespace qm
