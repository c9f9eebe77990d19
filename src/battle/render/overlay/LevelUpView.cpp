/*
 * Draws a fixed table over a background picture: one row per ability, with its level and its
 * price. Nothing is updated afterwards, so other levels need a new view.
 */
#include "battle/render/overlay/LevelUpView.h"

#include "constants/ClassConstants.h"
#include "loading/LoadManager.h"
#include "platform/display/tree/Picture.h"
#include "uikit/display/label/VLabel.h"

namespace qm::battleOverlay {

LevelUpView::LevelUpView(int32_t fireRateLevel, int32_t attackAddLevel, int32_t reloadSpeedLevel,
                         int32_t moveSpeedLevel, int32_t) {
    constexpr int32_t price = 400;
    constexpr double levelX = 150, priceX = 220;
    add(make<Picture>(
        LoadManager::getBitmapByClass("ui", std::string(ClassConstants::BATTLE_SC_LEVEL_UP_BG), "resUI")));
    auto write = [this](const std::string& text, double x, double y) {
        auto label = make<VLabel>(0, 0, 14, 0xB0C2C1, text);
        label->setPosition(x, y);
        add(label);
    };
    // The order and heights of the rows. The unnamed fifth argument has none.
    const std::pair<int32_t, double> rows[] = {
        {fireRateLevel, 43}, {attackAddLevel, 74}, {reloadSpeedLevel, 104}, {moveSpeedLevel, 134}};
    for (const auto& [level, y] : rows) {
        write("LV" + toText(level), levelX, y);
        // The price grows with the level: level 3 shows "LV3" and 1200.
        write(toText(level * price), priceX, y);
    }
    setEnable(false);
}

} // namespace qm::battleOverlay
