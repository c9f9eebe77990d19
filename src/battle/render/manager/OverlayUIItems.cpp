/*
 * Maps the names of HUD items to functions that make them, and picks the variant that fits the
 * kind of battle. names() gives each item once in drawing order; make() takes such a name, turns
 * the fight and battle types into prefixes and searches `classes` from the most specific name to
 * the plain one. controls() is a separate list without variants. The tables are compile-time
 * constants, so the calls share no changing state and need no order.
 */
#include "battle/render/manager/OverlayUIItems.h"

#include "battle/render/hud/AimCrossView3D2.h"
#include "battle/render/hud/AttackSourceView3D2.h"
#include "battle/render/hud/BianyiBottomView3D2.h"
#include "battle/render/hud/BombView3D2.h"
#include "battle/render/hud/BottomView3D2.h"
#include "battle/render/hud/BottomWeaponView3D2.h"
#include "battle/render/hud/ChangeTypeView3D2.h"
#include "battle/render/hud/controls/changeWeapon.h"
#include "battle/render/hud/controls/DirectShow3D2.h"
#include "battle/render/hud/controls/JumpButton.h"
#include "battle/render/hud/controls/TouchButtons.h"
#include "battle/render/hud/DamageShowView3D2.h"
#include "battle/render/hud/EffectView3D2.h"
#include "battle/render/hud/FlashbangView3D2.h"
#include "battle/render/hud/FullScreenTextView3D2.h"
#include "battle/render/hud/KillInformationListView3D2.h"
#include "battle/render/hud/PlayerListVariants.h"
#include "battle/render/hud/PlayerRankView3D2.h"
#include "battle/render/hud/ProgressBarView3D2.h"
#include "battle/render/hud/RadarView3D2.h"
#include "battle/render/hud/ScoreBoardVariants.h"
#include "battle/render/hud/SniperAimCrossView3D2.h"
#include "battle/render/hud/SurvivalBottomView3D2.h"
#include "battle/render/hud/TacticsMapView3D2.h"
#include "battle/render/hud/TechStatisticView3D2.h"
#include "battle/render/manager/QMBattleInfoManager.h"

