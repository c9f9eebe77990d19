#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// Letters that show a texture: the skin's "txtMask" masks its "texture".
class TextMask : public BaseObject {
public:
    explicit TextMask(const Skin& skin = {});

    Ref<TextField> txtMask;
    Ref<BaseObject> texture;

    const std::string& text() const { return text_; }
    void setText(std::string_view text);
    const std::string& htmlText() const { return htmlText_; }
    void setHtmlText(std::string_view text);

    RECORD(TextMask, (BaseObject), (txtMask, texture))

protected:
    void built() override;

private:
    std::string text_, htmlText_;
};

} // namespace qm
