/*
 * Shows components for values, texts and pictures with fixed samples. `built` sets up what needs
 * nothing but the components themselves, and `init` adds what depends on the stage: the tip, and
 * then the pictures. The slider is the one live value: it calls `setShare`, which passes the
 * number on to a text and two progress bars. For the pictures, a bitmap from the loaded skins is
 * written to a file and asked for by its address.
 */
#include "tools/gallery/Gallery.h"
#include "uikit/component/BitmapTextField.h"
#include "uikit/component/Image.h"
#include "uikit/component/IToolTip.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/Progress.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextMask.h"
#include "uikit/utils/TextFieldUtil.h"

#include "platform/display/skin/Symbols.h"
#include "platform/display/testing/Png.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/gpu/Bitmap.h"
#include "platform/services/Files.h"

namespace qm {

namespace {

// A tip that puts itself on the stage rather than on the component it explains. `on` must name a
// living stage before `show` is called.
class Tip : public BaseObject, public IToolTip {
public:
    Tip() : BaseObject("gallery.Tip", false, true) {}
    void setData(const Value& data) override { txtInfo->setText(data.toText()); }
    void setPosition(int x, int y, int, int height) override {
        setX(x);
        // Leaves 8 below the component: at y 100 with a height of 40, the tip stands at y 148.
        setY(y + height + 8);
    }
    void show() override { QMStage().add(Ref(this)); }
    void hide() override { leaveParent(); }

    RECORD(Tip, (BaseObject), (txtInfo))
    WeakRef<Stage> on;

private:
    Stage& QMStage() { return *on.lock(); }
    Ref<TextField> txtInfo;
};
RECORD_TABLE(Tip)

/// A picture on the disk, as the resource server would give it.
std::string pictureUrl() {
    // The empty file has to come first; written after the PNG, it would wipe out the picture.
    Files::write("gallery.png", ByteArray());
    savePng(*Symbols::instance().bitmap("ui.vip.bl8"), Files::path("gallery.png"));
    return Files::address("gallery.png");
}

class ValuesPage : public GalleryPage {
public:
    ValuesPage() : GalleryPage("gallery.Values") {}

    RECORD(ValuesPage, (BaseObject),
           (slider, share, scaled, framed, ladder, scaleBar, stack, title, digits, cutLine, cutArea, tipped, pic0, pic1,
            pic2, pic3, pic4, image))

protected:
    void built() override {
        slider->bindObj(Ref(this), &ValuesPage::setShare);
        slider->setRange(1, 4);
        slider->setPosition(60);

        // The lists pair shares of the bar with values. The 200 below lies midway between 100 and
        // 300, thus between the shares 0.2 and 0.6, the middle of which is 0.4.
        ladder->setProgress(Progress::MODE_SCALEX, {0, 0.2, 0.6, 1}, {0, 100, 300, 600});
        ladder->setValue(200);
        scaleBar->setTotal(100);
        scaleBar->setValue(75);
        auto column = make<ContainerV>();
        for (int height : {40, 60, 30}) {
            auto box = make<BaseObject>();
            box->graphics().fill(0x5FB8EA, 0.5);
            box->graphics().rect({0, 0, 200, double(height)});
            box->graphics().endFill();
            column->addObject(box);
        }
        // Set before `refresh`, which lays the boxes out: 40, 60 and 30 with two gaps of 12 make
        // 154 in height.
        column->gap = 12;
        column->refresh();
        stack->add(column);

        title->setText("冠军赛季");
        digits->setContainText("0123456789");
        digits->spacing = -4;
        digits->setText("2048");
        cutLine->setText("名字很长很长很长很长很长的玩家");
        // Works on the text that the field holds, so it has to follow `setText`.
        TextFieldUtil::truncateToFit(cutLine);
        cutArea->setText("战队招募口号可以写很多行,但是这里只有三行的位置,所以后面的内容会被截掉,一直到这里");
        TextFieldUtil::truncateToFit2(cutArea);
        tipped->setLabel("移入显示提示");
    }
    void init() override {
        auto tip = make<Tip>();
        // The tip needs its stage before the button can show it.
        tip->on = stage();
        tipped->setTip(tip, "显示在组件下面");
        loadPictures();
    }

private:
    void setShare(double value) {
        share->setText(toFixed(value, 2));
        scaled->setValue(value);
        framed->setProgress(Progress::MODE_FRAME);
        framed->setValue(value);
    }
    void loadPictures() {
        const std::string url = pictureUrl();
        // These lists copy references, not pictures, so the settings reach the members. Each
        // picture adds to the one before: `pic0` keeps the defaults, `pic1` fits its background,
        // `pic2` also keeps its scale, and `pic3` turns off `fitToMin` besides.
        for (auto& pic : {pic1, pic2, pic3}) pic->fitToBg = true;
        pic2->keepScale = pic3->keepScale = true;
        pic3->fitToMin = false;
        for (auto& pic : {pic0, pic1, pic2, pic3}) pic->setUrl("file://absent", url);
        pic4->setUrl("file://absent", "");
        image->setMaxWidthAndHeight(160, 160);
        image->setUrl(url);
    }

    Ref<SliderV> slider;
    Ref<TextField> share, cutLine, cutArea;
    Ref<Progress> scaled, framed;
    Ref<LadderProgress> ladder;
    Ref<ScaleBar> scaleBar;
    Ref<Clip> stack;
    Ref<TextMask> title;
    Ref<BitmapTextField> digits;
    Ref<TextButton> tipped;
    Ref<PicContainer> pic0, pic1, pic2, pic3, pic4;
    Ref<Image> image;
};
RECORD_TABLE(ValuesPage)

} // namespace

Ref<BaseObject> makeValuesPage() { return make<ValuesPage>(); }

} // namespace qm
