#pragma once
#include "battle/logic/model/object/QMBattleMapBox.h"

namespace qm {

class BoxVO;

/// A supply box that may appear in battles of any mode. Its kind is a row of the box table.
class QMBattleBox : public QMBattleMapBox {
public:
    static constexpr int32_t REQUEST_PERIOD = 3000; // milliseconds between two pick-up requests

    explicit QMBattleBox(const Ref<BoxVO>& vo);
    ~QMBattleBox() override;
    void init();
    int32_t type() const;

    void setPosition(double x, double y, double z); // a hidden box stays hidden
    void show() override;                           // it can be picked up from now on
    void update(double deltaTime) override;
    bool isPickable() const override;

protected:
    void requestPickUp() override;

private:
    const Ref<BoxVO> _vo;
    double _timer = 0; // milliseconds since the last pick-up request
};

} // namespace qm
