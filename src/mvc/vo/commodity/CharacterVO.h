#pragma once
#include "mvc/vo/commodity/CommodityVO.h"

#include <cmath>

namespace qm {

struct EquipmentInfo;

/// What playable and infected characters have in common: animations, body and movement, addresses. Lengths are in world
/// units, times in seconds.
class FigureVO : public CommodityVO {
public:
    std::string fpAnim1, fpAnim2;    // of the two first-person models
    std::string tpUpAnim, tpLowAnim; // of the body's halves
    std::string soundType;

    // --- Movement ------------------------------------------------------------------------------------------------
    double runningSpeed = NAN;
    double hangTime = NAN; // of a jump
    double squatMoveCoefficient = NAN, slowMoveCoefficient = NAN;
    double stiffnessTime = NAN;
    double fallStiffnessSlowRate = NAN, fallStiffnessTime = NAN;
    double fallHarmCoefficient = NAN, safeSpeed = NAN;

    // --- Body ----------------------------------------------------------------------------------------------------
    double life = NAN;
    double characterLength = NAN, characterWidth = NAN, characterHeight = NAN, characterSquatHeight = NAN;

    int32_t equipState = 0; // 1 while the player has it equipped
    bool isInUse() const override { return equipState == 1; }

    // --- Its bundles and picture ---------------------------------------------------------------------------------
    std::string version() const;
    std::string materialUrl() const, backupMaterialUrl() const;
    std::string modelUrl() const, backupModelUrl() const;
    std::string infoUrl() const, backupInfoUrl() const;

protected:
    void readFigure(const Xml& row);
    void takeOwned(const FigureVO& entry, const EquipmentInfo& info);
};

/// A playable character, with a look for each side.
class CharacterVO : public FigureVO {
public:
    static Ref<CharacterVO> valueOfXML(const Xml& row);
    static Ref<CharacterVO> getData(const Ref<EquipmentInfo>& info); // none for an unknown id

    std::string showUpAnim, showLowAnim; // in the lobby's preview
    double standardLoad = NAN, load = NAN;
    double armor = NAN;
    std::string radio; // "female", or the male voice

    static std::string getTeam(int32_t team) { return team == 1 ? "ct" : "t"; }
    std::string getFp1ModelName(int32_t team) const, getFp2ModelName(int32_t team) const;
    std::string getTpUpModelName(int32_t team) const, getTpLowModelName(int32_t team) const;
    std::string getFpMaterialName(int32_t team) const, getTpMaterialName(int32_t team) const;
};

} // namespace qm
