#pragma once
#include "battle/render/hud/OverlayUIItem.h"

#include <string>

namespace qm {

/// The score at the top: the two sides' counts, the target between them, the remaining time below.
class ScoreBoardView3D2 : public OverlayUIItem {
public:
    ScoreBoardView3D2() : ScoreBoardView3D2(35) {}

    void initResource() override;
    void start() override;
    void resize() override;
    void render() override;

    /// `team`: whose count stands on the left.
    virtual void showScoreBoard(int32_t team, const std::string& target, const std::string& mode);
    virtual void updateScoreBoard(int32_t team1Cnt, int32_t team2Cnt, int32_t time); // ms that are left
    void swapSide(); // shows with the next `updateScoreBoard`
    virtual void changeTo(int32_t /*characterType*/) {}

protected:
    explicit ScoreBoardView3D2(int32_t height) : _height(height) {}
    void setPictures(const std::string& background, const std::string& team1, const std::string& team2);
    static std::string timeText(int32_t ms);

    const double _height; // y of labels and counts
    int32_t _team = 1;
    std::string _target;
    Ref<Image2D> _bgImage, _team1Image, _team2Image;
    Images _smallNumbers, _bigNumbers, _timeNumbers;

private:
    int32_t _t1Score = 0, _t2Score = 0;
    std::string _time;
};

} // namespace qm
