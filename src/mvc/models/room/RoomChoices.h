#pragma once
#include "config/RoomConfig.h"

namespace qm {

class RoomSetVO;

/// The settings of a room, and what there is to choose for each. Choices depend on each other: a scheme has modes, a
/// mode has maps, sizes and rules, a rule has targets. Lists hold the texts that players see, in the order of the
/// tables.
class RoomChoices {
public:
    using Texts = List<std::string>;

    /// The settings that a new room begins with. The infection channel has schemes of its own.
    static RoomChoices first(bool inEvilChannel);
    /// The current settings of a room.
    static RoomChoices of(const RoomSetVO& settings);

    // --- What is chosen; null if the tables have no such entry ---------------------------------------------------
    Ref<SchemamapConfig> scheme;
    Ref<ModeConfig> mode;
    Ref<RuleConfig> rule;
    Ref<MapConfig> map;

    // --- What there is to choose ---------------------------------------------------------------------------------
    Texts schemes() const;
    Texts modes() const;
    Texts maps() const;
    Texts playerNums() const;
    Texts rules() const;
    Texts targets() const;       // numbers
    std::string pattern() const; // shows a target: "#" stands for the number
    Texts balances() const;      // "balanced" and, for modes meant for two equal teams, "unbalanced"

    // --- Choosing: whatever depends on the choice is set to its first entry --------------------------------------
    // An unknown text changes nothing
    void takeScheme(std::string_view text);
    void takeMode(std::string_view text); // one of the scheme's modes
    void takeRule(std::string_view text);
    void takeMap(std::string_view text);

    /// Find a scheme of this channel by its text, and a scheme's mode by its place or text. Null if there is none.
    Ref<SchemamapConfig> schemeOf(std::string_view text) const;
    static Ref<ModeConfig> modeOf(const Ref<SchemamapConfig>& scheme, int place);
    static Ref<ModeConfig> modeOf(const Ref<SchemamapConfig>& scheme, std::string_view text);

    /// How long a battle with that target lasts, in seconds; 0 if the rule sets no time.
    uint32_t totalTime(int target) const;

private:
    void setMode(const Ref<ModeConfig>& chosen);
    bool isEvil_ = false;
};

} // namespace qm
