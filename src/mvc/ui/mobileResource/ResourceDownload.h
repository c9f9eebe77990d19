#pragma once
#include "platform/data/HashMap.h"

#include <optional>

namespace qm {

/// The resources that battles need, in six kinds such as maps and sounds. Tells whether a kind is in the file cache,
/// and downloads it.
class ResourceDownload : public Object {
public:
    const std::string& downloadName() const { return _downloadName; } // the status text for the last download

    // --- Whether each file of the kind is there, in its present version ------------------------------------------
    bool hasMapBackUp();
    bool hasEvilBackUp();
    bool hasCharacterBackUp();
    bool hasWeaponBackUp();
    bool hasAnimsBackUp();
    bool hasMusicBackUp();

    // --- Fetch what is missing; the loader tells when it is done -------------------------------------------------
    void downloadMap();
    void downloadEvils();
    void downloadCharacter();
    void downloadWeapon();
    void downloadAnims();
    void downloadMusic();

private:
    std::string _downloadName;
    /// Weapons' animations: `hasAnimsBackUp` collects them, `downloadAnims` downloads them.
    std::optional<HashMap<std::string>> _dictAnim;
};

} // namespace qm
