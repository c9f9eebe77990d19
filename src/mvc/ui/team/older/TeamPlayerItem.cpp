/*
 * Gives the older list its names for posts and tells the base class which notification opens the
 * member's menu.
 */
#include "mvc/ui/team/older/TeamPlayerItem.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

TeamPlayerItem::TeamPlayerItem(const Skin& skin) : TeamPlayerItemBase(skin, Names::SHOW_TEAM_MANAGE_VIEW) {}

// Whatever is neither `GENERAL` nor `VICE_COMMANDER` gets the leader's name, unknown numbers
// included.
std::string TeamPlayerItem::nameOf(int32_t post) {
    return lang(post == MIf::GENERAL ? "teamMember1" : post == MIf::VICE_COMMANDER ? "teamViceLeader" : "teamLeader");
}

} // namespace qm
