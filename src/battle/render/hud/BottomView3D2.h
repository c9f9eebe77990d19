#pragma once
#include "battle/render/hud/OverlayUIItem.h"

#include <deque>
#include <map>
#include <string>

class Texture2D;

namespace qm {

/// The bar at the bottom: a strip with health, armour and ammunition, and the player's kills above the strip. The
/// origin is the left end of the strip's centre line.
class BottomView3D2 : public OverlayUIItem {
public:
    // Kinds of kill icons.
    static constexpr int32_t NORMAL_HEAD_SHOT = 1, CROSS_HEAD_SHOT = 2, GOLDEN_HEAD_SHOT = 3, KILL_COUNT = 4, KILL = 5,
                             KILL_EVIL = 6, REVENGE = 7;
    // How long a kill icon shows, and how long it fades at the end of that time, in ms.
    static constexpr double MAX_ANIME_LIFE = 3000, DISAPPEAR_TIME = 400;

    void initResource() override;
    void start() override;
    void update() override;
    void render() override;
    void resize() override;

    double bottomHeight() const; // height of the strip

    void updateHP(int32_t hp, int32_t armor, int32_t maxHp, int32_t maxArmor);
    void setHealTime(double seconds);
    void updateBullets(int32_t bullet, int32_t capacity);
    void updateAmmoWeapon(int32_t weapon); // an unknown weapon leaves the name as it is
    void updateAce(bool ace, bool grey);
    void updateIcon(int32_t status, int32_t jishacishu, bool isRevenge);
    void addKillCount(const std::string& killer, const std::string& dead, const std::string& type);
    virtual void changeTo(int32_t /*characterType*/) {}

    virtual void updateMoney(int32_t /*money*/) {} // survival only

    // --- Infection and mutation only -----------------------------------------------------------------------------
    virtual void setCollideWall(bool /*on*/) {}
    virtual void addSkill(const std::string& /*skillName*/, double /*cdSeconds*/) {}
    virtual void startCoolDown(double /*seconds*/) {}
    virtual void setHumanLevel(double /*level*/) {}
    virtual void setLastTime(int32_t /*time*/) {}
    virtual void setDamagePercentage(double /*share*/) {} // mutation only

protected:
    // --- What `render` is made of --------------------------------------------------------------------------------
    void renderStrip(); // the strip with health and armour
    void renderWeapon();
    void renderKills();

    virtual double aceLine() const { return -half(); } // y of the ace mark's lower edge

    static Ref<Image2D> picture(const std::string& name);
    double half() const; // half the strip's height, rounded down
    Images _smallDigits;
    Ref<BitmapText> _weaponName;
    double _healLife = 500, _healV = 0.225; // how long (ms) and how fast (pixels a ms) a healing picture rises

private:
    void placeKillMarks();
    void updateKillIcon();
    void updateHeal();
    void renderKillMarks();
    void renderHeal();
    Ref<Image2D> killIcon(int32_t kind, int32_t count) const;

    Ref<Image2D> _background, _healthIcon, _armorIcon, _aceGold, _aceGray;
    Images _midDigits;
    int32_t _hp = 0, _maxHp = 0, _armor = 0, _maxArmor = 0, _bullet = 0, _capacity = 0;
    enum class Ace { none, gold, grey } _ace = Ace::none;

    int32_t _status = 0;
    std::map<int32_t, Ref<Image2D>> _killIcons; // by kind
    Images _killCounts;                         // for streaks of 1 to 6 kills
    Ref<Image2D> _killIcon;
    double _killIconLife = -1;

    std::map<std::string, Ref<Image2D>, std::less<>> _killMarks; // by kill type
    Ref<Image2D> _killMark, _tenMark;                            // marks for all other kill types, and for ten kills
    std::deque<std::string> _killCountArray;                     // kill types, oldest first

    struct Rising {
        double x, y, scale, life;
    };
    std::vector<Rising> _rising;
    Ref<Image2D> _heal, _healGlow;
    double _healTotalTime = 0, _healTime = 0, _bornRate = 0;
};

} // namespace qm
