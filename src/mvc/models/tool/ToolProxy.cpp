/*
 * Loads an account's settings from local storage over the defaults, applies the sound part, and
 * passes later changes to the storage and to the battle. getInfo comes first: it creates
 * userToolData, the one copy that the saving methods update, store and encode. save takes over a
 * whole settings object, while saveWithId changes a single slot. Key bindings are stored as their
 * code text and turned back into key objects on the way in. The two login flags bypass that copy
 * and go to the storage directly.
 */
#include "mvc/models/tool/ToolProxy.h"

#include "battle/protocol/LogicCtrlCmd.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "config/ToolConfig.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/services/LocalStorage.h"
#include "uikit/SoundManager.h"
#include "zgamenet/zgame/LogicInbox.h"

namespace qm {

namespace {

using Settings = ToolConfig;

/// Slots of the stored settings that hold the keyboard's keys for skills and for spraying. A record without `PAINT`
/// counts as empty.
constexpr int32_t SKILL = 35, PAINT = 36;

/// The mobile settings' sliders are stored in slots of their own. Their volumes override those of the desktop sliders.
constexpr struct {
    int32_t slot;
    int32_t Settings::* field;
} sliders[] = {
    {KeyCodeUtil::XAXIS_ID, &Settings::xAxis},
    {KeyCodeUtil::YAXIS_ID, &Settings::yAxis},
    {KeyCodeUtil::MUSICVOL, &Settings::bgMusicVol},
    {KeyCodeUtil::SOUNDVOL, &Settings::efMusicVol},
};

// An unbound key becomes empty text, so it can be stored and later passed back through
// KeyCodeUtil::binding.
std::string codeOf(const Ref<KeyCode>& key) { return key ? key->code : ""; }

/// The current account's storage, or null if it can't be used. A full disk must not keep anybody from the lobby:
/// changes are then only kept for this run.
Ref<StorageRecord> store() try {
    if (!PreLoader::s().sharedState) return {};
    return LocalStorage::open("toolCfg_" + QMGameEngine::s().chaPlayer->account);
} catch (const IoError& fault) {
    debugLine(fault.what());
    return {};
}

// The settings hold percentages and the sound manager gets fractions: 40 becomes 0.4. Dividing by
// 100.0 rather than 100 keeps the fraction.
void setMusicVolume(const Settings& settings) { SoundManager::instance().setMusicVolume(settings.bgMusicVol / 100.0); }
void setEffectVolume(const Settings& settings) {
    SoundManager::instance().setEeffectVolume(settings.efMusicVol / 100.0);
}

} // namespace

// --- Loading -----------------------------------------------------------------------------------------------------

void ToolProxy::getInfo() {
    if (!userToolData) load();
    applySound(*userToolData);
}

void ToolProxy::initToolData() {
    for (const auto& binding : Settings::bindings())
        (*userToolData).*binding.field = KeyCodeUtil::binding(codeOf((*initData).*binding.field));
    for (const auto& number : Settings::numbers()) (*userToolData).*number.field = (*initData).*number.field;
    for (const auto& slider : sliders) (*userToolData).*slider.field = (*initData).*slider.field;
}

// The defaults go in first, so they stand when there is no storage and for keys that read leaves
// alone. An empty record is then filled with them at once.
void ToolProxy::load() {
    userToolData = make<Settings>();
    initToolData();
    Ref<StorageRecord> stored = store();
    if (!stored) return;
    if (stored->has(PAINT)) read(*stored);
    else write(*stored);
}

void ToolProxy::read(const StorageRecord& stored) {
    for (const auto& binding : Settings::bindings()) {
        Ref<KeyCode> key = KeyCodeUtil::binding(stored.get(binding.slot).toText());
        // For these two slots an empty code means that the default stays. For other slots it
        // replaces the default and leaves the action without a key.
        const bool keepsDefault = binding.slot == SKILL || binding.slot == PAINT;
        if (!key->code.empty() || !keepsDefault) (*userToolData).*binding.field = key;
    }
    for (const auto& number : Settings::numbers()) (*userToolData).*number.field = stored.get(number.slot).toInt32();
    // This must follow the numbers: where both lists fill the same field, the later assignment
    // wins.
    for (const auto& slider : sliders) (*userToolData).*slider.field = stored.get(slider.slot).toInt32();
}

void ToolProxy::write(StorageRecord& stored) const {
    for (const auto& binding : Settings::bindings()) stored.set(binding.slot, codeOf((*userToolData).*binding.field));
    for (const auto& number : Settings::numbers()) stored.set(number.slot, (*userToolData).*number.field);
    for (const auto& slider : sliders) stored.set(slider.slot, (*userToolData).*slider.field);
    stored.close();
}

void ToolProxy::applySound(const Settings& settings) {
    // The stored switches are inverted: 0 means on.
    SoundManager::instance().musicOpen = settings.bgMusic == 0;
    SoundManager::instance().effectOpen = settings.efMusic == 0;
    setEffectVolume(settings);
    setMusicVolume(settings);
}

// --- Changes -----------------------------------------------------------------------------------------------------

static void tellBattle(int32_t type, void (Settings::*encode)(ByteArray&) const, const Settings& settings) {
    Ref<ToolConfigData> data = make<ToolConfigData>();
    data->toolData = make<ByteArray>();
    // The byte order has to be set before encoding, because it governs the numbers written
    // afterwards.
    data->toolData->setEndian(Endian::little);
    (settings.*encode)(*data->toolData);
    LogicInbox::s().addOneCtrlCmd(make<LogicCtrlCmd>(type, data));
}

void ToolProxy::save(const Ref<ToolConfig>& data) {
    if (!userToolData) return;
    for (const auto& binding : Settings::bindings())
        (*userToolData).*binding.field = KeyCodeUtil::binding(codeOf((*data).*binding.field));
    for (const auto& number : Settings::numbers()) (*userToolData).*number.field = (*data).*number.field;
    // Writing also copies the current fields into the slider slots, so the next read does not
    // bring back older volumes from there.
    if (Ref<StorageRecord> stored = store()) write(*stored);
    tellBattle(LogicCtrlCmd::TYPE_TOOL_CONFIG_DATA, &Settings::encode, *userToolData);
}

// Needs loaded settings, since the battle is told from userToolData. A slot that belongs to no
// slider is still stored, but changes no field.
void ToolProxy::saveWithId(int32_t slot, int32_t value) {
    if (Ref<StorageRecord> stored = store()) {
        stored->set(slot, value);
        stored->close();
    }
    for (const auto& slider : sliders)
        if (slider.slot == slot) (*userToolData).*slider.field = value;
    // The volume is taken from the field, so this comes after the loop above.
    if (slot == KeyCodeUtil::MUSICVOL) setMusicVolume(*userToolData);
    if (slot == KeyCodeUtil::SOUNDVOL) setEffectVolume(*userToolData);
    tellBattle(LogicCtrlCmd::TYPE_TOOL_CONFIG_DATA_CHANGE, &Settings::encodePart, *userToolData);
}

// --- Whether activities and the browser hint are shown after the login -------------------------------------------

static void saveFlag(const char* name, bool flag) {
    if (Ref<StorageRecord> stored = store()) {
        stored->set(name, flag);
        stored->close();
    }
}
static bool flag(const char* name) {
    Ref<StorageRecord> stored = store();
    // Without storage the answer is true; a flag that was never stored is first recorded as true.
    if (!stored) return true;
    if (!stored->has(name)) saveFlag(name, true);
    return stored->get(name).isTrue();
}

bool ToolProxy::getShowAct() { return flag("showAct"); }
bool ToolProxy::getShowBrowserPrompt() { return flag("showBrowserPrompt"); }
void ToolProxy::saveShowAct(bool flag) { saveFlag("showAct", flag); }
void ToolProxy::saveShowBrowserPrompt(bool flag) { saveFlag("showBrowserPrompt", flag); }

} // namespace qm
