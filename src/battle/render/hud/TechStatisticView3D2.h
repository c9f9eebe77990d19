#pragma once
#include "battle/render/hud/OverlayUIItem.h"
#include "battle/render/hud/PictureSet.h"
#include "platform/core/List.h"
#include "platform/core/Value.h"

#include <string>

namespace qm {

struct DamageOrKillData;
class TechStatisticListItem2;
class WeaponVO;

/// Who killed the player, and whom the player hit in the life that has just ended. Stays until it is hidden.
class TechStatisticView3D2 : public OverlayUIItem {
public:
    void initResource() override;
    void start() override;
    void resize() override;
    void update() override;
    void render() override;

    virtual void updateTechStatistic(const std::string& weaponId, const std::string& killedPlayerName, int32_t level,
                                     const List<Ref<DamageOrKillData>>& players);
    /// Survival only. `top`: the players with most points, as records with "name", "level", "point" and "weapon".
    virtual void updateTop(const List<Value>& /*top*/) {}

    // --- For its rows --------------------------------------------------------------------------------------------
    static constexpr double RIGHT = 290; // x at which numbers end
    static Ref<BitmapText> makeText();

protected:
    virtual Ref<TechStatisticListItem2> makeItem() const;
    TechStatisticListItem2& item(size_t index); // makes the row if need be, and shows it
    void hideItems(size_t from);
    Ref<Image2D> rankImage(int32_t level) const;
    void setHeader(const std::string& name, const std::string& right, int32_t level);
    Ref<BitmapText> addHeaderText(double x, double y);
    double scale() const;

    Ref<Image2D> _bgImage, _itemBgImage;
    Ref<QuadBatch> _images, _texts; // `_images` is drawn behind the weapon's picture, `_texts` in front of it
    Ref<WeaponVO> _weapon;          // may be missing
    double _itemsX = 20, _itemsY = 165, _itemsStep = 28;

private:
    void renderItems();
    PictureSet _rankImages, _weaponImages;
    Ref<Image2D> _starImage;
    Ref<BitmapText> _killer, _killerHp;
    int32_t _rank = -1;
    std::vector<Ref<TechStatisticListItem2>> _items;
};

/// A survival battle's players by their points, the first one on top.
class SurvivalTechStatisticView3D2 : public TechStatisticView3D2 {
public:
    SurvivalTechStatisticView3D2();
    void initResource() override;
    void start() override;
    void resize() override;
    void update() override;
    void render() override;
    void updateTop(const List<Value>& top) override;

protected:
    Ref<TechStatisticListItem2> makeItem() const override;

private:
    Images _places;
    Ref<BitmapText> _weaponName;
};

} // namespace qm
