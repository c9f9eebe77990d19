/*
 * Shows a drop-down list of posts and, below it, every right with those of the chosen post lit.
 * Derived classes supply the posts through `setPosts`; each choice then redraws the rights through
 * `showRights` and `onRight`.
 */
#include "mvc/ui/team/TeamPostPanel.h"

#include "config/LanManager.h"
#include "config/team/TeamDutyConfig.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/DropListCustom.h"
#include "uikit/component/TextMaskButton.h"

namespace qm {

RECORD_TABLE(TeamPostPanel)

void TeamPlayerPostItem::setUserData(const Value& label) {
    TextButton::setUserData(label);
    setLabel(label.toText());
}

void TeamPostPanel::built() {
    BaseObject::built();
    txtTitle->setText(lang("selectPost"));
    txtTitle2->setText(lang("getRights"));
    txtPostT->setText(lang("selectPost"));
    dropPost->showLabelFun = [](const Value& post) { return post.as<TeamDutyVO>()->postName(); };
    dropPost->selectedHandler = bind(this, &TeamPostPanel::showRights);
    postList->renderHandler = bind(this, &TeamPostPanel::onRight);
    postList->setRenderClass(RenderClass::of<TeamPlayerPostItem>());
    // The lit state only displays a right, so clicks mustn't toggle it.
    postList->setInteractiveEnable(false);
}

void TeamPostPanel::setPosts(const std::vector<Ref<TeamDutyVO>>& posts) {
    // Same order as in the drop-down list, because `chosen` uses that list's index here.
    _posts = posts;
    dropPost->setUserData(Value::list({posts.begin(), posts.end()}));
    showRights();
}

int32_t TeamPostPanel::chosen() const {
    // An index of -1 becomes a huge number in the cast, so the one comparison below catches both
    // ends.
    const auto at = static_cast<size_t>(dropPost->index());
    return at < _posts.size() ? _posts[at]->post : 0;
}

void TeamPostPanel::showRights() { postList->setLength(TeamDutyConfig::getAllRights().size()); }

void TeamPostPanel::onRight(const Ref<TeamPlayerPostItem>& row, int index) {
    const int32_t right = TeamDutyConfig::getAllRights().at(index);
    row->setUserData(TeamDutyConfig::getRightName(right));
    // Rows are reused for other posts, so the state is set both ways.
    row->setSelected(TeamDutyConfig::getRightsByPost(chosen()).contains(right));
}

} // namespace qm
