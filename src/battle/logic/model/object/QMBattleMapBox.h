#pragma once
#include "platform/core/Ref.h"

#include <string>

class Skin;

namespace qm {

/// The base of all boxes on the map: a slowly rotating model. While the local player is near, the box sends pick-up
/// requests to the server, until the answer removes it.
class QMBattleMapBox : public Object {
public:
    static constexpr double ROTATE_SPEED = 0.002; // radians per millisecond
    static constexpr double PICK_DISTANCE = 150;

    ~QMBattleMapBox() override;
    void dispose();

    void setPosition(int32_t x, int32_t y, int32_t z); // also shows the box
    virtual void show();
    void hide();
    virtual void update(double deltaTime);
    virtual bool isPickable() const = 0;

    int32_t id = 0; // the server's id; a reused box gets a new one
    Ref<Skin> model;

protected:
    explicit QMBattleMapBox(int32_t id) : id(id) {}
    virtual void requestPickUp() = 0;
    void initModel(const std::string& name, bool last = false); // `last`: use the last mesh of the model, not the first
    bool localPlayerWithin(double distance) const;
    static bool localPlayerAlive();
};

} // namespace qm
