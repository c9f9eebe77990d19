/*
 * Declares the controller that mirrors the server's boxes: messages from the server change what is
 * shown, while the client itself only asks to pick a box up.
 */
#pragma once
#include "battle/logic/controller/BoxStock.h"
#include "battle/logic/controller/QMBattleController.h"

namespace qm {

class QMBattlePveBox;
struct PveBoxDrop;
struct PveBoxSync;
struct PvePickUpBoxRe;

/// The boxes that monsters drop.
class QMBattlePveBoxController : public QMBattleController {
public:
    // Types are numbered from 1 up to and including this; init() stocks idle boxes for each.
    static constexpr int32_t BOX_TYPE_COUNT = 5;

    QMBattlePveBoxController();
    ~QMBattlePveBoxController() override;
    void init();
    void update(double deltaTime);
    void dispose();
    void requestPickUpPveBox(int32_t id);
    void clearPveBox();

    // --- From the server -----------------------------------------------------------------------------------------
    void handlePveBoxDrop(const Ref<PveBoxDrop>& data);
    void handlePvePickUpBoxRe(const Ref<PvePickUpBoxRe>& data);
    void handlePveBoxSync(const Ref<PveBoxSync>& data);

private:
    // Ignores an id already on show.
    void addPveBox(int32_t id, int32_t type, int32_t x, int32_t y, int32_t z);

    BoxStock<QMBattlePveBox> _boxes;
};

} // namespace qm
