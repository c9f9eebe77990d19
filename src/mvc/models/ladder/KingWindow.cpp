/*
 * Works out from season dates and server time whether king weapons are on sale, and how many days
 * to display. now picks the season whose dates apply, then before or open turns these into a state
 * and a day count. A default KingWindow, which is OVER with 0 days, stands for every other case.
 */
#include "mvc/models/ladder/KingWindow.h"

#include "config/LadderSeasonConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerVO.h"
#include "util/DateUtil.h"

#include <algorithm>

namespace qm {

static constexpr int32_t ANNOUNCED = 9; // the sale is announced this many days before it opens

static int32_t wholeDays(double ms) { return toInt32(std::floor(ms / DateUtil::DAY)); }

static KingWindow before(const LadderSeasonVO& season, double now) {
    const double left = season.exstarttimestamp() - now;
    if (left > ANNOUNCED * DateUtil::DAY) return {};
    // A started day counts in full: 2.5 days left give 3. Exactly 9 days would give 10, hence the
    // limit.
    return {KingWindow::BEFORE, std::min(wholeDays(left) + 1, ANNOUNCED)};
}

static bool isOpen(const LadderSeasonVO& season, double now) {
    // The end itself is excluded, so at that moment the sale is already closed.
    return season.exstarttimestamp() <= now && now < season.exendtimestamp();
}
static KingWindow open(const LadderSeasonVO& season, double now) {
    const double end = season.exendtimestamp();
    // At the opening of a 7-day sale the sum is 7 + 1, so it is limited to the sale's length of 7.
    // In the last hour it gives 1.
    return {KingWindow::OPEN, std::min(wholeDays(end - now) + 1, wholeDays(end - season.exstarttimestamp()))};
}

/// King weapons are sold after their season has ended, so the dates of the previous season are checked first, if any.
KingWindow KingWindow::now() {
    const int32_t season = QMGameEngine::s().chaPlayer->ladderSeason;
    const double now = QMGameEngine::s().serverTime;
    const Ref<LadderSeasonVO> current = LadderSeasonConfig::getVO(season);
    if (!current) return {};
    if (const Ref<LadderSeasonVO> last = LadderSeasonConfig::getVO(season - 1)) {
        if (isOpen(*last, now)) return open(*last, now);
        // The current season's sale is announced only after the previous one has closed.
        const bool between = last->exendtimestamp() <= now && now < current->exstarttimestamp();
        return between ? before(*current, now) : KingWindow{};
    }
    if (now < current->exstarttimestamp()) return before(*current, now);
    if (isOpen(*current, now)) return open(*current, now);
    // Reached only when there is no previous season and the current season's sale has closed.
    const Ref<LadderSeasonVO> next = LadderSeasonConfig::getVO(season + 1);
    return next ? before(*next, now) : KingWindow{};
}

} // namespace qm
