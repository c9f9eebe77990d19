#pragma once
#include "platform/display/tree/Sprite.h"

namespace qm {

/// A point of the ladder's curve. Shows its score while the pointer is on it.
class LadderDetailCurvePointer : public Sprite {
public:
    explicit LadderDetailCurvePointer(double radius);
    void setTips(const std::string& tips);
    void destory();

private:
    void onOver();
    void onOut();
    std::string tips_;
};

} // namespace qm
