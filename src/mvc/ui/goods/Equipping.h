#pragma once

namespace qm {

class CharacterVO;
class WeaponVO;

// What must hold before the server is asked. If it doesn't, the player is told why.
bool canPack(const WeaponVO& weapon); // into a weapon package
bool canWear(const CharacterVO& character);

} // namespace qm
