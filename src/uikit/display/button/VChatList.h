#pragma once
#include "uikit/display/base/BaseSprite.h"

class Stage;

namespace qm {

class ItemRender;
class VLabel;

/// A text that opens a list above itself on a click, with a row of 20 pixels for each entry. Sends "DROP_ITEM_CLICK"
/// (`VDropListEvent`).
class VChatList : public BaseSprite {
public:
    explicit VChatList(const Ref<Stage>& stage);

    // --- In this order -------------------------------------------------------------------------------------------
    void createButton(std::string_view text, uint32_t color = 0xFFFFFF, double fontSize = 13,
                      std::string_view font = "");
    void setDropPanel(const Ref<DisplayObject>& dropBg = {});
    void setColors(std::vector<uint32_t> colors) { colors_ = std::move(colors); } // one for each entry
    void setDataProvider(const std::vector<std::string>& values);

    std::string text() const;
    void setText(std::string_view text);
    int currIndex = 0; // setting it doesn't change the label
    void setTextColor(uint32_t rgb);
    double getTextWidth() const;
    void setTextY(double y);
    void setBtnX(double left);
    void setPanelX(double x);
    double lift = 0; // distance between the text and the list above it
    void setPrefixAndSuffix(std::string_view prefix) { prefix_ = prefix; } // each entry replaces the "#" in `prefix`
    void indexDontShowPrefix(int index) { dontIndex_ = index; }
    bool nowSetValue = true; // off: a choice is reported, but the label stays
    uint32_t color = 0;
    void dispose() override;

private:
    void open();
    void close();
    void onFocusOut();
    void onItem(Event& event);
    std::string matchValue(std::string_view value, int index = -1) const;

    WeakRef<Stage> stage_;
    Ref<BaseSprite> container_, dropPanel_;
    Ref<VLabel> text_;
    Ref<Sprite> dropButton_;
    Ref<DisplayObject> dropBg_;
    std::vector<Ref<ItemRender>> lists_;
    std::vector<std::string> values_;
    std::vector<uint32_t> colors_;
    std::string prefix_;
    int dontIndex_ = -1;
};

} // namespace qm
