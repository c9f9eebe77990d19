#pragma once
#include "platform/core/Ref.h"

#include <string>

class Material;
class Sprite3D;

namespace qm {

class QMBattleNetPlayer;

/// Shows for five seconds who has killed the local player; where everybody fights for himself, also who leads.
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

    // The render side has drawn them.
    static void setKillerTexture(int32_t textureID);
    static void setAceTexture(int32_t textureID);

private:
    Ref<QMBattleNetPlayer> leader() const; // none while the local player leads

    Ref<Sprite3D> killer_, ace_;
    bool showACE_ = false;
    std::string killerXid_;
    double showTime_ = 0;
};

} // namespace qm
