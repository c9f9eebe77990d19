/*
 * Shows one recruiting notice as a row: names, slogan, conditions as icons, and either the means
 * to apply or a countdown. A row can be filled repeatedly, so setUserData() renews texts, icons,
 * tips, visibility and colours each time. The remaining time is worked out once from the server's
 * clock and then counted down by tick(). An application leaves the row as an event.
 */
#include "mvc/ui/team/TeamRecruiteItem.h"

#include "config/LadderConfig.h"
#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/VipVO.h"
#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "uikit/utils/TextFieldUtil.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamRecruiteItem)

void TeamRecruiteItem::built() {
    BaseObject::built();
    // Taken from the layout before any slogan moves the field. showSlogan() centres the text on
    // this height.
    _sloganMiddle = txtSlogan->y() + txtSlogan->height() / 2;
    for (const auto& icon : {iconLevel, iconLadderLevel, iconVip}) {
        icon->fitToBg = icon->keepScale = true;
        icon->setGap(0);
    }
    btnOper->setLabel(lang("apply"));
    btnOper->setTip(Ref<IToolTip>(&MailToolTip::instance()), lang("teamApplyTip0"));
    btnOper->clickHandler = bind(this, &TeamRecruiteItem::onApply);
    txtApplying->setText(lang("applying"));
    txtNoLimit->setText(lang("noLimit1"));
}

void TeamRecruiteItem::destroy() {
    setTickEnable(false);
    BaseObject::destroy();
}

void TeamRecruiteItem::setUserData(const Value& record) {
    BaseObject::setUserData(record);
    const RcutIf& notice = *record.as<RcutIf>();
    txtName->setText(notice.na);
    txtLeader->setText(lang("teamLeaderT") + notice.cna);
    showSlogan(notice.a);
    txtMember->setText(toText(notice.mnum) + "/" + toText(notice.vol));
    showConditions(notice);

    // A player without a clan sees either the button or the "applying" text, depending on `iapy`.
    // A clan member sees neither, but the time instead.
    btnOper->setVisible(!hasTeam && !notice.iapy);
    txtApplying->setVisible(!hasTeam && notice.iapy);
    for (const Ref<DisplayObject>& part : std::initializer_list<Ref<DisplayObject>>{txtTimeT, txtTime, iconClock})
        part->setVisible(hasTeam);
    _left = notice.et - QMGameEngine::getServerTime();
    showTime();
    // Ends the ticking of an earlier notice. Only rows with a visible countdown start it again.
    setTickEnable(false);
    setTickEnable(hasTeam);

    constexpr uint32_t OWN = 0xFFFF00, OTHER = 0xFFFFFF;
    // A player without a clan has id 0, which must not match a notice, hence the test for a
    // positive id.
    for (const Ref<TextField>& field :
         {txtName, txtLeader, txtSlogan, txtMember, txtTimeT, txtTime, txtApplying, txtNoLimit})
        field->setColour(selfTeamId > 0 && notice.tid == selfTeamId ? OWN : OTHER);
}

/// Shows the slogan. If it doesn't fit into its field, a tip shows all of it.
void TeamRecruiteItem::showSlogan(const std::string& slogan) {
    txtSlogan->setText(slogan);
    TextFieldUtil::truncateToFit2(txtSlogan);
    // The height is measured after truncation, because it depends on the text that remains. With
    // the middle at 50 and a text height of 30, the field moves to 35.
    txtSlogan->setY(_sloganMiddle - txtSlogan->textHeight() / 2);
    // Three dots count as the sign of a cut, so a slogan that contains them itself gets the tip
    // too. Otherwise the tip of an earlier notice is removed.
    if (txtSlogan->text().find("...") == std::string::npos) return sloganHotArea->setTip(nullptr);
    constexpr int perLine = 20;
    std::vector<std::string> lines;
    // Cuts the full slogan into lines of 20 UTF-16 units, so 45 units give lines of 20, 20 and 5.
    // The rest advances by the line's size in bytes, which is larger than 20 if characters take
    // several bytes.
    for (std::string rest = slogan; !rest.empty();) {
        const std::string line = utf16Cut(rest, 0, perLine);
        lines.push_back(line);
        rest = rest.substr(line.size());
    }
    sloganHotArea->setTip(Ref<IToolTip>(&MailToolTip::instance()), join(lines, "\n"));
}

void TeamRecruiteItem::showConditions(const RcutIf& notice) {
    const auto explain = [](const Ref<PicContainer>& icon, const std::string& meaning) {
        icon->setTip(Ref<IToolTip>(&ChangeTip::instance()), meaning);
    };
    for (const auto& icon : {iconLevel, iconLadderLevel, iconVip}) {
        icon->clear();
        icon->setTip(nullptr);
    }
    if (notice.vq > 0) {
        iconVip->addBmp(make<Picture>(VipVO::getVipIcon(1, notice.vq)));
        explain(iconVip, lang("vipName" + toText(notice.vq)));
    }
    if (notice.lv > 0) {
        iconLevel->addBmp(uiPicture("ui.level." + LevelInfo::getRank(notice.lv)));
        explain(iconLevel, text("lvl_" + toText(notice.lv)));
    }
    // A level that the table doesn't know gives null and no icon. Level 0 demands nothing and gets
    // no icon either, even if the table has a row for it.
    if (const Ref<LadderVO> level = LadderConfig::s().levels.getValue(toText(notice.llv)); level && notice.llv > 0) {
        iconLadderLevel->setUrl(level->level4Image(), level->level4Image_backup());
        explain(iconLadderLevel, level->name());
    }
    // Tests the numbers, not the icons, so a demand without an icon doesn't count as "no limit".
    txtNoLimit->setVisible(notice.vq <= 0 && notice.lv <= 0 && notice.llv <= 0);
}

// The last tick can go below zero: 300 ms less an interval of 1000 gives -700, which is shown as
// 0.
void TeamRecruiteItem::showTime() { txtTime->setText(DateUtil::formatTime(std::max(_left, 0.0), 2)); }

void TeamRecruiteItem::tick(uint32_t interval) {
    if (_left <= 0) return;
    _left -= interval;
    showTime();
}

void TeamRecruiteItem::onApply() {
    const auto notice = userData().as<RcutIf>();
    if (applyfull) return showAlert("teamJoinError0");
    const auto event = make<TeamEvents>(TeamEvents::APPLY_JOIN_TEAM);
    event->id = notice->tid;
    event->name = notice->na;
    dispatchEvent(event);
}

} // namespace qm
