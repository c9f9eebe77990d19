/*
 * Fills the details of one competition: head counts, the ladder level it asks for, its fee, maps
 * and equipment. `built()` sets the titles once. After that `setModeId()` looks the competition up
 * and keeps it in `raceVO`, which the three show methods read without a check, so an unknown id
 * has to stop before them. The two head counts come from the state that the caller passes, the
 * rest from the configuration.
 */
#include "mvc/ui/race/RaceApplyDetailPanel.h"

#include "config/LadderConfig.h"
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/race/RaceInfoConfig.h"
#include "config/RoomConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/race/GoodsPicture.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "zgamenet/logicServerData/Competition.h"

namespace qm {

RECORD_TABLE(RaceMapItem)
RECORD_TABLE(RaceEquipItem)
RECORD_TABLE(RaceApplyDetailPanel)

// --- A map -------------------------------------------------------------------------------------------------------

void RaceMapItem::initialization(int32_t index, int32_t mapId, int32_t unlocked) {
    static constexpr struct {
        const char* key;
        uint32_t colour;
    } rounds[] = {{"race_csdt", 0xFCA743}, {"race_fsdt", 0xBFE7EE}, {"race_jsdt", 0xF9E394}};
    // The index is clamped for the text and colour alone, so 3 or more looks like the final; the
    // lock below compares the index as it was passed.
    const auto& round = rounds[std::clamp(index, 0, 2)];
    txtType->setText(lang(round.key));
    txtType->setColour(round.colour);
    // With the default `unlocked` of 0, index 0 is the open one. A competition with a single map
    // passes 2 for both, so its final is open too.
    uiLocked->setVisible(index != unlocked);
    img->fitToBg = img->keepScale = true;
    img->clear();
    if (const Ref<MapConfig> map = RoomConfig::instance().mapById(mapId))
        img->setUrl(map->smallUrl(), map->smallUrl_backup());
}

// --- Equipment ---------------------------------------------------------------------------------------------------

void RaceEquipItem::built() {
    BaseObject::built();
    picture_ = make<GoodsPicture>(img, imgBg);
}

void RaceEquipItem::destroy() {
    // The card has to close while the picture still exists, so this comes before the base class's
    // part.
    picture_->closeCard();
    BaseObject::destroy();
}

void RaceEquipItem::setId(int32_t id) {
    setBeLocked(false);
    picture_->show(PropConfig::instance().getCommodity(id));
}

bool RaceEquipItem::beLocked() const { return uiLocked->visible(); }
void RaceEquipItem::setBeLocked(bool on) { uiLocked->setVisible(on); }

// --- The panel ---------------------------------------------------------------------------------------------------

void RaceApplyDetailPanel::built() {
    BaseObject::built();
    const std::pair<const Ref<TextField>&, const char*> titles[] = {{txtApplyNumTitle, "race_bmrs"},
                                                                    {txtJoinNumTitle, "race_cjrs"},
                                                                    {txtLimitNumTitle, "race_rsxz"},
                                                                    {txtLimitApplyTitle, "race_bmtj"},
                                                                    {txtCostTitle, "race_bsfy"}};
    for (const auto& [field, key] : titles) field->setText(lang(key) + "：");
    for (const Ref<TextField>& value : {txtApplyNumValue, txtJoinNumValue, txtLimitNumValue}) value->setText("0");
    txtApplyTitle->setText(lang("race_bmtj"));
    txtMapTitle->setText(lang("race_bsdt"));
    txtWeapon->setText(lang("race_bswq"));
}

void RaceApplyDetailPanel::setModeId(int32_t id, const Ref<CmpDt>& state) {
    raceVO = RaceInfoConfig::getVO(id);
    if (!raceVO) return;
    const RaceInfoVO& race = *raceVO;
    txtApplyNumValue->setText(toText(state->rn));
    txtJoinNumValue->setText(toText(state->pn));
    txtLimitNumValue->setText(toText(race.rsxx) + "-" + toText(race.rssx));
    showCondition();
    // One of two amounts is shown: the first if it isn't 0, otherwise the second. With 0 and 30
    // the text is "30 " and the "rmb" label; with 0 and 0 it is "0 " and the same label.
    txtCostValue->setText(race.gb != 0 ? toText(race.gb) + " " + lang("youxibi") : toText(race.gs) + " " + lang("rmb"));
    showMaps();
    showWeapons();
}

/// Shows the ladder level that the competition requires, and whether the player has that level. This is for display
/// only: the server decides who may take part.
void RaceApplyDetailPanel::showCondition() {
    constexpr uint32_t met = 0xE9EEF3, unmet = 0xEC6455;
    const int32_t low = toInt32(raceVO->ttjfArray().get(0)), high = toInt32(raceVO->ttjfArray().get(1));
    const int32_t own = QMGameEngine::s().chaPlayer->ladderPoint;
    const Ref<LadderVO> level = LadderConfig::s().levels.getValue(toText(LadderVO::getLevel(low, high)));
    if (!level) return;
    // Both ends count as met: for 1000 to 1999, a player with 1999 points meets the condition and
    // one with 2000 doesn't, which adds the "race_tjbf" text and changes the colour.
    const bool isMet = low <= own && own <= high;
    txtLimitApplyValue->setMarkup("<font face='artFont1'>" + lang("race_zs", level->name()) +
                                  (isMet ? "" : lang("race_tjbf")) + "</font>");
    txtLimitApplyValue->setColour(isMet ? met : unmet);
}

void RaceApplyDetailPanel::showMaps() {
    constexpr int32_t first = 0, second = 1, final = 2;
    const List<std::string>& maps = raceVO->zddtArray();
    const auto map = [&maps](int index) { return toInt32(maps.get(index)); };
    mapItem2->setVisible(maps.size() > 1);
    mapItem3->setVisible(maps.size() > 2);
    // A single map is the final and is passed as its own unlocked round, so it has no lock. Two
    // maps are first and final, three are first, second and final; there, all but the first are
    // locked.
    if (maps.size() == 1) return mapItem1->initialization(final, map(0), final);
    mapItem1->initialization(first, map(0));
    mapItem2->initialization(maps.size() == 2 ? final : second, map(1));
    if (maps.size() > 2) mapItem3->initialization(final, map(2));
}

void RaceApplyDetailPanel::showWeapons() {
    // The competition only tells whether there is armour; if so, this commodity is shown.
    constexpr int32_t armour = 6002;
    const RaceInfoVO& race = *raceVO;
    const auto weapon = [&race](int index) { return toInt32(race.zwqArray().get(index)); };
    const std::pair<const Ref<RaceEquipItem>&, int32_t> places[] = {
        {equip_main0, weapon(0)}, {equip_main1, weapon(1)}, {equip_main2, weapon(2)},
        {equip_main3, weapon(3)}, {equip_main4, weapon(4)}, {equip_sub, race.fwq},
        {equip_melee, race.jzwq}, {equip_throw, race.sl},   {equip_armor, race.hj != 0 ? armour : 0},
        {equip_paint, race.pq}};
    // Id 0 stands for no equipment, and `setId()` would take the lock off, so such places are
    // passed over.
    for (const auto& [place, id] : places)
        if (id != 0) place->setId(id);
}

} // namespace qm
