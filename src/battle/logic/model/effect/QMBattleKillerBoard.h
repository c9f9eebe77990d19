#pragma once
#include "platform/core/Ref.h"

#include <string>

class Material;
class Sprite3D;

namespace qm {

class QMBattleNetPlayer;

/// Marks the local player's killer for five seconds. In free-for-all battles it also marks the leading player.
class QMBattleKillerBoard : public Object {
public:
    QMBattleKillerBoard();
    void init();
    void dispose();

    void show(const std::string& killerXid);
    void hide();
    void update(double deltaTime);
    void showAce();
    void hideAce();
    void setShowACE(bool show);
    bool isOver(const std::string& xid) const { return !xid.empty() && killerXid_ == xid; }
    void onResize() {}

    // Each is called when the render thread has created the mark's texture.
    static void setKillerTexture(int32_t textureID);
    static void setAceTexture(int32_t textureID);

private:
    Ref<QMBattleNetPlayer> leader() const; // null while the local player leads or nobody has killed

    Ref<Sprite3D> killer_, ace_;
    bool showACE_ = false;
    std::string killerXid_;
    double showTime_ = 0;
};

} // namespace qm
