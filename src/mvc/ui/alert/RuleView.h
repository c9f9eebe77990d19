#pragma once
#include "uikit/component/TextButton.h"

namespace qm {

class PicContainer;
class RulePageVO;
class ScrollListV;

/// An entry in the list of rule pages.
class RuleItem : public TextButton {
public:
    explicit RuleItem(const Skin& skin = "ui.ActivityItem") : TextButton(skin) {}
    void setUserData(const Value& page) override;
};

/// Pages of rules, each a picture, chosen from a list of names. Sends "DISPOSE_LD_RULE_VIEW" when it is destroyed.
class RuleView : public BaseObject {
public:
    static constexpr int LADDER_RULE = 0, RANGE_RULE = 1;
    explicit RuleView(int type) : BaseObject("ui.RuleView", true, true), _type(type) {}

    Ref<TextButton> btnTitle;
    Ref<Button> btnClose;
    Ref<ScrollListV> nameList;
    Ref<PicContainer> pic;

    void destroy() override;

    RECORD(RuleView, (BaseObject), (btnTitle, btnClose, nameList, pic))

protected:
    void built() override;

private:
    void onSelected(int index);

    int _type;
    std::vector<Ref<RulePageVO>> _list;
    bool _ended = false;
};

} // namespace qm
