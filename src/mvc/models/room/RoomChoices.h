#pragma once
#include "config/RoomConfig.h"

namespace qm {

class RoomSetVO;

/// What a room can be set to, and what each choice leaves to choose: a scheme has modes, a mode has maps, sizes and
/// rules, a rule has targets. Lists hold the texts that players see, in the order of the tables.
class RoomChoices {
public:
    using Texts = List<std::string>;

    /// What a new room begins with. The infection channel has schemes of its own.
    static RoomChoices first(bool inEvilChannel);
    /// What a room is set to.
    static RoomChoices of(const RoomSetVO& settings);

    // --- What is chosen; none where the tables lack it -----------------------------------------------------------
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
    Texts balances() const;      // balanced teams first; modes without two even teams have only that

    // --- Choices, each with the first of all that hangs on it ----------------------------------------------------
    // An unknown text changes nothing
    void takeScheme(std::string_view text);
    void takeMode(std::string_view text); // one of the scheme's modes
    void takeRule(std::string_view text);
    void takeMap(std::string_view text);

    /// A scheme of this channel, and its modes.
    Ref<SchemamapConfig> schemeOf(std::string_view text) const;
    static Ref<ModeConfig> modeOf(const Ref<SchemamapConfig>& scheme, int place);
    static Ref<ModeConfig> modeOf(const Ref<SchemamapConfig>& scheme, std::string_view text);

    /// Of a battle with that target, in seconds; 0 where the rule sets none.
    uint32_t totalTime(int target) const;

private:
    void setMode(const Ref<ModeConfig>& chosen);
    bool isEvil_ = false;
};

} // namespace qm
