#pragma once
#include "platform/core/PerWorker.h"

#include <map>
#include <vector>

namespace qm {

class QMBattleBox;
struct BattleBoxSync;
struct BattlePickUpBoxRe;

/// The boxes to pick up, as the server lays them out.
class QMBattleBoxController : public Object {
public:
    void init() {}
    void update(double deltaTime);
    void dispose() { clearBoxes(); }

    Ref<QMBattleBox> createBox(int32_t id, int32_t type);
    void destroyBox(const Ref<QMBattleBox>& box);
    Ref<QMBattleBox> getBoxByID(int32_t id) const;
    void destroyBoxByID(int32_t id);
    void clearBoxes();
    void requestPickUp(int32_t id);
    void updateBoxView();

    // --- from the server
    void handleBoxSync(const Ref<BattleBoxSync>& bs);
    void handlePickUpRe(const Ref<BattlePickUpBoxRe>& pr);

private:
    struct Pool {
        std::map<int32_t, std::vector<Ref<QMBattleBox>>> idle; // by type
    };
    std::vector<Ref<QMBattleBox>> _boxes;
};

} // namespace qm
