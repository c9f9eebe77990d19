#pragma once
#include <string_view>

namespace qm {

/// The values of `QMGameEngine::s().gameState`.
struct GameStateConstants {
    static constexpr std::string_view ModuleState = "moduleState"; // in the lobby
    static constexpr std::string_view BattleState = "battleState"; // a battle starts or runs
};

} // namespace qm
