#pragma once
#include "battle/render/hud/ListItem2.h"
#include "battle/render/hud/OverlayUIItem.h"
#include "battle/render/hud/PictureSet.h"

#include <string>

namespace qm {

/// A row for one kill: its kind, the streak, the killer, the weapon and the victim. Its pictures belong to the list;
/// each may be missing.
class KillInformationItem2 : public ListItem2 {
public:
    KillInformationItem2();

    const Ref<BitmapText> killer, death;
    Ref<Image2D> weapon, killType, continuousKill;
    double life = 0;                               // ms
    void setPosition(double x, double y) override; // `x`: the right end, `y`: the middle line

protected:
    void renderImages() override;
    void renderTexts() override;
};

/// The latest kills, at the upper right. The newest is the lowest.
class KillInformationListView3D2 : public OverlayUIItem {
public:
    void initResource() override;
    void start() override;
    void resize() override;
    void update() override;
    void render() override;

    /// `killWeapon`: a weapon's id, "zisha" (suicide), "FallDead" (a fall), "0" (claws) or "paw" (a blow after a dash).
    void appendKillText(const std::string& killer, uint32_t killerTeam, const std::string& dead, uint32_t deadTeam,
                        const std::string& killWeapon, const std::string& killType, int32_t lianshaCount);

private:
    Ref<KillInformationItem2> takeItem();
    Ref<Image2D> weaponImage(const std::string& weapon) const;
    static void setName(BitmapText& text, const std::string& name, uint32_t team);

    PictureSet _images;
    std::vector<Ref<KillInformationItem2>> _items; // in the order in which they are shown; hidden items are reused
    Ref<QuadBatch> _itemImages, _itemTexts;
};

} // namespace qm
