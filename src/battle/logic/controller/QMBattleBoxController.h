#pragma once
#include "battle/logic/controller/BoxStock.h"

namespace qm {

class QMBattleBox;
struct BattleBoxSync;
struct BattlePickUpBoxRe;

/// The supply boxes on the map, which the server places and players pick up.
class QMBattleBoxController : public Object {
public:
    QMBattleBoxController();
    ~QMBattleBoxController() override;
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

    // --- From the server -----------------------------------------------------------------------------------------
    void handleBoxSync(const Ref<BattleBoxSync>& bs);
    void handlePickUpRe(const Ref<BattlePickUpBoxRe>& pr);

private:
    BoxStock<QMBattleBox> _boxes;
};

} // namespace qm
