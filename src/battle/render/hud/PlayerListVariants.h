#pragma once
#include "battle/render/hud/PlayerListItem2.h"
#include "battle/render/hud/PlayerListView3D2.h"

namespace qm {

class LadderProgressBar2;

/// The player list of a battle in which everyone fights for himself.
class GerenPlayerListView3D2 : public PlayerListView3D2 {
public:
    GerenPlayerListView3D2() : PlayerListView3D2(1) {}
};

/// The player list of a clan battle.
class TeamBattlePlayerListView3D2 : public PlayerListView3D2 {
public:
    void initResource() override;

protected:
    void initInfoText(double x, double y) override;
};

/// The player list of a ladder battle.
class LadderPlayerListView3D2 : public PlayerListView3D2 {
public:
    void initResource() override;

protected:
    void initInfoText(double x, double y) override;
};

class ChallengePlayerListView3D2 : public PlayerListView3D2 {
protected:
    void initInfoText(double x, double y) override;
};

// --- Competition -------------------------------------------------------------------------------------------------

/// A row of a competition's list, without the marks for aces, ladder, membership and death.
class RacePlayerListItem2 : public PlayerListItem2 {
protected:
    void renderImages() override;
};

/// The list of a competition. Eliminated players disappear from the list a little later. At the end of the battle the
/// list stays on the screen.
class RaceAdversarialPlayerListView3D2 : public PlayerListView3D2 {
public:
    RaceAdversarialPlayerListView3D2() : PlayerListView3D2(1) {}
    void initResource() override;
    void update() override;
    void updateRaceEliminate(int32_t bid) override;
    bool alwaysShow() const { return _alwaysShow; }
    void setAlwaysShow(bool on) override { _alwaysShow = on; }

protected:
    Ref<PlayerListItem2> makeItem() const override { return make<RacePlayerListItem2>(); }
    void initInfoText(double x, double y) override;

private:
    bool _alwaysShow = false;
};

// --- Infection ---------------------------------------------------------------------------------------------------

/// A row with points, and a mark if the player is infected.
class SurvivalPlayerListItem2 : public PlayerListItem2 {
public:
    SurvivalPlayerListItem2();
    const Ref<BitmapText> score;
    Ref<Image2D> evilImage; // may be missing
    void setPosition(double x, double y) override;
    void setColour(uint32_t colour) override;
    void reset() override;

protected:
    void renderImages() override;
    void renderTexts() override;
};

class EvilPlayerListView3D2 : public PlayerListView3D2 {
public:
    EvilPlayerListView3D2() : PlayerListView3D2(1) {}
    void initResource() override;

protected:
    Ref<PlayerListItem2> makeItem() const override { return make<SurvivalPlayerListItem2>(); }
    std::string channelText() const override;
    void initHeader(double x, double y) override;
    void passPlayerToItem(const QMRenderPlayer& player, PlayerListItem2& item, const Ref<Image2D>& aceImage,
                          bool isLocal) override;
    Ref<Image2D> _evilImage;
};

/// The mutation mode: robots are not marked, and the first infected have a mark of their own.
class BianyiPlayerListView3D2 : public EvilPlayerListView3D2 {
public:
    void initResource() override;

protected:
    void passPlayerToItem(const QMRenderPlayer& player, PlayerListItem2& item, const Ref<Image2D>& aceImage,
                          bool isLocal) override;

private:
    Ref<Image2D> _mother;
};

/// The player list of a survival battle. Below the players: the rewards for points, and the levels of the abilities
/// that the local player has bought.
class SurvivalPlayerListView3D2 : public PlayerListView3D2 {
public:
    SurvivalPlayerListView3D2() : PlayerListView3D2(1, 4) {}
    void initResource() override;
    void start() override;
    void render() override;
    void updatePlayers() override;

protected:
    Ref<PlayerListItem2> makeItem() const override { return make<SurvivalPlayerListItem2>(); }
    std::string channelText() const override;
    void initHeader(double x, double y) override;
    void renderBg() override;
    void passPlayerToItem(const QMRenderPlayer& player, PlayerListItem2& item, const Ref<Image2D>& aceImage,
                          bool isLocal) override;

private:
    void boxInit();
    void propertyInit();
    void updateScore();
    void updateProperty();
    Ref<BitmapText> addBoxText(const std::string& text, double x, double y);
    double areaTop() const { return top() + 257; }

    Ref<Image2D> _boxBg, _propertyText, _lineBg, _line, _lineLevel, _propertyBar, _propertyBarFrame;
    Ref<LadderProgressBar2> _scoreBar;
    struct Property {
        Ref<BitmapText> text;
        int32_t level = 0;
    };
    std::array<Property, 4> _properties;
};

} // namespace qm
