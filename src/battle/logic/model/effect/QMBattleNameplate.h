#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <string>

class Node3D;
class Sprite3D;

namespace qm {

/// A sign that floats above a place or a character. `init` must be called first. `update` makes the sign follow
/// `attachObject`.
class QMBattleNameplate : public Object {
public:
    virtual void init();
    virtual void update(double deltaTime);
    virtual void dispose();
    /// Scales the sign by `dis` / 1000. With the distance from the camera as `dis`, it always looks equally large.
    virtual void resize(double dis);

    double x() const { return x_; }
    double y() const { return y_; }
    double z() const { return z_; }
    void setX(double x);
    void setY(double y);
    void setZ(double z);
    void setOriginX(double x);
    void setOriginY(double y);
    void setMaterial(const std::string& name); // `name`: name of an effect texture
    const std::string& align() const { return align_; }
    void setAlign(const std::string& align); // "left" or "center"
    bool alwayOnTop() const;
    void setAlwayOnTop(bool onTop);
    void setPerspectiveScale(bool scale);

    double spriteWidth = 128, spriteHeight = 32; // applied by the next `init` or `resize`
    Ref<Node3D> attachObject;                    // the node to follow; null: it stays at x, y, z
    Vector3 offset;

protected:
    static constexpr double referenceDistance = 1000, resizeRatio = 0.8;
    Vector3 place() const;

    Ref<Sprite3D> sprite_;

private:
    double x_ = 0, y_ = 0, z_ = 0;
    double width_ = 128, height_ = 32;
    std::string align_ = "center";
};

} // namespace qm
