/*
 * Checks a new name for a player or clan and sends it on together with the card that pays for it.
 * The card's id selects a `Card`, which supplies the texts and the length limit to built() and
 * onOk() alike. The prompt stands in the input field itself until the first focus, so onOk() has
 * to tell it from a typed name.
 */
#include "mvc/ui/warehouse/lock/ChangeNameView.h"

#include "config/LanManager.h"
#include "constants/PlatformConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/team/cleanInput.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "uikit/component/TextButton.h"
#include "util/StringUtil.h"

namespace qm {

RECORD_TABLE(ChangeNameView)

struct ChangeNameView::Card {
    const char *title, *oldName, *newName, *prompt, *tooLong, *otherSigns; // language keys
    int32_t longest;                                                       // bytes in GB2312
};

// Any id other than the clan card's gives the player's texts. A GB2312 Chinese character takes two
// bytes, so 12 bytes hold 6 of them or 12 Latin letters.
const ChangeNameView::Card& ChangeNameView::card() const {
    static constexpr Card player{"changeNameCard", "oldNameT", "newNameT", "inputNewName", "role_n_mx", "rn_lim", 12};
    static constexpr Card clan{
        "changeTeamNameCard", "oldTeamNameT", "newTeamNameT", "inputNewTeamName", "team_n_mx", "tn_lim", 24};
    return _id == CommodityVO::CHANGE_TEAM_NAME_CARD ? clan : player;
}

void ChangeNameView::built() {
    BaseObject::built();
    btnTitle->setLabel(lang(card().title));
    btnTitle->setInteractiveEnable(false);
    txtOldNameT->setText(lang(card().oldName));
    txtNewNameT->setText(lang(card().newName));
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    txtOldName->setText(_id == CommodityVO::CHANGE_TEAM_NAME_CARD ? player.teamName : player.name);

    takeCleanText(txtNewName, card().longest);
    constexpr double grey = 0.55;
    txtNewName->setAlpha(grey);
    txtNewName->setText(lang(card().prompt));
    txtNewName->addEventListener("focusIn", bind(this, &ChangeNameView::onFocus));

    btnOk->setLabel(lang("confirm"));
    btnOk->clickHandler = bind(this, &ChangeNameView::onOk);
    btnCancel->setLabel(lang("cancel0"));
    btnCancel->clickHandler = btnClose->clickHandler =
        guarded(this, [] { sendNotification(Names::DISPOSE_CHANGE_NAME_VIEW); });
}

ChangeNameView::Typing ChangeNameView::typing() const { return {txtNewName, btnOk}; }

void ChangeNameView::onFocus() {
    // Only the first focus clears the field; later ones must not wipe what the player has typed.
    if (std::exchange(_touched, true)) return;
    txtNewName->setText("");
    txtNewName->setAlpha(1);
}

void ChangeNameView::onOk() {
    if (txtNewName->text().empty() || txtNewName->text() == lang(card().prompt)) return showToast(card().prompt);
    // Trimmed before measuring, so outer spaces don't count towards the limit. Outside `P_maltor`,
    // a name of spaces alone passes the check above, becomes empty here and is refused below.
    const std::string name = StringUtil::trim(txtNewName->text());
    if (StringUtil::getByteSize(name) > card().longest) return showToast(card().tooLong);
    if (PreLoader::s().PLATFORM != PlatformConstants::P_maltor && (name.empty() || !StringUtil::isPlain(name)))
        return showToast(card().otherSigns);
    // Slot and id tell the receiver which card to use. The view stays open after sending.
    sendNotification(Names::CHANGE_NAME, Value::record({{"name", name}, {"slot", _slot}, {"id", _id}}));
}

} // namespace qm
