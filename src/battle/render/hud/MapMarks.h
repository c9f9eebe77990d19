#pragma once
#include "battle/render/hud/PictureSet.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace qm {

/// The pictures of players and boxes on radar and map. Players who look alike share a picture, as do boxes of one type.
class MapMarks {
public:
    void initResource();
    void start(); // chooses the pictures by the local player's side, and keeps them when the sides swap

    Ref<Image2D> yourself, enemy, dead, normal, attack, outsight;

    struct Box {
        double x = 0, y = 0;
        Ref<Image2D> image;
    };
    std::vector<Box> boxes; // only those whose type has a picture
    void updateBoxes(const std::vector<double>& xs, const std::vector<double>& ys, const std::vector<int32_t>& types);

private:
    PictureSet _boxImages;
};

/// The marks of the bomb, of its sites, and of a team mate who carries the bomb.
class BombMarks {
public:
    void initResource();

    struct Mark {
        Ref<Image2D> image;
        double x = 0, y = 0;
        std::optional<double> rotation; // degrees; empty for a mark that stays upright
    };
    std::vector<Mark> marks() const; // what shows in the bomb's present state

private:
    Ref<Image2D> _holder, _drop, _planted, _areaA, _areaB;
};

} // namespace qm
