/*
 * Shows several kinds of buttons, each in five states, together with tabs and a slice, and tells
 * the gallery about every click and selection it hears of. `built` wraps clips of the skin in
 * button objects, brings each into its state by pointer events or setters, and then hooks up the
 * tabs. The members listed in RECORD are used there without being created, so they must be in
 * place before `built` runs.
 */
#include "tools/gallery/Gallery.h"
#include "uikit/component/ComplexButton.h"
#include "uikit/component/GlowButton.h"
#include "uikit/component/Slice.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextMaskButton.h"
#include "uikit/component/TextTab.h"

#include "platform/display/input/InputEvents.h"

namespace qm {

namespace {

class ButtonsPage : public GalleryPage {
public:
    ButtonsPage() : GalleryPage("gallery.Buttons") {}

    RECORD(ButtonsPage, (BaseObject), (textTab, complexTab, baseTab, slice, next))

protected:
    void built() override {
        family<Button>("plain", "");
        family<TextButton>("text", "确定");
        family<TextButton>("main", "进入房间");
        family<TextLinkButton>("link", "查看详情");
        family<ComplexButton>("complex", "列表行");
        family<TextMaskButton>("mask", "开始游戏");
        family<Button>("short", "");
        family<GlowButton>("glow", "");

        textTab->setLabels({"武器", "角色", "道具", "礼包"});
        textTab->setSelectedIndex(0);
        // Indices count from zero, so this is the fourth and last tab.
        textTab->disable(3);
        // Attached after the starting index is set, so that setting it finds no handler of this
        // page yet.
        textTab->selectedHandler = teller("textTab");
        complexTab->setLabels({"全部", "好友", "战队"});
        complexTab->setSelectedIndex(1);
        complexTab->selectedHandler = teller("complexTab");
        baseTab->setSelectedIndex(2);
        baseTab->selectedHandler = teller("baseTab");

        next->setLabel("下一个");
        next->clickHandler = bind(this, &ButtonsPage::onNext);
    }

private:
    /// A button in each of its states: normal, pointer over, pressed, selected, disabled.
    template <class B>
    void family(const std::string& name, const std::string& label) {
        for (int state = 0; state < 5; ++state) {
            // The skin must hold a clip for each family and state: "text2" is the pressed text
            // button. A click is told under the same name.
            auto clip = getChildTimeclipInstance(name + toText(state));
            auto button = make<B>(clip);
            // Not every kind has this method. The test is made at compile time, so one template
            // serves them all; `setDisable` below is treated alike.
            if constexpr (requires { button->setLabel(label); }) button->setLabel(label);
            button->clickHandler = {bind(this, &ButtonsPage::onButton), name + toText(state)};
            auto play = [&](const char* type) {
                // A glow hears the pointer itself, all others by their skin.
                DisplayObject& hears = std::is_same_v<B, GlowButton> ? static_cast<DisplayObject&>(*button) : *clip;
                hears.dispatchEvent(make<MouseEvent>(type, false));
            };
            // State 2 gets both events, in the order a real pointer causes them: it comes over the
            // button, then presses.
            if (state == 1 || state == 2) play("rollOver");
            if (state == 2) play("mouseDown");
            if (state == 3) button->setSelected(true);
            if constexpr (requires { button->setDisable(true); })
                if (state == 4) button->setDisable(true);
        }
    }
    void onButton(const std::string& name) { tell(name); }
    void onNext() {
        // Goes round three pictures: 0, 1, 2 and back to 0.
        slice->setIndex((slice->index() + 1) % 3);
        tellIndex("slice", slice->index());
    }

    Ref<TextTab> textTab;
    Ref<ComplexTab> complexTab;
    Ref<BaseTab> baseTab;
    Ref<SliceContainer> slice;
    Ref<TextButton> next;
};
RECORD_TABLE(ButtonsPage)

} // namespace

Ref<BaseObject> makeButtonsPage() { return make<ButtonsPage>(); }

} // namespace qm
