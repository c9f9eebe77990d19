#pragma once
#include "battle/logic/controller/QMBattleController.h"
#include "platform/core/List.h"
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <map>

namespace qm {

struct PaintingRe;
class QMBattlePaint;

/// Pictures that players spray on walls. Spraying only sends a request with the player's position and view. The server
/// passes the request on to all clients, the sprayer's too, and each client finds the wall and shows the picture.
class QMBattlePaintController : public QMBattleController {
public:
    QMBattlePaintController();
    ~QMBattlePaintController() override;

    /// `first`: the first paint of a life, to which the limit doesn't apply.
    void createLocalPaint(int32_t type, int32_t belongToBid, bool first);
    void receivePaint(const Ref<PaintingRe>& data);
    void deletePaint(const List<int32_t>& arr);
    void removePaint(int32_t id) { disposePaint(id); }
    void disposePaint(int32_t id);
    void resetPaint() { ownPaints_ = 0; }
    void dispose();

    int32_t maxPaint = 1; // sprays that the local player has in a battle, or in each life of a bomb battle
    const std::map<int32_t, Ref<QMBattlePaint>>& paints() const { return paints_; }

private:
    bool canPaint() const { return ownPaints_ < maxPaint; }

    std::map<int32_t, Ref<QMBattlePaint>> paints_;
    int32_t ownPaints_ = 0;
    int32_t ownBid_ = 0;
};

} // namespace qm
