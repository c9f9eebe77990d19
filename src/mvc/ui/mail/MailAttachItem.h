#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
struct Att;

/// Goods or money in a mail, to be taken by a click.
class MailAttachItem : public BaseObject {
public:
    explicit MailAttachItem(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<TextField> txtName;
    Ref<PicContainer> pic;
    Ref<Clip> iconGot;

    const Ref<Att>& attData() const { return attachment_; }
    void setAttData(const Ref<Att>& attachment);

    RECORD(MailAttachItem, (BaseObject), (txtName, pic, iconGot))

protected:
    void built() override;

private:
    Ref<Att> attachment_;
};

} // namespace qm
