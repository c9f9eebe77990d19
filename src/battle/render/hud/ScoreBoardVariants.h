#pragma once
#include "battle/render/hud/ScoreBoardView3D2.h"

namespace qm {

/// The training course shows no score.
class TrainScoreBoardView3D2 : public ScoreBoardView3D2 {
public:
    void render() override {}
};

/// The score when everyone fights for himself: the player's own kills beside the highest number of kills.
class GerenScoreBoardView3D2 : public ScoreBoardView3D2 {
public:
    void initResource() override;
};

/// The infection mode: the local player's present side, humans or infected, is on the left. Below the score, each side
/// has a row with one small picture for each living player.
class EvilScoreBoardView3D2 : public ScoreBoardView3D2 {
public:
    EvilScoreBoardView3D2() = default;
    void initResource() override;
    void update() override;
    void render() override;
    void showScoreBoard(int32_t team, const std::string& target, const std::string& mode) override;
    void changeTo(int32_t characterType) override;

protected:
    explicit EvilScoreBoardView3D2(int32_t height) : ScoreBoardView3D2(height) {}
    Ref<Image2D> _humanImage, _zombieImage;

private:
    void updateHumanAndZombieCounts(bool clear = false); // `clear`: sets both counts to 0
    void addRow(const Ref<Image2D>& image, int32_t count, double side);
    bool _isHuman = true;
    int32_t _humanCount = 0, _zombieCount = 0;
};

/// The mutation mode.
class BianyiScoreBoardView3D2 : public EvilScoreBoardView3D2 {
public:
    BianyiScoreBoardView3D2() : EvilScoreBoardView3D2(60) {}
    void initResource() override;
};

/// The score of a survival battle: the present round, the number of rounds and the difficulty.
class SurvivalScoreBoardView3D2 : public ScoreBoardView3D2 {
public:
    void initResource() override;
    void start() override;
    void render() override;
    void updateScoreBoard(int32_t team1Cnt, int32_t team2Cnt, int32_t time) override;

private:
    int32_t _round = 0;
    std::string _roundTarget;
};

} // namespace qm
