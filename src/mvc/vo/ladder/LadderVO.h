#pragma once
#include "platform/data/Xml.h"

#include <array>

namespace qm {

/// A step within a ladder level: what may be chosen from it on.
struct LadderRewardVO {
    int32_t floorPoint = 0;
    std::vector<std::string> modes, maps, weapons; // ids; weapons are language keys of weapon groups
    std::string tip;

    static LadderRewardVO valueOfXML(const Xml& entry);
};

/// A level of the ranked ladder.
class LadderVO : public Object {
public:
    static constexpr std::array<int32_t, 5> LADDER_LEVEL{1000, 1200, 1400, 1700, 2000}; // points
    // Points that leaving a battle costs, by level.
    static constexpr std::array<int32_t, 8> QUIT_POINT_VIP{0, 5, 3, 2, 1, 1, 1, 1};
    static constexpr std::array<int32_t, 8> QUIT_POINT_NOVIP{0, 10, 5, 3, 3, 2, 2, 2};

    static Ref<LadderVO> valueOfXML(const Xml& entry);

    int32_t id = 0;                      // from 1
    int32_t floatPoint = 0, upPoint = 0; // points of the level; no upper bound is 0
    std::vector<LadderRewardVO> rewards; // four
    int32_t upgradWeaponLock = 0;        // points needed to upgrade a weapon of this level

    /// Of so many points at such a place of the ranking.
    static int32_t getLevel(int32_t points, int32_t rank);
    /// What the current player loses by leaving a battle that began then. The first ten seconds are free.
    static int32_t getQuitPoint(double startTime);

    std::string name() const;
    std::string level2Image() const, level2Image_backup() const;
    std::string level4Image() const, level4Image_backup() const; // small
    // Of its steps, from 1.
    std::string getRewardImage(int32_t index) const, getRewardImage_backup(int32_t index) const;
    std::string getUnlockImage(int32_t index) const; // a skin
    std::string getUnlockImage_backup(int32_t index) const;

private:
    std::string picture() const, stepPicture(int32_t index) const; // file names
};

} // namespace qm