namespace qm {

namespace {

// Gives the makers of different classes one common signature, so that their addresses fit the
// function pointers in the tables.
template <class Item>
Ref<IOverlayUIItem> makeItem() {
    return ::make<Item>();
}

/// A class of the HUD. `item`: the HUD item that the class implements. `name`: the same as `item`, or with a kind of
/// battle before it, as in "BombRadar", if the class serves only that kind. The table is in drawing order, the lowest
/// item first.
struct ItemClass {
    std::string_view item, name;
    Ref<IOverlayUIItem> (*make)();
};
// Builds the name and the class from one word: ITEM("Radar", BombRadar) becomes "Radar",
// "BombRadar" and the maker of BombRadarView3D2. A misspelt name therefore fails to compile.
#define ITEM(item, name) {item, #name, &makeItem<name##View3D2>}
// Keep the rows of one item together: names() compares a row only with the last name it kept, so a
// split group would list its item twice.
constexpr ItemClass classes[] = {
    ITEM("Flashbang", Flashbang),
    ITEM("Radar", Radar),
    ITEM("Radar", BombRadar),
    ITEM("Radar", EvilRadar),
    ITEM("Radar", BianyiRadar),
    ITEM("Bottom", Bottom),
    ITEM("Bottom", SurvivalBottom),
    ITEM("Bottom", EvilBottom),
    ITEM("Bottom", BianyiBottom),
    ITEM("BottomWeapon", BottomWeapon),
    ITEM("ScoreBoard", ScoreBoard),
    ITEM("ScoreBoard", TrainScoreBoard),
    ITEM("ScoreBoard", GerenScoreBoard),
    ITEM("ScoreBoard", EvilScoreBoard),
    ITEM("ScoreBoard", BianyiScoreBoard),
    ITEM("ScoreBoard", SurvivalScoreBoard),
    ITEM("KillInformationList", KillInformationList),
    ITEM("AimCross", AimCross),
    ITEM("AttackSource", AttackSource),
    ITEM("AttackSource", GerenAttackSource),
    ITEM("SniperAimCross", SniperAimCross),
    ITEM("ProgressBar", ProgressBar),
    ITEM("Bomb", Bomb),
    ITEM("Bomb", BombBomb),
    ITEM("PlayerList", PlayerList),
    ITEM("PlayerList", TeamBattlePlayerList),
    ITEM("PlayerList", LadderPlayerList),
    ITEM("PlayerList", RaceAdversarialPlayerList),
    ITEM("PlayerList", ChallengePlayerList),
    ITEM("PlayerList", GerenPlayerList),
    ITEM("PlayerList", SurvivalPlayerList),
    ITEM("PlayerList", EvilPlayerList),
    ITEM("PlayerList", BianyiPlayerList),
    ITEM("PlayerRank", PlayerRank),
    ITEM("PlayerRank", RaceAdversarialPlayerRank),
    ITEM("TechStatistic", TechStatistic),
    ITEM("TechStatistic", SurvivalTechStatistic),
    ITEM("FullScreenText", FullScreenText),
    ITEM("FullScreenText", RaceAdversarialFullScreenText),
    ITEM("FullScreenText", BianyiFullScreenText),
    ITEM("TacticsMap", TacticsMap),
    ITEM("TacticsMap", BombTacticsMap),
    ITEM("TacticsMap", EvilTacticsMap),
    ITEM("TacticsMap", BianyiTacticsMap),
    ITEM("Effect", Effect),
    ITEM("ChangeType", ChangeType),
    ITEM("DamageShow", DamageShow),
};
#undef ITEM

struct Prefix {
    int32_t type;
    const char* prefix;
};
constexpr Prefix fightPrefixes[] = {{0, "Single"}, {1, "Team"}, {2, "Ladder"}, {3, "Race"}, {4, "TeamBattle"}};

using Info = QMBattleInfoManager;
// Types may share a prefix, as the three with "Geren" do, and then get the same variants. A prefix
// without a row of its own, such as "Pistol", does no harm: the search goes on to the plain item.
constexpr Prefix battlePrefixes[] = {
    {Info::BATTLE_UNKNOWN, ""},
    {Info::BATTLE_TRAIN, "Train"},
    {Info::BATTLE_ROBOT, "Robot"},
    {Info::BATTLE_CHALLENGE, "Challenge"},
    {Info::BATTLE_ADVERSARIAL, "Adversarial"},
    {Info::BATTLE_MELEE, "Melee"},
    {Info::BATTLE_BOMB, "Bomb"},
    {Info::BATTLE_SNIPER, "Sniper"},
    {Info::BATTLE_GRENADE, "Grenade"},
    {Info::BATTLE_GEREN, "Geren"},
    {Info::BATTLE_SURVIVAL, "Survival"},
    {Info::BATTLE_PISTOL, "Pistol"},
    {Info::BATTLE_EVIL, "Evil"},
    {Info::BATTLE_GRJJ, "Geren"},
    {Info::BATTLE_GRSQ, "Geren"},
    {Info::BATTLE_DOUBLE_SQ, "Double"},
    {Info::BATTLE_DOUBLE_DAO, "Double"},
    {Info::BATTLE_BIANYI, "Bianyi"},
};
// Null means that the type isn't in the table, which differs from the empty prefix of
// BATTLE_UNKNOWN. make() tests for null before it builds a string from the result.
const char* prefixOf(std::span<const Prefix> table, int32_t type) {
    const auto found = std::ranges::find(table, type, &Prefix::type);
    return found == table.end() ? nullptr : found->prefix;
}

} // namespace

std::span<const std::string_view> OverlayUIItems::names() {
    struct Names {
        // Room for the largest case, in which each row is an item of its own; `count` tells how
        // much is used.
        std::array<std::string_view, std::size(classes)> names;
        size_t count = 0;
    };
    // Computed at compile time and static, so the returned span stays valid after the call.
    static constexpr Names items = [] {
        Names found{};
        // The four "Radar" rows in a row add "Radar" once, after "Flashbang" and before "Bottom".
        for (const ItemClass& entry : classes)
            if (found.count == 0 || found.names[found.count - 1] != entry.item) found.names[found.count++] = entry.item;
        return found;
    }();
    return std::span(items.names).first(items.count);
}

// For "PlayerList" with fight type 3 and BATTLE_ADVERSARIAL the first search finds
// "RaceAdversarialPlayerList". For "Radar" with type 3 and BATTLE_BOMB, "RaceBombRadar" and
// "RaceRadar" don't exist, so the third search finds "BombRadar".
Ref<IOverlayUIItem> OverlayUIItems::make(std::string_view name, int32_t fightType, int32_t battleType) {
    const char *fight = prefixOf(fightPrefixes, fightType), *battle = prefixOf(battlePrefixes, battleType);
    auto find = [name](std::string prefix) {
        // The item is compared too, so a variant can't be requested by its full name: "BombRadar"
        // is no item and gives an empty result.
        const auto found = std::ranges::find_if(classes, [name, wanted = prefix.append(name)](const ItemClass& entry) {
            return entry.item == name && entry.name == wanted;
        });
        return found == std::end(classes) ? Ref<IOverlayUIItem>() : found->make();
    };
    Ref<IOverlayUIItem> item;
    if (fight && battle) item = find(std::string(fight) + battle);
    // The fight type goes before the battle type: if both have a variant of the item but no
    // combined one exists, the fight's variant wins.
    if (!item && fight) item = find(fight);
    if (!item && battle) item = find(battle);
    // The plain class comes last and serves battles without a variant. The result is empty only
    // for a name that is no item.
    return item ? item : find("");
}

std::span<const OverlayUIItems::Control> OverlayUIItems::controls() {
    // Written out without the macro, because these class names don't follow its pattern: some have
    // no suffix, others a different one.
    static constexpr Control controls[] = {
        {"DirectShow", Half::none, &makeItem<DirectShow3D2>},
        {"BagButton", Half::right, &makeItem<BagButton>},
        {"StaticButton", Half::right, &makeItem<StaticButton>},
        {"MapButton", Half::right, &makeItem<MapButton>},
        {"EscButton", Half::right, &makeItem<EscButton>},
        {"changeWeapon", Half::right, &makeItem<changeWeapon>},
        {"JumpButton", Half::right, &makeItem<JumpButton>},
        {"ReloadBullets", Half::left, &makeItem<ReloadBullets>},
        {"rightMouseStrick", Half::right, &makeItem<rightMouseStrick>},
    };
    return controls;
}

} // namespace qm
