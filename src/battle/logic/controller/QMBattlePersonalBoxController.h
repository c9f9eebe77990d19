/*
 * Declares the controller that turns the server's messages about dropped, picked up and
 * synchronised health packs into boxes on the map.
 */
#pragma once
#include "battle/logic/controller/BoxStock.h"
#include "battle/logic/controller/QMBattleController.h"

namespace qm {

class QMBattlePersonalBox;
struct BloodSync;
struct DiscardBloodRe;
struct PickUpBloodRe;

/// The health packs of a free-for-all battle.
class QMBattlePersonalBoxController : public QMBattleController {
public:
    QMBattlePersonalBoxController();
    ~QMBattlePersonalBoxController() override;
    void init();
    void update(double deltaTime);
    void dispose();

    // --- From the server -----------------------------------------------------------------------------------------
    void handleDiscardBloodReply(const Ref<DiscardBloodRe>& reply);
    void handlePickupBloodReply(const Ref<PickUpBloodRe>& reply);
    void handleBloodSync(const Ref<BloodSync>& data);

private:
    // Shared by a single drop and a full synchronisation; the id must be the server's, because a
    // pickup names the pack by it.
    void addBlood(int32_t id, double x, double y, double z);

    // Holds both the idle and the shown boxes.
    BoxStock<QMBattlePersonalBox> _bloods;
};

} // namespace qm
