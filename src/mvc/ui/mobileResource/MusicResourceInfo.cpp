/*
 * Expands compact tables of folders and file names into a flat list of addresses. `add` combines
 * each folder of a row with each file that `filesOf` reads from it, and puts the root of the sound
 * group in front. The test for missing sounds and their download both use this list, so a sound
 * that isn't in the tables takes part in neither.
 */
#include "mvc/ui/mobileResource/MusicResourceInfo.h"

#include "config/ResourceUrl.h"
#include "platform/core/Text.h"

namespace qm {

namespace {

/// Every folder of `folders` holds all the files of `files`. "step1-4" stands for four files.
struct Row {
    // Both are separated by single spaces, so no folder or file name may contain one.
    const char *folders, *files;
};

// The row for two folders below shows the count: "kill1-8" gives eight files and the other words
// seven, so 15 files in each folder and 30 addresses.
constexpr Row characterSounds[] = {
    {"evil/common", "step jump land climb heartbeat heal"},
    {"evil/hulk evil/spider", "harmed kill1-8 die throw transform attack heavyattack skill"},
    {"human/common", "step1-4 jump land heartbeat"},
    {"human/female01 human/male01", "harmed breath headshot kill1-8 die"},
    {"monster/beetle monster/mummy monster/skeleton", "step attack die"},
};

// Five of the files of each folder come from "Round_Start_CT_1-5", namely "Round_Start_CT_1" to
// "Round_Start_CT_5".
constexpr Row radioSounds[] = {
    {"male female", "Bomb_Planted Fireinthehole_Grenade Fireinthehole_Flashbang Fireinthehole_Smoke Found_A_Bomb "
                    "Found_B_Bomb Round_End_Defuse Round_End_Draw Round_End_Lose Round_End_Win Round_Start_CT_1-5 "
                    "Round_Start_T_1-5 Stage_Start_Adv_CT Stage_Start_Adv_T Stage_Start_Bomb_CT Stage_Start_Bomb_T "
                    "Stage_Start_Default"},
};

constexpr Row battleCues[] = {
    {"battle/common", "golden_ace gray_ace end_tip"},   {"battle/evil", "ammosupply levelup"},
    {"battle/personal", "beam beamHuge human_healing"}, {"battle/pve", "restore_hp restore_ammo round_start upgrade"},
    {"battle/train", "alert checkpoint over"},
};

// Names such as "ric_conc-1" also have a dash before the last digit, but no 1 before the dash, so
// they stay single files.
constexpr Row weaponSounds[] = {
    {"bayonet_rifle/chongci", "deploy fire reload stab"},
    {"c4", "beep1-5 c4explode click disarm disarmed plant"},
    {"grenade/electric", "electric_black_hole explosion_end explosion_start"},
    {"grenade/evil", "explode"},
    {"grenade/flashbang grenade/regular", "bang"},
    {"machinegun/gatling machinegun/m249 machinegun/m60 machinegun/mg3 machinegun/rpk", "deploy fire reload"},
    {"melee/axe melee/bat melee/dagger melee/hammer melee/kris melee/nepal", "deploy slash stab"},
    {"others/empty_gun", "pistol rifle"},
    {"others/hit/bullet", "hit1-5 ric_conc-1 ric_conc-2 ric_metal-1 ric_metal-2"},
    {"others/hit/grenade", "explode1-3"},
    {"others/hit/knife", "hit1-4 hitwall1 hitwall2"},
    {"others/materials", "ric1-5 ric_conc-1 ric_conc-2 ric_metal-1 ric_metal-2"},
    {"pistol/colt pistol/glock pistol/shaying pistol/usp", "deploy fire reload"},
    {"rifle/acr rifle/an94 rifle/auga1 rifle/cm901 rifle/famas rifle/fn2000 rifle/m16 rifle/m4a1 rifle/qbz95 "
     "rifle/sg552 rifle/tuimopao",
     "deploy fire reload"},
    {"rifle/ak47 rifle/m4a1a", "deploy fire reload stab"},
    {"shotgun/m1887 shotgun/qichui shotgun/xm1014", "deploy fire pump reload"},
    {"sniper/awm sniper/barrett sniper/m700 sniper/rsass sniper/svd", "aim bolt deploy fire reload"},
    {"submachine/microgail submachine/mp5 submachine/mp7 submachine/p90 submachine/uzi1 submachine/vector",
     "deploy fire reload"},
};

constexpr Row uiSounds[] = {{"ui", "aniu_anxia aniu_jinguo"}};

// Ranges begin at 1 and end in a single digit. A word such as "step1-12" wouldn't count as a range
// and would be kept as it stands.
std::vector<std::string> filesOf(const Row& row) {
    std::vector<std::string> files;
    for (const std::string& word : split(row.files, " ")) {
        // For "step1-8", with 7 characters, this is 5: the dash is at 5 and the 1 at 4. For a word
        // of one character the subtraction wraps round, which is why the length is tested before
        // `dash` is used.
        const size_t dash = word.size() - 2; // in a range such as "step1-8"
        if (word.size() < 3 || word[dash] != '-' || word[dash - 1] != '1') {
            files.push_back(word);
            continue;
        }
        // `substr` drops the "1-8" and leaves "step", to which the digits '1' to '8' are added in
        // turn.
        for (char number = '1'; number <= word.back(); ++number) files.push_back(word.substr(0, dash - 1) + number);
    }
    return files;
}

// Nothing is put between `root` and the folder, so `root` must bring its own separator at the end.
template <size_t N>
void add(std::vector<std::string>& addresses, const std::string& root, const Row (&rows)[N]) {
    for (const Row& row : rows)
        for (const std::string& folder : split(row.folders, " "))
            for (const std::string& file : filesOf(row)) addresses.push_back(root + folder + "/" + file + ".mp3");
}

} // namespace

std::vector<std::string> MusicResourceInfo::getMusicResourceInfo() {
    std::vector<std::string> addresses;
    add(addresses, ResourceUrl::characterSound(), characterSounds);
    add(addresses, ResourceUrl::radioSound(), radioSounds);
    add(addresses, ResourceUrl::systemSound(), battleCues);
    add(addresses, ResourceUrl::weaponSound(), weaponSounds);
    add(addresses, ResourceUrl::systemSound(), uiSounds);
    return addresses;
}

} // namespace qm
