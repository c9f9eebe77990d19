#include "platform/layer2d/Node2D.h"

#include "platform/layer2d/Sprite2D.h"

Ref<Sprite2D> Node2D::parent() const { return parent_.lock(); }

void Node2D::removeFromParent() {
    if (Ref<Sprite2D> from = parent()) from->removeChild(*this);
}

Matrix Node2D::matrix() const {
    double c = std::cos(rotation), s = std::sin(rotation);
    return {scaleX * c, scaleX * s, -scaleY * s, scaleY * c, x, y};
}

namespace {
/// Sets the scale of the side that makes up most of a length of the outline, so that the length comes out.
void fit(double wanted, double along, double& scaleAlong, double across, double& scaleAcross) {
    bool turned = std::abs(across) > std::abs(along) * 1e6; // a quarter turn: the other side lies here
    double& scale = turned ? scaleAcross : scaleAlong;
    double unscaled = std::abs(turned ? across : along);
    double rest = turned ? 0 : std::abs(across * scaleAcross);
    if (unscaled > 0) scale = std::max(0.0, wanted - rest) / unscaled;
}
} // namespace

void Node2D::setWidth(double width) {
    Rect own = content();
    fit(width, own.width * std::cos(rotation), scaleX, own.height * std::sin(rotation), scaleY);
}

void Node2D::setHeight(double height) {
    Rect own = content();
    fit(height, own.height * std::cos(rotation), scaleY, own.width * std::sin(rotation), scaleX);
}
