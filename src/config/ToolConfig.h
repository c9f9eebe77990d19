#pragma once
#include "util/KeyCode.h"

#include <span>

class Xml;

namespace qm {

/// The player's settings. Volumes, speeds and brightness go from 0 to 100. A binding that is not set counts as the
/// empty one wherever it is written or copied.
class ToolConfig : public Object {
public:
    int32_t xAxis = 0, yAxis = 0; // touch look speeds; they never travel and are not copied

    // --- Key bindings --------------------------------------------------------------------------------------------
    Ref<KeyCode> forward, back, left, right, squat, slowMove, skill, jump, talk;
    Ref<KeyCode> switchPackage, switchLastWeapon;
    Ref<KeyCode> switchPrimaryWeapon, switchSecondaryWeapon, switchMeleeWeapon, switchThrowingWeapon, switchBomb;
    Ref<KeyCode> shot, weaponSp, reloadBullets, discardWeapon, plantBomb, defuseBomb;
    Ref<KeyCode> checkStatistics, paint;

    // --- Numbers -------------------------------------------------------------------------------------------------
    int32_t mouseMoveSpeed = 0, sniperMoveSpeed = 0;
    int32_t bgMusic = 0, bgMusicVol = 0; // switches of music and effects: 0 is on
    int32_t efMusic = 0, efMusicVol = 0;
    int32_t brightness = 0;
    int32_t rejectInvitation = 0, rejectFriend = 0, rejectPrivateMessage = 0; // 0 refuses
    int32_t defaultFps = 0;                                                   // of a battle, used from 20 to 60
    int32_t quality = 0;                                                      // 0 to 2

    // --- As bytes: for the logic worker; the buffer is little-endian ---------------------------------------------
    void encode(ByteArray& bytes) const;
    static Ref<ToolConfig> decode(ByteArray& bytes);
    /// The two volumes alone.
    void encodePart(ByteArray& bytes) const;
    void decodePart(ByteArray& bytes);

    Ref<ToolConfig> clone() const;
    void cloneTo(ToolConfig& target) const;

    /// The defaults file: a child for each field. Needs the key table.
    static Ref<ToolConfig> fromXml(const Xml& defaults);

    /// Where each field stands: its element in the defaults file and its slot in the stored settings. In the order of
    /// the byte form, which has the last binding behind the numbers.
    struct Binding {
        Ref<KeyCode> ToolConfig::* field;
        std::string_view element;
        int32_t slot;
    };
    struct Number {
        int32_t ToolConfig::* field;
        std::string_view element;
        int32_t slot;
    };
    static std::span<const Binding> bindings();
    static std::span<const Number> numbers();
};

} // namespace qm
