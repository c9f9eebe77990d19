/*
 * Lets the player edit his name, keeps it within the length limit as he types, and checks it
 * before `RoomProxy` sends it. A check code is still compared, though its fields are hidden.
 */
#include "mvc/ui/invite/RenameView.h"

#include "config/LanManager.h"
#include "constants/PlatformConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/models/Notices.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/common/NameInput.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "uikit/utils/TextFieldUtil.h"
#include "util/StringUtil.h"

namespace qm {

RECORD_TABLE(RenameView)

static constexpr int longestName = 12; // wide characters count twice

void RenameView::built() {
    BaseObject::built();
    name = "renameView"; // test scripts find the popup by this name
    txt0->setMarkup(text("renameTip"));
    NameInput::open(*txtInput, longestName);
    txtInput->setText(QMGameEngine::s().chaPlayer->name);
    txtInput->addEventListener("change", bind(this, &RenameView::onTyped));

    txtCheck->setVisible(false);
    txtCheck->setBorder(0);
    NameInput::open(*txtInput1, 4);
    txtInput1->setVisible(false);
    // The hidden field gets the expected code in advance, so that the comparison in `confirm`
    // succeeds without any typing.
    txtInput1->setText(txtCheck->text());
    txtInput1->addEventListener("focusIn", bind(this, &RenameView::emptyCheck));

    btnOk->setLabel(text("btnOk"));
    btnOk->clickHandler = bind(this, &RenameView::confirm);
    if (btnRandomName) btnRandomName->setVisible(false);
    btnOk->setX((content->width() - btnOk->width()) / 2); // centred, as it is the row's only button
}

void RenameView::onTyped() {
    const std::string typed = txtInput->text(), fitting = TextFieldUtil::getTextByLength(typed, longestName);
    // Seven wide characters count 14 and are cut to six. The text is written back only when it was
    // too long, so ordinary typing isn't disturbed.
    if (fitting != typed) txtInput->setText(fitting);
}

void RenameView::emptyCheck() {
    // Only the first focus empties the field. Later ones must keep what was typed.
    txtInput1->removeEventListener("focusIn", bind(this, &RenameView::emptyCheck));
    txtInput1->setText("");
}

void RenameView::confirm() {
    if (txtInput1->text() != txtCheck->text()) return showAlert("checkCodeError");
    std::string name = StringUtil::trim(txtInput->text());
    // A name of nothing but spaces counts as empty, and the current name is sent instead.
    if (name.empty()) name = QMGameEngine::s().chaPlayer->name;
    if (PreLoader::s().PLATFORM != PlatformConstants::P_maltor && !StringUtil::isPlain(name))
        return showToast("rn_lim");
    roomProxy()->rename(name);
}

} // namespace qm
