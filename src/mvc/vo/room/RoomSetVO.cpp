/*
 * Translates modes, kinds of battle and win rules between number, key and shown text, using the
 * position in three constant tables. Lookups by number check the range first; lookups by text
 * compare with what text() gives for each key. A room's type follows from its mode name and id
 * together, whereas layout() carries the type as a value of its own.
 */
#include "mvc/vo/room/RoomSetVO.h"

#include "config/LanManager.h"
#include "config/RoomConfig.h"

namespace qm {

// --- The tables --------------------------------------------------------------------------------------------------

namespace {

struct Mode {
    std::string_view key;
    int32_t kind; // of battle
};
// The position is the mode's number, so inserting an entry in the middle would renumber those
// after it. The kind leads into `kinds`, except -1, which has no place there.
constexpr Mode modes[] = {
    // by RoomMode
    {"duikang", 9},
    {"daozhan", 9},
    {"baopo", 11},
    {"juzhan", 9},
    {"leizhan", 9},
    {"gerenjingji", 10},
    {"shengcun", 13},
    {"shouqiangzhan", 9},
    {"shenghua", 14},
    {"gerenjingji_juji", 10},
    {"gerenjingji_shouqiang", 10},
    {"shuangrenzhan", 15},
    {"shuangrenzhan_shouqiang", 15},
    {"shuangrenzhan_dao", 15},
    {"evilVariability", -1},
};

// Kinds are numbered from here: kind 11 is place 2 of the table below, "baopozhandou".
constexpr int32_t firstKind = 9;
constexpr std::string_view kinds[] = {"duikangzhandou", "gerenjingjizhandou", "baopozhandou", "pvezhandou",
                                      "pveshengcun",    "pveshenghua",        "pkzhandou"};

constexpr std::string_view winRules[] = {"kill", "time", "round", "PSEasy", "PSNormal", "PSHard"};

template <class Table>
bool holds(const Table& table, int32_t index) {
    // The sign is tested before the cast, which would turn a negative index into a huge one.
    return index >= 0 && static_cast<size_t>(index) < std::size(table);
}

/// The place whose text is shown so.
template <class Table, class Key>
int32_t indexOfShown(const Table& table, std::string_view shown, Key keyOf) {
    // If two keys show the same text, the lower place wins.
    for (size_t i = 0; i < std::size(table); ++i)
        if (text(keyOf(table[i])) == shown) return static_cast<int32_t>(i);
    return -1;
}

} // namespace

// --- Modes -------------------------------------------------------------------------------------------------------

std::string RoomSetVO::modeNameId(int32_t id) { return holds(modes, id) ? std::string(modes[id].key) : ""; }
std::string RoomSetVO::modeNameByIndex(int32_t id) { return holds(modes, id) ? text(modes[id].key) : ""; }
int32_t RoomSetVO::modeKeyIndex(int32_t id) { return holds(modes, id) ? id : -1; }
int32_t RoomSetVO::modeNameIndex(std::string_view text) {
    return indexOfShown(modes, text, [](const Mode& mode) { return mode.key; });
}
// An unknown text becomes -1, which fails the range check and so ends as "".
std::string RoomSetVO::modeNameKey(std::string_view text) { return modeNameId(modeNameIndex(text)); }

std::string RoomSetVO::weaponByModeId(int32_t modeId) {
    // The variant is named separately because its kind of -1 would give "".
    return modeId == RoomMode::INFECTION_VARIANT ? lang("pvebianyi") : weaponByIndex(weaponIdByModeId(modeId));
}
int32_t RoomSetVO::weaponIdByModeId(int32_t modeId) { return holds(modes, modeId) ? modes[modeId].kind : -1; }
std::string RoomSetVO::weaponByIndex(int32_t kind) {
    return holds(kinds, kind - firstKind) ? text(kinds[kind - firstKind]) : "";
}
// The reverse of weaponByIndex(): place 4 comes back as kind 13.
int32_t RoomSetVO::weaponByName(std::string_view text) {
    const int32_t place = indexOfShown(kinds, text, [](std::string_view key) { return key; });
    return place < 0 ? -1 : place + firstKind;
}

// Takes the shown text, not the key, and needs `modeId` set already. The infection name gives
// SURVIVE_TYPE with id SURVIVAL but EVIL_TYPE with INFECTION; the survival name with INFECTION
// stays NORMAL_TYPE.
void RoomSetVO::setModeName(std::string name) {
    modeName_ = std::move(name);
    // Resets the type first, so that one left from an earlier mode doesn't survive a change to an
    // ordinary one.
    modeType = NORMAL_TYPE;
    const bool isInfection = modeName_ == text("shenghua"), isSurvival = modeName_ == text("shengcun");
    if ((isInfection || isSurvival) && modeId == RoomMode::SURVIVAL) modeType = SURVIVE_TYPE;
    if (isInfection && modeId == RoomMode::INFECTION) modeType = EVIL_TYPE;
    if ((isInfection || isSurvival || modeName_ == text("evilVariability")) && modeId == RoomMode::INFECTION_VARIANT)
        modeType = EVIL_TYPE;
}
bool RoomSetVO::isSingle() const { return isPersonal(modeId); }

// --- Win rules ---------------------------------------------------------------------------------------------------

std::string RoomSetVO::winRuleKey(int32_t index) { return holds(winRules, index) ? std::string(winRules[index]) : ""; }
std::string RoomSetVO::winRuleByIndex(int32_t index) {
    return holds(winRules, index) ? text("rule_" + winRuleKey(index)) : "";
}
int32_t RoomSetVO::winRuleIndex(std::string_view text) {
    // The prefix must match the one in winRuleByIndex(), or shown rules would no longer be found.
    return indexOfShown(winRules, text, [](std::string_view key) { return "rule_" + std::string(key); });
}

// --- For the logic worker ----------------------------------------------------------------------------------------

void RoomSetVO::layout(ByteForm& form) {
    // The name is coded directly, without setModeName(), since `modeId` comes last; `modeType`
    // therefore travels as well.
    form.i8(birthTime).utf(modeName_).i8(playerNum).i8(invincibleTime).utf(winRule).u32(winTarget).u32(totalTime);
    // A map travels as its key, "" for none, and is looked up again only when reading.
    std::string mapKey = map ? map->key : "";
    form.utf(mapKey);
    if (form.reading()) map = RoomConfig::instance().maps.getValue(mapKey);
    form.utf(roomName).utf(pwd).i8(roomState).utf(ownerName).flag(isAdd).i8(currentPlayerNum);
    form.i8(modeType).i8(isBalanceOpen).i8(modeId);
}

} // namespace qm
