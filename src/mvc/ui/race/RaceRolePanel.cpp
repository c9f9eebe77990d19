/*
 * Describes a competition by its configuration: the rewards of the first three places, the course
 * of the rounds, and the rules. `built` sets the texts that are the same for all competitions, and
 * `setModeId` fills in the rest, with `rewardOf` and `rounds` putting the lines together. Rewards
 * are set as markup because the goods' names are coloured.
 */
#include "mvc/ui/race/RaceRolePanel.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/race/RaceInfoConfig.h"
#include "config/race/RaceModeConfig.h"
#include "mvc/ui/race/prizeName.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/utils/TextFieldUtil.h"

namespace qm {

RECORD_TABLE(RaceRolePanel)

void RaceRolePanel::built() {
    BaseObject::built();
    txtRewardTitle->setText(lang("race_jlfa_title"));
    txtSystemTitle->setText(lang("race_sz_title"));
    txtRoleTitle->setText(lang("race_yxgz_title"));
    txtRoleValue->setText(lang("race_yxgz_tip"));
}

/// Returns the name of the goods that the player in `place` wins besides points, in the colour of the competition's
/// grade.
static std::string goodsOf(const RaceInfoVO& race, int place) {
    const Ref<CommodityVO> goods = PropConfig::instance().getCommodity(toInt32(race.djjlArray().get(place)));
    // A place without known goods adds nothing to the line.
    if (!goods) return "";
    const Ref<RaceModeVO> mode = RaceModeConfig::getVO(race.fj);
    // The name is escaped because it becomes part of markup. A competition without a known grade
    // gets white.
    return "<font color='" + TextFieldUtil::markupColour(mode ? mode->color : 0xFFFFFF) + "'>" +
           escapeMarkup(prizeName(*goods, toNumber(race.djslArray().get(place)))) + "</font>";
}

// Builds one line from parallel arrays. `place` counts from 0, so place 0 reads the first entries
// and the text "race_jlfa_rank1". Medals and points of 0 are left out; the last part, on ordinary
// points, is there for each place.
static std::string rewardOf(const RaceInfoVO& race, int place) {
    std::string extras;
    if (const int32_t medals = toInt32(race.ewxzArray().get(place))) extras += "+" + lang("race_jlfa_tip2", medals);
    if (const int32_t points = toInt32(race.ewdsfArray().get(place))) extras += "+" + lang("race_jlfa_tip3", points);
    extras += goodsOf(race, place);
    return lang("race_jlfa_rank" + toText(place + 1)) + " " + extras + "+" + lang("race_jlfa_tip1") +
           lang("race_jlfa_tipc");
}

/// Returns a text that says how many players advance after each round except the last. Each map of the competition is a
/// round.
static std::string rounds(const RaceInfoVO& race) {
    constexpr int32_t playersOfBattle = 12;
    std::string text = lang("race_sz_max", race.rssx, playersOfBattle) + "\n";
    // There are texts for two rounds before the last, hence the limit. Three maps give two lines,
    // one map gives none, and five maps still give two.
    for (int round = 0; round < std::min(race.zddtArray().size() - 1, 2); ++round)
        text += lang("race_sz_round" + toText(round + 1), race.jjrsArray().get(round)) + "\n";
    return text + lang("race_sz_round3");
}

void RaceRolePanel::setModeId(int32_t id) {
    const Ref<RaceInfoVO> race = RaceInfoConfig::getVO(id);
    // An unknown id leaves the panel with its former texts.
    if (!race) return;
    txtReward1->setMarkup(rewardOf(*race, 0));
    txtReward2->setMarkup(rewardOf(*race, 1));
    txtReward3->setMarkup(rewardOf(*race, 2));
    // These minimum rewards are fixed numbers, the same for each competition.
    txtRewardMin1->setMarkup(lang("race_jlfa_round1") + "  " + lang("race_jlfa_min", 1));
    txtRewardMin2->setMarkup(lang("race_jlfa_round2") + "  " + lang("race_jlfa_min", 10));
    txtRewardMin3->setMarkup(lang("race_jlfa_round3") + "  " + lang("race_jlfa_min", 20));
    txtSystemValue->setText(rounds(*race));
}

} // namespace qm
