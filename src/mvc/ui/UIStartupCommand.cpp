/*
 * Registers the lobby's mediators with the facade at startup. A table gives each mediator's name
 * and how to make it for the mobile and for the desktop lobby; a setting read once decides which
 * of the two makers is used for all rows. Both lobbies go through the same names, since a row
 * without a real mediator for one lobby has a maker of an idle one instead. `screenMediators`
 * reads the names from the same table, so a new row reaches both functions.
 */
#include "mvc/ui/UIStartupCommand.h"

#include "mvc/base/BaseMediator.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/achievement/UIAchievementMediator.h"
#include "mvc/ui/activity/UIActivityMediator.h"
#include "mvc/ui/alert/UIAlertMediator.h"
#include "mvc/ui/announcement/UIAnnouncementMediator.h"
#include "mvc/ui/avoidAddiction/UIAvoidAddictionMediator.h"
#include "mvc/ui/battleLoading/UIBattleLoadingMediator.h"
#include "mvc/ui/challenge/UIChallengeMediator.h"
#include "mvc/ui/channel/UIChannelMediator.h"
#include "mvc/ui/chirpcustomservice/UIChirpCustomServiceMediator.h"
#include "mvc/ui/exercise/UITrainMediator.h"
#include "mvc/ui/friend/UIFriendMediator.h"
#include "mvc/ui/hall/UIHallMediator.h"
#include "mvc/ui/info/UIInfoMediator.h"
#include "mvc/ui/invite/UIInviteMediator.h"
#include "mvc/ui/invite/UIReceiveInviteMediator.h"
#include "mvc/ui/ladder/UILadderDetailMediator.h"
#include "mvc/ui/ladder/UILadderFamousMediator.h"
#include "mvc/ui/ladder/UILadderLeftMediator.h"
#include "mvc/ui/ladder/UILadderRuleMediator.h"
#include "mvc/ui/ladder/UILadderTopMediator.h"
#include "mvc/ui/ladder/UILadderWeaponUpgradeMediator.h"
#include "mvc/ui/ladder/UISingleMatchMediator.h"
#include "mvc/ui/ladder/UITeamMatchMediator.h"
#include "mvc/ui/load/UILoadMediator.h"
#include "mvc/ui/login/UILoginMediator.h"
#include "mvc/ui/mail/UIMailMediator.h"
#include "mvc/ui/main/UIMainMediator.h"
#include "mvc/ui/map/UIMapManagerMediator.h"
#include "mvc/ui/menu/UIMenuMediator.h"
#include "mvc/ui/mobileChannel/UIMobileChannelViewMediator.h"
#include "mvc/ui/mobileFreeModel/UIMobileFreeModelMediator.h"
#include "mvc/ui/mobileFriend/UIMobileFriendMediator.h"
#include "mvc/ui/mobileHome/UIMobileHomeMediator.h"
#include "mvc/ui/mobileMain/UIMobileMainMediator.h"
#include "mvc/ui/mobileMenu/UIMobileMenuMediator.h"
#include "mvc/ui/mobilePerson/UIMobilePersonMediator.h"
#include "mvc/ui/mobileRank/UIMobileRankMediator.h"
#include "mvc/ui/mobileResource/UIResourceDownloadMediator.h"
#include "mvc/ui/mobileRoom/UIMobilePlayerListMediator.h"
#include "mvc/ui/mobileSet/UIMobileSetMediator.h"
#include "mvc/ui/mobileStorage/UIMobileStorageMediator.h"
#include "mvc/ui/mobileStore/UIMobileStoreMediator.h"
#include "mvc/ui/packages/UIPackageMediator.h"
#include "mvc/ui/progress/UIProgressMediator.h"
#include "mvc/ui/race/UIRaceMediator.h"
#include "mvc/ui/regsiter/UIRegsiterMediator.h"
#include "mvc/ui/result/UIBattleResultMediator.h"
#include "mvc/ui/room/UIRoomMediator.h"
#include "mvc/ui/roominfo/UIRoomInfoMediator.h"
#include "mvc/ui/store/UIStoreMediator.h"
#include "mvc/ui/survival/UISurvivalBoxMediator.h"
#include "mvc/ui/survival/UISurvivalRewardMediator.h"
#include "mvc/ui/talk/UITalkMediator.h"
#include "mvc/ui/task/UITaskMediator.h"
#include "mvc/ui/task/UITaskTipMediator.h"
#include "mvc/ui/team/UITeamMediator.h"
#include "mvc/ui/tip/UITipMediator.h"
#include "mvc/ui/tool/UIToolMediator.h"
#include "mvc/ui/top/UITopMediator.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/UnusedMediators.h"
#include "mvc/ui/vip/UIVipMediator.h"
#include "mvc/ui/warehouse/UIWareHouseMediator.h"
#include "platform/services/Settings.h"

