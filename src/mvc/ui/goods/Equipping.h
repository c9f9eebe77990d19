#pragma once

namespace qm {

class CharacterVO;
class WeaponVO;

// Checks before the server is asked to equip something. If a check fails, a toast says why.
bool canPack(const WeaponVO& weapon); // into a weapon package
bool canWear(const CharacterVO& character);

} // namespace qm
