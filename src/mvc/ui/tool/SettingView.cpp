/*
 * Fills the settings popup from a copy of the player's record and hands that copy over when the
 * player saves. Tables of member pointers tie the option and key controls to their fields, so that
 * loops can load and store them. Bars and choices are read back only in `onSave`, whereas a new
 * key enters the copy at once. For a key, `chooseKey` marks the button that waits, `onKeyUp`
 * checks the released key, and `assign` binds it, either directly or after the player agrees to
 * take it from another action.
 */
#include "mvc/ui/tool/SettingView.h"

#include "config/LanManager.h"
#include "config/ToolConfig.h"
#include "mvc/events/ToolEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/tool/BtnKey.h"
#include "mvc/ui/tool/SeekBar.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextTab.h"

namespace qm {

using Config = ToolConfig;

RECORD_TABLE(SettingView)

// --- What each control sets --------------------------------------------------------------------------------------

struct SettingView::Key {
    // Member pointers rather than objects, so one constant table serves whichever view and record
    // it is applied to.
    Ref<BtnKey> SettingView::* button;
    Ref<KeyCode> Config::* field;
    const char* name; // language key
};

std::span<const SettingView::Key> SettingView::keys() {
    using V = SettingView;
    static constexpr Key all[] = {
        {&V::btnMove, &Config::forward, "key_forward"},
        {&V::btnBack, &Config::back, "key_back"},
        {&V::btnLeft, &Config::left, "key_left"},
        {&V::btnRight, &Config::right, "key_right"},
        {&V::btnSquat, &Config::squat, "key_squat"},
        {&V::btnWalk, &Config::slowMove, "key_slowMove"},
        {&V::btnJump, &Config::jump, "key_jump"},
        {&V::btnSkill, &Config::skill, "key_skill"},
        {&V::btnState, &Config::checkStatistics, "key_checkStatistics"},
        {&V::btnWeapon, &Config::switchLastWeapon, "key_switchLastWeapon"},
        {&V::btnMainWeapon, &Config::switchPrimaryWeapon, "key_switchPrimaryWeapon"},
        {&V::btnBag, &Config::switchPackage, "key_switchPackage"},
        {&V::btnSecondWeapon, &Config::switchSecondaryWeapon, "key_switchSecondaryWeapon"},
        {&V::btnDisposeBomb, &Config::defuseBomb, "key_defuseBomb"},
        {&V::btnKnife, &Config::switchMeleeWeapon, "key_switchMeleeWeapon"},
        {&V::btnInstallC4, &Config::reloadBullets, "key_reloadBullets"},
        {&V::btnBomb, &Config::switchThrowingWeapon, "key_switchThrowingWeapon"},
        {&V::btnDiscardWeapon, &Config::discardWeapon, "key_discardWeapon"},
        {&V::btnC4, &Config::switchBomb, "key_switchBomb"},
        {&V::btnPaint, &Config::paint, "key_paint"},
    };
    return all;
}

namespace {

using V = SettingView;

constexpr struct {
    Ref<SeekBar> V::* bar;
    int32_t Config::* field;
} bars[] = {
    {&V::barBrightness, &Config::brightness},      {&V::barMouseSpeed, &Config::mouseMoveSpeed},
    {&V::barSnipeSpeed, &Config::sniperMoveSpeed}, {&V::barBMVolume, &Config::bgMusicVol},
    {&V::barEMVolume, &Config::efMusicVol},
};

constexpr struct {
    Ref<TextTab> V::* tabs;
    int32_t Config::* field;
    // The order matters: `show` and `onSave` use the tab's index as the stored value. A choice of
    // two leaves the third entry null, and `built` skips it.
    std::array<const char*, 3> labels; // language keys of the values 0, 1, ...
} choices[] = {
    {&V::radQuality, &Config::quality, {"lowQuality", "middleQuality", "highQuality"}},
    {&V::radBM, &Config::bgMusic, {"o", "c"}},
    {&V::radEM, &Config::efMusic, {"o", "c"}},
    {&V::radRefuseInvite, &Config::rejectInvitation, {"yes", "no"}},
    {&V::radCloseChat, &Config::rejectPrivateMessage, {"yes", "no"}},
};

constexpr struct {
    Ref<TextField> V::* field;
    const char* text;
} captions[] = {
    {&V::txtViewT, "viewSetting"},     {&V::txtMusicT, "music_set"},
    {&V::txtStateT, "status_set"},     {&V::txtQuality, "viewQuality"},
    {&V::txtBrightness, "liangdu"},    {&V::txtMouseSpeed, "mouse_mv_s"},
    {&V::txtSnipeSpeed, "juji_mv_s"},  {&V::txtBM, "bg_music"},
    {&V::txtBMVolume, "bgMusicTz"},    {&V::txtEM, "efVol"},
    {&V::txtEMVolume, "efVolTz"},      {&V::txtRefuseInvite, "jujueInv"},
    {&V::txtCloseChat, "closeSiliao"},
};

/// Whether a key can't be bound: in battles, these always open the menu, the chat and the map.
bool isTaken(int code) {
    constexpr int tilde = 192;
    return code == Keys::ESCAPE || code == Keys::ENTER || code == tilde;
}

} // namespace

// --- Its parts ---------------------------------------------------------------------------------------------------

SettingView::SettingView(const Ref<ToolConfig>& userData, const Ref<ToolConfig>& defaultData)
    : BaseObject("ui.SettingViewMobile", true, true, 2),
      edited_((userData ? userData : defaultData)->clone()),
      defaults_(defaultData) {}

double SettingView::height() const {
    // Without the parts that stick out below: with them the centred popup would lie too high.
    constexpr double fixed = 577;
    return fixed * places::SCALE * scaleY();
}

void SettingView::built() {
    BaseObject::built();
    for (const auto& caption : captions) (this->*caption.field)->setText(text(caption.text));
    for (const auto& choice : choices) {
        std::vector<std::string> labels;
        for (const char* label : choice.labels)
            if (label) labels.push_back(text(label));
        (this->*choice.tabs)->setLabels(labels);
    }
    for (const Key& key : keys()) {
        const Ref<BtnKey> button = this->*key.button;
        button->setName(text(key.name));
        // A captured `Ref` would make the button own itself through its handler, so the handler
        // keeps a plain pointer and makes a `Ref` for the call.
        button->clickHandler = guarded(this, [this, it = button.get()] { chooseKey(Ref<BtnKey>(it)); });
    }
    btnDefault->setLabel(text("returnDefault"));
    btnDefault->clickHandler = bind(this, &SettingView::onDefault);
    btnSave->setLabel(text("save"));
    btnSave->clickHandler = bind(this, &SettingView::onSave);
    btnCancel->setLabel(text("cancel0"));
    btnCancel->clickHandler = [] { sendNotification(Names::DISPOSE_SET_VIEW); };
    show();
}

void SettingView::onStage(Stage& stage) {
    BaseObject::onStage(stage);
    // Must stay paired with the removal in `offStage`, so that the view hears keys only while it
    // is on the stage.
    stage.addEventListener("keyUp", bind(this, &SettingView::onKeyUp));
}
void SettingView::offStage(Stage& stage) {
    stage.removeEventListener("keyUp", bind(this, &SettingView::onKeyUp));
    BaseObject::offStage(stage);
}

// --- Values ------------------------------------------------------------------------------------------------------

void SettingView::show() {
    // Giving the buttons their keys below also deselects them, so no button may be left recorded
    // as waiting.
    waiting_ = nullptr;
    // Records hold whole percents and bars hold fractions: a stored 75 becomes 0.75 here.
    for (const auto& one : bars) (this->*one.bar)->setValue((*edited_).*one.field / 100.0);
    for (const auto& one : choices) (this->*one.tabs)->setIndex((*edited_).*one.field);
    for (const Key& key : keys()) (this->*key.button)->setUserData((*edited_).*key.field);
}

void SettingView::onDefault() {
    // Copied again, so that later edits don't change the defaults. The player still has to save
    // for this to take effect.
    edited_ = defaults_->clone();
    show();
}

void SettingView::onSave() {
    // A button that still waits gets its old key's label back, and its binding stays as it was.
    if (waiting_) std::exchange(waiting_, {})->setSelected(false);
    // Rounded, because a fraction times 100 can fall just short: 0.29 * 100 gives
    // 28.999999999999996, which would be cut to 28.
    for (const auto& one : bars) (*edited_).*one.field = toInt32(std::round((this->*one.bar)->value() * 100));
    for (const auto& one : choices) (*edited_).*one.field = (this->*one.tabs)->index();
    dispatchEvent(make<ToolEvent>(ToolEvent::SAVE, true, false, edited_));
}

// --- Keys --------------------------------------------------------------------------------------------------------

void SettingView::chooseKey(const Ref<BtnKey>& button) {
    // After a click on A and then on B, A is deselected and B waits. After two clicks on A,
    // `before` equals `button`, and none waits.
    const Ref<BtnKey> before = std::exchange(waiting_, button);
    if (before) before->setSelected(false);
    if (before == button) waiting_ = nullptr; // a second click on the button cancels
    else button->setSelected(true);
}

void SettingView::onKeyUp(KeyboardEvent& event) {
    // While another popup is the current one, released keys don't count as a choice here, even if
    // a button waits.
    if (!waiting_ || UIManager::instance().getCurPopup() != Ref<BaseObject>(this)) return;
    const std::string code = toText(event.code);
    const Ref<KeyCode> key = KeyCodeUtil::binding(code);
    // An empty code means that the key has no binding. `waiting_` isn't cleared on this path, so
    // the player can press another key straight away.
    if (key->code.empty() || isTaken(event.code)) {
        dispatchEvent("no_key");
        return;
    }

    // The waiting button's own action is left out, so that pressing the key it already has raises
    // no question.
    const bool isInUse = std::ranges::any_of(keys(), [&](const Key& other) {
        const Ref<KeyCode>& held = (*edited_).*other.field;
        return this->*other.button != waiting_ && held && held->code == code;
    });
    if (!isInUse) return assign(code);
    // The answer comes later, and `assign` needs `waiting_` to be still set by then. After a
    // cancel the button goes on waiting, and the focus returns to this view.
    const FunctionObject ok = guarded(this, [this, code] { assign(code); });
    const FunctionObject cancel = guarded(this, [this] {
        if (const Ref<Stage> on = stage()) on->setFocus(Ref<DisplayObject>(this));
    });
    sendNotification(Names::SHOW_OVERRIDE_KEY_VIEW,
                     Value::record({{"ok", ok}, {"key", key->value}, {"cancel", cancel}}));
}

/// Binds the key to the action of the waiting button. Another action that had this key loses it.
void SettingView::assign(const std::string& code) {
    // The wait may have ended before the player's answer arrives; then there is no button to bind,
    // and nothing changes.
    const Ref<BtnKey> button = std::exchange(waiting_, {});
    if (!button) return;
    for (const Key& key : keys()) {
        Ref<KeyCode>& held = (*edited_).*key.field;
        // The waiting button is tested first, so that it keeps a key that it already had. If W
        // moves from forward to jump, jump gets W, and forward gets an empty `KeyCode`, which its
        // button shows as a dash.
        if (this->*key.button == button) held = KeyCodeUtil::binding(code);
        else if (held && held->code == code) held = make<KeyCode>();
        else continue;
        (this->*key.button)->setUserData(held);
    }
}

} // namespace qm
