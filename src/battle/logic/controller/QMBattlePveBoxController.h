#pragma once
#include "battle/logic/controller/QMBattleController.h"

#include <vector>

namespace qm {

class QMBattlePveBox;
struct PveBoxDrop;
struct PveBoxSync;
struct PvePickUpBoxRe;

/// What monsters drop.
class QMBattlePveBoxController : public QMBattleController {
public:
    void init();
    void update(double deltaTime);
    void dispose();
    void requestPickUpPveBox(int32_t id);

    // --- from the server
    void handlePveBoxDrop(const Ref<PveBoxDrop>& message);
    void handlePvePickUpBoxRe(const Ref<PvePickUpBoxRe>& message);
    void handlePveBoxSync(const Ref<PveBoxSync>& message);

private:
    void addBox(int32_t id, int32_t type, double x, double y, double z);
    void removeBox(int32_t id);
    void clearBoxes();

    std::vector<Ref<QMBattlePveBox>> _boxesPool, _boxes; // idle, on the map
};

} // namespace qm
