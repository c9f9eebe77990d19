/*
 * Lets the player choose a new post for a member, dismiss him or make him leader. The three
 * actions end in `manage`, which tells them apart by one number and dispatches an event on the
 * clan screen; nothing is changed here. The base class keeps the list of posts and shows the
 * rights of the chosen one.
 */
#include "mvc/ui/team/TeamPlayerPostPanel.h"

#include "config/LanManager.h"
#include "config/team/TeamDutyConfig.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "uikit/component/TextMaskButton.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

// May be null, so callers check it before use.
static Ref<TeamView2> clanScreen() { return UIManager::instance().teamView; }

void PostDropItem::setUserData(const Value& post) {
    ComplexButton::setUserData(post);
    const auto duty = post.as<TeamDutyVO>();
    if (!duty) return;
    // Without a clan screen the count shows as 0.
    const int32_t holders = clanScreen() ? clanScreen()->getNumOfPost(duty->post) : 0;
    // Two holders of a post limited to five read "2/5" after its name; the lowest post shows no
    // count.
    setLabel(duty->post == TeamDutyConfig::minPost()
                 ? duty->postName()
                 : duty->postName() + "  " + toText(holders) + "/" + toText(duty->limitNum));
}

void TeamPlayerPostPanel::built() {
    TeamPostPanel::built();
    dropPost->setDropListSkinAndRender("ui.morvane.DropListMenu", RenderClass::of<PostDropItem>());
    btnFire->setLabel(lang("fire"));
    btnFire->clickHandler = {bind(this, &TeamPlayerPostPanel::manage), MbMg::FIRE};
    btnTransferLeader->setLabel(lang("teamChangeLeader"));
    btnTransferLeader->clickHandler = {bind(this, &TeamPlayerPostPanel::manage), TeamDutyConfig::maxPost()};
    btnOk->setLabel(lang("confirm"));
    btnOk->clickHandler = guarded(this, [this] {
        // 0 means that there is no post to choose, and then nothing is sent.
        if (const int32_t post = chosen()) manage(post);
    });
    btnCancel->setLabel(lang("cancel0"));
    btnCancel->clickHandler = guarded(this, [] { sendNotification(Names::DISPOSE_TEAM_PLAYER_MANAGE_POPUP); });
}

/// Lists the posts that the member can get. The leader's isn't among them: it has a button of its own.
void TeamPlayerPostPanel::setUserData(const Value& member) {
    TeamPostPanel::setUserData(member);
    _member = member.as<MIf>();
    if (!_member) return;
    std::vector<Ref<TeamDutyVO>> posts = TeamDutyConfig::getAllDuty();
    // Works on a copy, so the configuration keeps its full list. With posts 1 to 4, 4 being the
    // leader's, a member with post 2 is offered 1 and 3.
    std::erase_if(posts, [this](const Ref<TeamDutyVO>& duty) {
        return duty->post == TeamDutyConfig::maxPost() || duty->post == _member->lv;
    });
    setPosts(posts);
    // Only the leader himself can hand over the clan, so the button depends on the player's post,
    // not on the member's.
    btnTransferLeader->setVisible(clanScreen() && clanScreen()->teamInfo() &&
                                  clanScreen()->teamInfo()->lv == TeamDutyConfig::maxPost());
}

// `oper` is `MbMg::FIRE` or the new post, the same coding that `TeamPlayerPanel::managerMember`
// takes.
void TeamPlayerPostPanel::manage(int32_t oper) {
    const Ref<TeamView2> screen = clanScreen();
    if (!screen || !_member) return;
    const auto event = make<TeamEvents>(TeamEvents::MEMBER_MANAGE);
    event->userId = _member->uid->aid;
    event->name = _member->n;
    event->oper = oper;
    screen->dispatchEvent(event);
}

} // namespace qm
