/*
 * Fills one row of the room's list from a player's battle entry: level picture, name, host mark,
 * membership and state. `setUserData` does the work in one pass, with `shownState` reducing the
 * entry's status to one of the row's own states. Each part is also reset when it doesn't apply, so
 * a row can be given another player.
 */
#include "mvc/ui/mobileRoom/PlayerItem.h"

#include "config/LanManager.h"
#include "config/vip/VipAdvanceConfig.h"
#include "loading/LoadManager.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/VipVO.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/utils/TextFieldUtil.h"

namespace qm {

RECORD_TABLE(PlayerItem)

namespace {

/// The state to show for a player. The host is always ready, so nothing is shown for him until he fights.
int32_t shownState(const PlayerBattleVO& player) {
    switch (player.status) {
    case PlayerBattleVO::UNPREPARED: return player.isHost ? PlayerItem::STATE_NONE : PlayerItem::STATE_UNREADY;
    case PlayerBattleVO::PREPARED: return player.isHost ? PlayerItem::STATE_NONE : PlayerItem::STATE_READY;
    case PlayerBattleVO::INBATTLE:
    // Status 3 is shown like `INBATTLE`, for the host too.
    case 3: return PlayerItem::STATE_IN_GAME;
    default: return PlayerItem::STATE_NONE;
    }
}

} // namespace

void PlayerItem::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const Ref<PlayerBattleVO> entry = data.as<PlayerBattleVO>();
    if (!entry) return;
    const PlayerVO& player = *entry->player;
    showMembership(player);
    levelPic->addBmp(LoadManager::getBmp(player.rankClass()));
    userName->setText(player.name);
    // Measures the text now in the field, so it must follow `setText`.
    TextFieldUtil::truncateToFit(userName);
    roomOwner->setText(entry->isHost ? "房主" : "");
    showState(shownState(*entry));
}

void PlayerItem::showMembership(const PlayerVO& player) {
    uint32_t colour = 0xFFFFFF;
    Ref<Bitmap> icon;
    // Both numbers must be above 0; otherwise the name is white and the icon is cleared. If no
    // tier is found, the name stays white, but the icon is still looked up.
    if (player.vipLevel() > 0 && player.vipAdvance() > 0) {
        if (const auto tier = VipAdvanceConfig::getVO(player.vipAdvance())) colour = tier->colornicheng;
        icon = VipVO::getVipIcon(player.vipLevel(), player.vipAdvance());
    }
    userName->setColour(colour);
    if (icon) vipPic->addBmp(make<Picture>(icon));
    else vipPic->clear();
}

void PlayerItem::showState(int32_t state) {
    // Indexed by the state: a guest who is `PREPARED` has `STATE_READY`, 1, and gets "ready_stat".
    // `STATE_NONE` is 3, just past the end, so it has to be handled before the lookup.
    constexpr struct {
        const char* key;
        uint32_t colour;
    } states[] = {{"equip_stat", 0xF6A0A0}, {"ready_stat", 0xA7C78F}, {"inbtl_stat", 0xF1E084}};
    if (state == STATE_NONE) return userState->setText("");
    userState->setText(text(states[state].key));
    userState->setColour(states[state].colour);
}

} // namespace qm
