#pragma once
#include "battle/render/hud/BottomView3D2.h"
#include "constants/BattleConstants.h"

#include <map>

namespace qm {

/// Of the infection mode. A human sees the own level; an infected one a radar of humans nearby and the skill, which is a
/// button, too.
class EvilBottomView3D2 : public BottomView3D2 {
public:
    EvilBottomView3D2();

    void initResource() override;
    void start() override;
    void update() override;
    void render() override;
    void resize() override;
    void onTouch(SimpleTouch& event) override;
    std::optional<Rect> getBound() const override; // of the skill; empty without one

    void changeTo(int32_t characterType) override;
    void setCollideWall(bool on) override { _collideWall = on; }
    void addSkill(const std::string& skillName, double cdSeconds) override;
    void startCoolDown(double seconds) override;
    void setHumanLevel(double level) override { _humanLevel = level; }
    void setLastTime(int32_t) override {} // nothing shows it

protected:
    double aceLine() const override; // above the level
    virtual void renderHuman();
    virtual void renderRadar();

    int32_t _type = CharacterConstants::TYPE_HUMAN;
    bool isHuman() const { return _type == CharacterConstants::TYPE_HUMAN; }
    Ref<Image2D> _radar, _humanPoint;

private:
    void renderSkill();

    Ref<QuadBatch> _humans; // over the radar, turned as a whole
    double _radius = 0;
    Ref<Image2D> _jumpTip, _levelPlate, _levelTimes;
    Images _levels; // 0 to 9, and the highest
    double _humanLevel = 1;
    bool _collideWall = false;

    struct Skill {
        Ref<Image2D> ready, coolDown;
    };
    std::map<std::string, Skill, std::less<>> _skills; // by name
    Skill _skill;
    Ref<Sprite2D> _skillSprite;                  // uncovers the ready picture
    double _coolDownMax = 25'000, _coolDown = 0; // ms; of that time, how much has passed
};

} // namespace qm
