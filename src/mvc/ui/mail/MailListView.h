#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class ScrollListV;

/// The page with all mails.
class MailListView : public BaseObject {
public:
    explicit MailListView(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<TextField> txtTip;
    Ref<ScrollListV> list;

    void setUserData(const Value& mails) override; // keeps the scroll position
    void refresh();

    RECORD(MailListView, (BaseObject), (txtTip, list))

protected:
    void built() override;
};

} // namespace qm
