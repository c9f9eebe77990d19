#include "mvc/ui/UIStartupCommand.h"

#include "mvc/base/BaseMediator.h"
#include "mvc/facade/ApplicationFacade.h"

namespace qm {

namespace {

template <class M>
Ref<Mediator> of(const char*) {
    return make<M>();
}
/// Its screen isn't built yet, or it has none.
Ref<Mediator> empty(const char* name) { return make<BaseMediator>(name); }

struct Row {
    const char* name; // under which it registers
    Ref<Mediator> (*make)(const char* name);
};

/// A screen that stands takes its row: {"UIHallMediator", of<UIHallMediator>}.
constexpr Row mediators[] = {
    {"UIAchievementMediator", empty},
    {"UIFirearmMediator", empty}, // none
    {"UIHallMediator", empty},
    {"UILoginMediator", empty},
    {"UIPackageMediator", empty},
    {"UIPackageMediator", empty}, // UIPropertiesMediator: none; the one above keeps the name
    {"UIPropsMediator", empty},   // none
    {"UIRoleMediator", empty},    // none
    {"UITaskTipMediator", empty},
    {"UIToolMediator", empty},
    {"UIWareHouseMediator", empty},
    {"ProgressMediator", empty}, // UIProgressMediator
    {"UIRegsiterMediator", empty},
    {"UIMenuMediator", empty},
    {"UIFriendMediator", empty},
    {"UIRoomInfoMediator", empty},
    {"UIBattleResultMediator", empty},
    {"LoadMediator", empty}, // UILoadMediator
    {"UITipMediator", empty},
    {"UITalkMediator", empty},
    {"UIStoreMediator", empty},
    {"UIChannelMediator", empty},
    {"UIAnnouncementMediator", empty},
    {"UIInviteMediator", empty},
    {"UIReceiveInviteMediator", empty},
    {"UITaskMediator", empty},
    {"UIActivityMediator", empty},
    {"UIMapManagerMediator", empty},
    {"UIResourceDownloadMediator", empty},
    {"UIExerciseMediator", empty}, // UITrainMediator
    {"UIBattleLoadingMediator", empty},
    {"UITopMediator", empty},
    {"UIInfoMediator", empty},
    {"UIVipMediator", empty},
    {"UISurvivalBoxMediator", empty},
    {"UISurvivalRewardMediator", empty},
    {"UIChallengeMediator", empty},
    {"UISingleMatchMediator", empty},
    {"UILadderWeaponUpgradeMediator", empty},
    {"UILadderDetailMediator", empty},
    {"UILadderRuleMediator", empty},
    {"UIAvoidAddictionMediator", empty},
    {"UILadderLeftMediator", empty},
    {"UILadderTopMediator", empty},
    {"UITeamMatchMediator", empty},
    {"UILadderFamousMediator", empty},
    {"UIAlertMediator", empty},
    {"UIMailMediator", empty},
    {"UITeamMediator", empty},
    {"UIChirpCustomServiceMediator", empty},
    {"UIRaceMediator", empty},
    {"SessionMediator", empty},
    {"UIMobileStoreMediator", empty},
    {"UIMobileMainMediator", empty},
    {"UIMenuMobileMediator", empty}, // UIMobileMenuMediator
    {"UIMobileHomeMediator", empty},
    {"UIMobileFreeModelMediator", empty},
    {"UIMobileChannelViewMediator", empty},
    {"UIMobilePlayerListMediator", empty},
    {"UIMobileStorageMediator", empty},
    {"UIMobilePersonMediator", empty},
    {"UIMobileRankMediator", empty},
    {"UIMobileFriendMediator", empty},
    {"UIMobileSetMediator", empty},
};

} // namespace

void UIStartupCommand::execute(const Notification&) {
    for (const Row& row : mediators) ApplicationFacade::getInstance().registerMediator(row.make(row.name));
}

} // namespace qm
