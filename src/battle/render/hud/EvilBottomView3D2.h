#pragma once
#include "battle/render/hud/BottomView3D2.h"
#include "constants/BattleConstants.h"

#include <map>

namespace qm {

/// The bottom bar in the infection mode. Humans see their level. The infected see a radar of the humans ahead, and
/// their skill, which is also a button.
class EvilBottomView3D2 : public BottomView3D2 {
public:
    EvilBottomView3D2();

    void initResource() override;
    void start() override;
    void update() override;
    void render() override;
    void resize() override;
    void onTouch(SimpleTouch& event) override;
    std::optional<Rect> getBound() const override; // the skill's button; empty without a skill

    void changeTo(int32_t characterType) override;
    void setCollideWall(bool on) override { _collideWall = on; }
    void addSkill(const std::string& skillName, double cdSeconds) override;
    void startCoolDown(double seconds) override;
    void setHumanLevel(double level) override { _humanLevel = level; }
    void setLastTime(int32_t) override {} // ignored: the bar doesn't show a skill's remaining time

protected:
    double aceLine() const override; // higher for humans, whose level is shown below the ace mark
    virtual void renderHuman();
    virtual void renderRadar();

    int32_t _type = CharacterConstants::TYPE_HUMAN;
    bool isHuman() const { return _type == CharacterConstants::TYPE_HUMAN; }
    Ref<Image2D> _radar, _humanPoint;

private:
    void renderSkill();

    Ref<QuadBatch> _humans; // the humans on the radar, turned together
    double _radius = 0;
    Ref<Image2D> _jumpTip, _levelPlate, _levelTimes;
    Images _levels; // digits 0 to 9, and the picture of the highest level
    double _humanLevel = 1;
    bool _collideWall = false;

    struct Skill {
        Ref<Image2D> ready, coolDown;
    };
    std::map<std::string, Skill, std::less<>> _skills; // by name
    Skill _skill;
    Ref<Sprite2D> _skillSprite;                  // the ready picture, clipped while the skill cools down
    double _coolDownMax = 25'000, _coolDown = 0; // the length of the cool-down, and how much has passed, ms
};

} // namespace qm
