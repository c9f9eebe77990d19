/*
 * Fills the panel once its skin is built: button labels, up to three rewards from the
 * configuration, and one notification for each button. Rewards and places are matched by position,
 * so the order in the configuration is the order on screen.
 */
#include "mvc/ui/bondingChirp/BondingChirpView.h"

#include "config/ChirpBindingConfig.h"
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "uikit/utils/TextFieldUtil.h"

namespace qm {

RECORD_TABLE(BondingChirpView)

void BondingChirpView::built() {
    BaseObject::built();
    btnChirpBonding->setLabel(text("bindingchirp"));
    btnChirpReceive->setLabel(text("receivechirp"));

    // `picture` is a reference, because the container made below has to land in the view's own
    // member. `name` can be a copy, as its text field exists already and is only changed.
    const struct {
        const char* child;
        Ref<PicContainer>& picture;
        Ref<TextField> name;
    } places[] = {{"mcChirpReward1", ChirpReward1, ChirpText1},
                  {"mcChirpReward2", ChirpReward2, ChirpText2},
                  {"mcChirpReward3", ChirpReward3, ChirpText3}};
    const std::vector<Ref<ChirpAwardVO>> rewards = ChirpBindingConfig::id();
    // The shorter side sets the limit: two rewards leave the third place untouched, and a fourth
    // reward is ignored.
    for (size_t i = 0; i < std::min(std::size(places), rewards.size()); ++i) {
        const auto goods = PropConfig::instance().getCommodity(rewards[i]->id);
        // An unknown reward leaves a gap, and the later rewards keep their places.
        if (!goods) continue;
        places[i].picture = make<PicContainer>(getChildTimeclipInstance(places[i].child));
        places[i].picture->fitToBg = places[i].picture->keepScale = true;
        places[i].picture->setUrl(goods->smallUrl(), goods->smallUrl_backup());
        places[i].name->setText(goods->displayName());
        // Has to follow `setText`, as it shortens the text that the field holds.
        TextFieldUtil::truncateToFit(places[i].name);
    }

    for (const auto& [button, name] : {std::pair<Ref<Button>, const char*>(btnChirpBonding, Names::CHIRP_BONDING),
                                       {btnChirpReceive, Names::CHIRP_RECEIVE},
                                       {btnChirpClose, Names::CHIRP_BONDING_PANEL_DISPOSE}})
        button->clickHandler = Function<void()>([name] { sendNotification(name); });
}

} // namespace qm
