#include "mvc/ui/team/TeamInfoView2.h"

#include "config/LanManager.h"
#include "config/team/TeamConfig.h"
#include "config/team/TeamDutyConfig.h"
#include "config/team/TeamLevelConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/tip/TextTips.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Progress.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamInfoView2)

using Names = ApplicationConstants;
static std::string text(std::string_view key) { return LanManager::instance().getLang(key); }

void TeamInfoView2::built() {
    BaseObject::built();
    txtMemberT->setText(text("teamMember"));
    txtScaleT->setText(text("teamScale"));
    btnExtend->setLabel(text("teamExpand"));
    btnAnnounce->setLabel(text("edit"));
    btnExtend->clickHandler =
        guarded(this, [] { ApplicationFacade::getInstance().sendNotification(Names::SHOW_TEAM_EXTEND_VIEW); });
    btnAnnounce->clickHandler = guarded(this, [this] {
        ApplicationFacade::getInstance().sendNotification(Names::SHOW_TEAM_ANN_VIEW, _detail ? _detail->amt : "");
    });
    _barWidth = barLevel->width();
    setPost(0);
}

void TeamInfoView2::setUserData(const Value& detail) {
    BaseObject::setUserData(detail);
    const auto clan = detail.as<TIfR>();
    if (!clan || clan->tid <= 0) return;
    _detail = clan;
    txtTitle->setText(clan->na);
    txtMember->setText(toText(clan->oln) + "/" + toText(clan->mnum));
    txtScale->setText(toText(clan->vol));
    if (clan->amt.empty()) clan->amt = text("teamWelcome");
    txtAnnounce->setText(clan->amt);
    showLevel(*clan);
    setPost(_post);
}

/// The bar goes from the level's honour to that of the next one.
void TeamInfoView2::showLevel(const TIfR& clan) {
    const int32_t level = TeamLevelConfig::getLvByHonor(clan.hnr);
    const int32_t from = TeamLevelConfig::getHonorByLv(level);
    const int32_t next = std::max(TeamLevelConfig::getHonorByLv(level + 1), from + 1);
    const int32_t reach = clan.hnr - clan.dhnr + TeamConfig::teamDailyHonorLimit();
    const auto share = [&](int32_t honour) { return double(honour - from) / (next - from); };
    txtLevel->setText("LV" + toText(level));
    barLevel->setValue(std::min(share(clan.hnr), 1.0));
    pointer->setVisible(share(reach) <= 1);
    pointer->setX(barLevel->x() + std::clamp(share(reach), 0.0, 1.0) * _barWidth - pointer->width() / 2);
    barLevel->setTip(Ref<IToolTip>(&MailToolTip::instance()),
                     LanManager::instance().getLang("teamHonorTip", clan.hnr, next, reach));
}

void TeamInfoView2::setPost(int32_t post) {
    _post = post;
    const List<int32_t> rights = post > 0 ? TeamDutyConfig::getRightsByPost(post) : List<int32_t>();
    btnAnnounce->setVisible(rights.contains(TeamDutyConfig::RIGHT_ANNOUNCE));
    btnExtend->setVisible(rights.contains(TeamDutyConfig::RIGHT_EXTEND) && _detail &&
                          _detail->vol < TeamConfig::maxVolume());
}

} // namespace qm
