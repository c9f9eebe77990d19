/*
 * Copies, serialises and loads the player's settings by walking two tables of member pointers, one
 * for key bindings and one for numbers. encode and decode rely on the same row order, while clone,
 * cloneTo and fromXml only need each field to have a row. A field without one is left out of all
 * of them unless it is handled by name, as the two axes are in fromXml.
 */
#include "config/ToolConfig.h"

#include "platform/data/Xml.h"

namespace qm {

namespace {

using T = ToolConfig;

// Moving a row changes the byte form, and a row added behind paint would take over its place after
// the numbers. Slots are independent of row order: skill has 35 between 5 and 6.
constexpr T::Binding BINDINGS[] = {
    {&T::forward, "qianjin", 0},
    {&T::back, "back", 1},
    {&T::left, "left", 2},
    {&T::right, "right", 3},
    {&T::squat, "xiadun", 4},
    {&T::slowMove, "walk", 5},
    {&T::skill, "skill", 35},
    {&T::jump, "jump", 6},
    {&T::talk, "talk", 7},
    {&T::switchPackage, "swapPackage", 8},
    {&T::switchLastWeapon, "swapWeapon", 9},
    {&T::switchPrimaryWeapon, "swapZhuWeapon", 10},
    {&T::switchSecondaryWeapon, "swapFuWeapon", 11},
    {&T::switchMeleeWeapon, "swapJinshneWeapon", 12},
    {&T::switchThrowingWeapon, "swapZhadan", 13},
    {&T::switchBomb, "swapC4", 14},
    {&T::shot, "shot", 15},
    {&T::weaponSp, "weaponSp", 16},
    {&T::reloadBullets, "putZidan", 17},
    {&T::discardWeapon, "diuqiWeapon", 18},
    {&T::plantBomb, "useC4", 19},
    {&T::defuseBomb, "caiC4", 20},
    {&T::checkStatistics, "checkTongji", 21},
    {&T::paint, "paint", 36},
};

// Slots are numbered together with those of BINDINGS: 22 to 33 lie between its 21 and 35, so a new
// row needs a number that neither table uses.
constexpr T::Number NUMBERS[] = {
    {&T::mouseMoveSpeed, "mouseMoveSpeed", 22},
    {&T::sniperMoveSpeed, "jujiMoveSpeed", 23},
    {&T::bgMusic, "bgMusic", 24},
    {&T::bgMusicVol, "bgMusicVol", 25},
    {&T::efMusic, "efMusic", 26},
    {&T::efMusicVol, "efMusicVol", 27},
    {&T::brightness, "liangdu", 28},
    {&T::rejectInvitation, "jujueInv", 29},
    {&T::rejectFriend, "jujueFri", 30},
    {&T::rejectPrivateMessage, "closeSiliao", 31},
    {&T::defaultFps, "fps", 32},
    {&T::quality, "quality", 33},
};

// Makes a new object, so that a copy and its source never share a key code, and gives encode
// something to write for an unset binding.
Ref<KeyCode> copied(const Ref<KeyCode>& key) { return key ? make<KeyCode>(key->code, key->value) : make<KeyCode>(); }

} // namespace

std::span<const ToolConfig::Binding> ToolConfig::bindings() { return BINDINGS; }
std::span<const ToolConfig::Number> ToolConfig::numbers() { return NUMBERS; }

void ToolConfig::encode(ByteArray& bytes) const {
    auto write = [&](const Binding& binding) { copied(this->*binding.field)->encode(bytes); };
    // The bytes hold 23 key codes, 12 numbers as text and then the key code of paint.
    for (const Binding& binding : bindings().first(bindings().size() - 1)) write(binding);
    for (const Number& number : NUMBERS) bytes.writeUTF(toText(this->*number.field));
    write(bindings().back());
}

Ref<ToolConfig> ToolConfig::decode(ByteArray& bytes) {
    Ref<ToolConfig> config = make<ToolConfig>();
    auto read = [&](const Binding& binding) { (*config).*binding.field = KeyCode::decode(bytes); };
    // The bytes carry no field names, so each read has to mirror the write in encode; one step out
    // of order would shift everything after it.
    for (const Binding& binding : bindings().first(bindings().size() - 1)) read(binding);
    for (const Number& number : NUMBERS) (*config).*number.field = toInt32(bytes.readUTF());
    read(bindings().back());
    return config;
}

void ToolConfig::encodePart(ByteArray& bytes) const {
    // Plain 32-bit integers, unlike the texts in encode, so only decodePart can read them, in this
    // same order.
    bytes.writeInt32(bgMusicVol);
    bytes.writeInt32(efMusicVol);
}

void ToolConfig::decodePart(ByteArray& bytes) {
    // Changes this object in place and leaves all other settings as they were.
    bgMusicVol = bytes.readInt32();
    efMusicVol = bytes.readInt32();
}

Ref<ToolConfig> ToolConfig::clone() const {
    Ref<ToolConfig> copy = make<ToolConfig>();
    cloneTo(*copy);
    return copy;
}

void ToolConfig::cloneTo(ToolConfig& target) const {
    // The target gets new key codes instead of having its old ones altered, so others that still
    // hold the old ones notice nothing.
    for (const Binding& binding : BINDINGS) target.*binding.field = copied(this->*binding.field);
    for (const Number& number : NUMBERS) target.*number.field = this->*number.field;
}

Ref<ToolConfig> ToolConfig::fromXml(const Xml& defaults) {
    Ref<ToolConfig> config = make<ToolConfig>();
    // The axes have no row in NUMBERS, so they are read by name here.
    config->xAxis = toInt32(defaults.child("xaxis").text());
    config->yAxis = toInt32(defaults.child("yaxis").text());
    // The element's text is the name of a key, trimmed because the file may have blanks around it.
    // A name that the key table lacks leaves the binding unset.
    for (const Binding& binding : BINDINGS)
        (*config).*binding.field = KeyCodeUtil::s().keys.getValue(trim(defaults.child(binding.element).text()));
    for (const Number& number : NUMBERS) (*config).*number.field = toInt32(defaults.child(number.element).text());
    return config;
}

} // namespace qm