namespace qm {

namespace {

// Ignores the row's name, because the mediator brings its own; the parameter is there only so that
// this function and `empty` fit the same pointer type. The name in a row must therefore be kept
// equal to the one that the mediator class registers under, or `screenMediators` reports a name
// that the facade doesn't know.
template <class M>
Ref<Mediator> of(const char*) {
    return make<M>();
}
/// Makes a mediator that does nothing, for a screen that only the other lobby has.
Ref<Mediator> empty(const char* name) { return make<BaseMediator>(name); }

// Holds plain function pointers rather than mediators, so that the table can be a compile-time
// constant and no mediator is made before `execute` runs.
struct Row {
    const char* name; // under which the mediator registers
    Ref<Mediator> (*make)(const char* name);
    // A row with one maker uses it for both lobbies, as "UILoginMediator" does. With two, the
    // first is for mobile and the second for desktop: "UIHallMediator" is idle on mobile,
    // "UIMobileStoreMediator" is idle on desktop, and "UIMobileMainMediator" has a real mediator
    // for each. The default copies `make`, so this member must stay declared after it.
    Ref<Mediator> (*makeDesktop)(const char* name) = make; // for the desktop lobby, if it differs
};

/// The mobile lobby's mediators and, where they differ, the desktop lobby's. `empty` stands where a lobby lacks the
/// screen.
constexpr Row mediators[] = {
    {"UIAchievementMediator", empty, of<UIAchievementMediator>},
    {"UIFirearmMediator", of<UIFirearmMediator>},
    {"UIHallMediator", empty, of<UIHallMediator>},
    {"UILoginMediator", of<UILoginMediator>},
    {"UIPackageMediator", empty, of<UIPackageMediator>},
    {"UIPackageMediator", of<UIPropertiesMediator>}, // not registered: the row above has the same name
    {"UIPropsMediator", of<UIPropsMediator>},
    {"UIRoleMediator", of<UIRoleMediator>},
    {"UITaskTipMediator", empty, of<UITaskTipMediator>},
    {"UIToolMediator", of<UIToolMediator>},
    {"UIWareHouseMediator", of<UIWareHouseMediator>},
    {"ProgressMediator", of<UIProgressMediator>},
    {"UIRegsiterMediator", of<UIRegsiterMediator>},
    {"UIMenuMediator", empty, of<UIMenuMediator>},
    {"UIFriendMediator", empty, of<UIFriendMediator>},
    {"UIRoomInfoMediator", empty, of<UIRoomInfoMediator>},
    {"UIBattleResultMediator", of<UIBattleResultMediator>},
    {"LoadMediator", of<UILoadMediator>},
    {"UITipMediator", of<UITipMediator>},
    {"UITalkMediator", empty, of<UITalkMediator>},
    {"UIStoreMediator", of<UIStoreMediator>},
    {"UIChannelMediator", empty, of<UIChannelMediator>},
    {"UIAnnouncementMediator", of<UIAnnouncementMediator>},
    {"UIInviteMediator", of<UIInviteMediator>},
    {"UIReceiveInviteMediator", empty, of<UIReceiveInviteMediator>},
    {"UITaskMediator", empty, of<UITaskMediator>},
    {"UIActivityMediator", empty, of<UIActivityMediator>},
    {"UIMapManagerMediator", of<UIMapManagerMediator>},
    {"UIResourceDownloadMediator", of<UIResourceDownloadMediator>},
    {"UIExerciseMediator", of<UITrainMediator>},
    {"UIBattleLoadingMediator", of<UIBattleLoadingMediator>},
    {"UITopMediator", of<UITopMediator>},
    {"UIInfoMediator", of<UIInfoMediator>},
    {"UIVipMediator", empty, of<UIVipMediator>},
    {"UISurvivalBoxMediator", of<UISurvivalBoxMediator>},
    {"UISurvivalRewardMediator", of<UISurvivalRewardMediator>},
    {"UIChallengeMediator", of<UIChallengeMediator>},
    {"UISingleMatchMediator", empty, of<UISingleMatchMediator>},
    {"UILadderWeaponUpgradeMediator", empty, of<UILadderWeaponUpgradeMediator>},
    {"UILadderDetailMediator", empty, of<UILadderDetailMediator>},
    {"UILadderRuleMediator", empty, of<UILadderRuleMediator>},
    {"UIAvoidAddictionMediator", of<UIAvoidAddictionMediator>},
    {"UILadderLeftMediator", empty, of<UILadderLeftMediator>},
    {"UILadderTopMediator", empty, of<UILadderTopMediator>},
    {"UITeamMatchMediator", empty, of<UITeamMatchMediator>},
    {"UILadderFamousMediator", empty, of<UILadderFamousMediator>},
    {"UIAlertMediator", of<UIAlertMediator>},
    {"UIMailMediator", empty, of<UIMailMediator>},
    {"UITeamMediator", empty, of<UITeamMediator>},
    {"UIChirpCustomServiceMediator", empty, of<UIChirpCustomServiceMediator>},
    {"UIRaceMediator", empty, of<UIRaceMediator>},
    {"SessionMediator", of<SessionMediator>},
    {"UIMobileStoreMediator", of<UIMobileStoreMediator>, empty},
    {"UIMobileMainMediator", of<UIMobileMainMediator>, of<UIMainMediator>},
    {"UIMenuMobileMediator", of<UIMobileMenuMediator>, empty},
    {"UIMobileHomeMediator", of<UIMobileHomeMediator>, empty},
    {"UIMobileFreeModelMediator", of<UIMobileFreeModelMediator>, empty},
    {"UIMobileChannelViewMediator", of<UIMobileChannelViewMediator>, empty},
    {"UIMobilePlayerListMediator", of<UIMobilePlayerListMediator>, of<UIRoomMediator>},
    {"UIMobileStorageMediator", of<UIMobileStorageMediator>, empty},
    {"UIMobilePersonMediator", of<UIMobilePersonMediator>, empty},
    {"UIMobileRankMediator", of<UIMobileRankMediator>},
    {"UIMobileFriendMediator", of<UIMobileFriendMediator>},
    {"UIMobileSetMediator", of<UIMobileSetMediator>},
};

} // namespace

void UIStartupCommand::execute(const Notification&) {
    // Comes before the mediators are made, because a text keeps the scale it was made with. The
    // stage must already be set and have a size, otherwise this call changes nothing.
    UIManager::instance().scaleTexts();
    // Only the exact text "mobile" selects the mobile lobby; any other value, an empty one
    // included, means desktop.
    const bool desktop = Settings::text("lobby") != "mobile";
    // The order of the rows matters where a name occurs twice, because the first mediator
    // registered under it stays. For "UIPackageMediator" that is `empty` on mobile and
    // `UIPackageMediator` on desktop. The second row's mediator is still made, so its constructor
    // runs, but it isn't registered. Swapping the two rows would put `UIPropertiesMediator` in
    // charge in both lobbies.
    for (const Row& row : mediators)
        ApplicationFacade::getInstance().registerMediator((desktop ? row.makeDesktop : row.make)(row.name));
}

// Lists the names in the order of the table, whichever lobby is in use and whether or not
// `execute` has run. Names of idle mediators are included, so a name here doesn't mean that the
// present lobby has the screen. "UIPackageMediator" appears twice, which a caller must allow for
// if it handles each name once.
std::vector<std::string> screenMediators() {
    std::vector<std::string> names;
    for (const Row& row : mediators) names.emplace_back(row.name);
    return names;
}

} // namespace qm
