#pragma once
#include "battle/logic/controller/BoxStock.h"
#include "battle/logic/controller/QMBattleController.h"

#include <cstdint>

namespace qm {

class QMBattleEvilBox;
struct BattlePickUpBoxRe;
struct EvilBoxSync;

/// Supply boxes that only the infection mode has. Never created, as no message brings such boxes: the mode's boxes are
/// ordinary ones, which `QMBattleBoxController` handles.
class QMBattleEvilBoxController : public QMBattleController {
public:
    QMBattleEvilBoxController();
    ~QMBattleEvilBoxController() override;
    void init();
    void update(double deltaTime);
    void dispose();
    void requestPickUpEvilBox(int32_t id);

    // --- From the server -----------------------------------------------------------------------------------------
    void handleEvilBoxSync(const Ref<EvilBoxSync>& data);
    void handlePickUpRe(const Ref<BattlePickUpBoxRe>& reply);

private:
    void addBox(int32_t id, int32_t x, int32_t y, int32_t z);

    BoxStock<QMBattleEvilBox> _boxes;
};

} // namespace qm
