/*
 * Holds two pages of the new player's guide and the bubble for its texts. Confirming the welcome
 * page counts and stores the level, then moves the guide to `STEP_NAME`. The name page checks the
 * name locally, so that a faulty one costs only a toast, and passes a valid one to
 * `createAchiProxy` to create the character. The welcome page reaches the guide through the shared
 * `TutorialManager::s()`, which holds it only weakly.
 */
#include "mvc/ui/tutorials/TutorialPages.h"

#include "config/LanManager.h"
#include "config/ShieldConfig.h"
#include "constants/PlatformConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/achievement/CreateAchiProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/common/NameInput.h"
#include "mvc/ui/tutorials/TutorialManager.h"
#include "mvc/vo/AssetFolder.h"
#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "util/CalWidthHeight.h"
#include "util/StringUtil.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(TutorialAlert0)
RECORD_TABLE(TutorialAlert1)
RECORD_TABLE(TutorialView0)

// --- The name ----------------------------------------------------------------------------------------------------

namespace {

constexpr int32_t longestName = 12; // bytes in GB2312

/// Returns the language key of what is wrong with a name; "" if it is valid.
std::string_view faultOf(const std::string& name) {
    // The first fault found wins, so the later checks can rely on a name that is not empty.
    // `confirm` trims the name beforehand, so one made of nothing but spaces ends here too.
    if (name.empty()) return "role_n_null";
    if (!ShieldConfig::isValidity(name)) return "d_u_nv";
    // Counts bytes, not characters: six Chinese characters make 12 and pass, a seventh makes 14
    // and fails.
    if (StringUtil::getByteSize(name) > longestName) return "role_n_mx";
    if (PreLoader::s().PLATFORM != PlatformConstants::P_maltor && !StringUtil::isPlain(name)) return "rn_lim";
    return "";
}

} // namespace

// A skin without `btnRandomName` is accepted, which is why `built` tests that button before using
// it.
TutorialAlert0::TutorialAlert0() : BaseObject("ui.ToturialAlertView0", true, true, 2) { mayLack = "btnRandomName"; }

void TutorialAlert0::built() {
    txt0->setMarkup(text("tutorial0"));
    NameInput::open(*txtInput, 12);
    proposeName();

    txtCheck->setVisible(false);
    txtCheck->setBorder(0);
    txtCheck->setText(toText(QMGameEngine::s().creationCode));
    NameInput::open(*txtInput1, 4);
    txtInput1->setVisible(false);
    // The field starts with the same text as `txtCheck`, so the comparison in `confirm` holds
    // while both are hidden and nothing is typed.
    txtInput1->setText(txtCheck->text());
    txtInput1->addEventListener("focusIn", bind(this, &TutorialAlert0::emptyCheck));

    btnOk->setLabel(text("btnOk"));
    btnOk->clickHandler = bind(this, &TutorialAlert0::confirm);
    if (btnRandomName) btnRandomName->clickHandler = bind(this, &TutorialAlert0::proposeAnother);
}

void TutorialAlert0::proposeName() {
    txtInput->setText(RandomNameConfig::getName());
    txtInput->setSelection({0, txtInput->length()}); // selected, so that typing replaces it
}

void TutorialAlert0::proposeAnother() {
    proposeName();
    startTyping();
}

TypingPopup::Typing TutorialAlert0::typing() const { return {txtInput, btnOk}; }

void TutorialAlert0::emptyCheck() {
    // The listener removes itself, so only the first focus clears the prefilled code. Otherwise,
    // returning to the field would wipe what the player had typed.
    txtInput1->removeEventListener("focusIn", bind(this, &TutorialAlert0::emptyCheck));
    txtInput1->setText("");
}

void TutorialAlert0::confirm() {
    if (txtInput1->text() != txtCheck->text()) {
        showAlert("checkCodeError");
        return;
    }
    const std::string name = StringUtil::trim(txtInput->text());
    // A fault leaves the page open and the typed name untouched, so that the player can correct
    // it.
    if (const std::string_view fault = faultOf(name); !fault.empty()) return showToast(fault);
    showBusy();
    createAchiProxy()->createAchievement(name, txtInput1->text(), {});
}

// --- The bubble --------------------------------------------------------------------------------------------------

void TutorialAlert1::setInfo(const std::string& text) {
    txt0->setMarkup(text);
    txt0->setY(0); // to the top first: lower down, a long text could increase `content->height()` in the next line
    txt0->setY((content->height() - txt0->textHeight()) / 2);
}

// --- The level ---------------------------------------------------------------------------------------------------

TutorialView0::TutorialView0() : BaseObject("ui.TutorialView0", true, true) {}

void TutorialView0::built() {
    for (const auto& field : {txt0, txt1, txt2, txt3, txt4, txt5}) field->setVisible(false);
    tab->setVisible(false);
    tab->selectedHandler = bind(this, &TutorialView0::showTip);
    tab->setIndex(0);
    btnOk->setLabel(text("btnOk"));
    btnOk->clickHandler = bind(this, &TutorialView0::confirm);

    constexpr Rect frame{14.85, 20.55, 472, 231};
    const AssetFolder folder = AssetFolder::of("assets/act", "actassetsPic");
    pic_ = make<PicContainer>(make<Sprite>());
    pic_->setUrl(folder.url("kelvo/tutorial.jpg"), folder.backup("kelvo/tutorial.jpg"));
    // The scale comes from the fixed size 706 by 397, not from the loaded picture. The height is
    // the tighter side: 231 / 397 is about 0.58, while 472 / 706 is about 0.67.
    pic_->setScale(CalWidthHeight::calWidthHeight(frame.width, frame.height, 706, 397).scale);
    pic_->setPosition(frame.x + (frame.width - pic_->width()) / 2, frame.y + (frame.height - pic_->height()) / 2);
    add(pic_);
}

void TutorialView0::showTip(int index) { txt4->setText(text("newPlayerTip" + std::to_string(index))); }

void TutorialView0::confirm() {
    const int32_t level = tab->index();
    // An index without a statistics code makes `at` throw, before the level is stored or the guide
    // moves.
    RuntimeDataCollector::count(Code::NEW_PLAYER_lEVEL.at(static_cast<size_t>(level)),
                                PreLoader::s().InnerSID + "." + QMGameEngine::getDay());
    // Stored before the step changes, so that whatever `gotoStep` starts already finds the level.
    // If the guide is gone, `lock` gives null and only the level remains.
    TutorialManager::s().playerLevelIndex = level;
    if (auto guide = TutorialManager::s().instance.lock()) guide->gotoStep(TutorialManager::STEP_NAME);
}

} // namespace qm
