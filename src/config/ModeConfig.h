#pragma once
#include "platform/data/HashMap.h"

class Xml;

namespace qm {

class MapConfig;

/// A way to win a game mode, with the choices that a room has.
class RuleConfig : public Object {
public:
    static Ref<RuleConfig> valueOfXML(const Xml& rule);

    std::string key;
    std::string ruleName;    // as shown
    std::string patternStr;  // how a target is shown: "#" stands for the number
    List<std::string> times; // minutes
    List<std::string> kills, round;
    List<std::string> winTarget; // whichever of the three the rule goes by
};

/// A game mode.
class ModeConfig : public Object {
public:
    static constexpr int32_t ID_DUIKANG = 0, ID_DAOZHAN = 1, ID_BAOPO = 2, ID_JUZHAN = 3, ID_LEIZHAN = 4;
    static constexpr int32_t ID_SHENGCUN = 6, ID_SHOUQIANGZHAN = 7, ID_EVIL = 8, ID_EVIL_2 = 14;

    /// Takes its maps from `RoomConfig`.
    static Ref<ModeConfig> valueOfXML(const Xml& mode);

    int32_t id = 0;
    std::string key, name;
    HashMap<Ref<MapConfig>> maps; // a key that no map has stands here without one
    HashMap<Ref<RuleConfig>> rules;
    std::vector<std::string> playerNums; // sizes that a room may have

    bool inEvilChannel() const; // played in the infection channel
};

/// Modes that the room settings show under one label.
class SchemamapConfig : public Object {
public:
    static constexpr int32_t ID_SCH_DK = 9, ID_SCH_GR = 10, ID_SCH_BP = 11, ID_SCH_PE = 13, ID_SCH_SC = 14,
                             ID_SCH_BY = 16;

    static Ref<SchemamapConfig> valueOfXML(const Xml& scheme);

    int32_t id = 0;
    std::string key; // the label
    std::string keyName;
    std::vector<std::string> refmapName, refmap; // keys and names of the modes

    bool inEvilChannel() const;
};

} // namespace qm
