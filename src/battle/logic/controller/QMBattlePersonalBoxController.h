#pragma once
#include "battle/logic/controller/QMBattleController.h"

#include <vector>

namespace qm {

class QMBattlePersonalBox;
struct BloodSync;
struct DiscardBloodRe;
struct PickUpBloodRe;

/// The blood packs of a free-for-all battle.
class QMBattlePersonalBoxController : public QMBattleController {
public:
    void init();
    void update(double deltaTime);
    void dispose();

    // --- from the server
    void handleDiscardBloodReply(const Ref<DiscardBloodRe>& reply);
    void handlePickupBloodReply(const Ref<PickUpBloodRe>& reply);
    void handleBloodSync(const Ref<BloodSync>& data);

private:
    void addBlood(int32_t id, double x, double y, double z);
    void removeBlood(int32_t id);
    void clearBlood();

    std::vector<Ref<QMBattlePersonalBox>> _bloodsPool, _bloods; // idle, on the map
};

} // namespace qm
