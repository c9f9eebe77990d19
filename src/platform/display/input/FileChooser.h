#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// The file that the player has chosen; without a name: none.
struct ChosenFile {
    bool asked = false; // whether the chooser could be opened
    std::string name;
    std::vector<uint8_t> bytes;
};

/// Opens the desktop's own chooser and waits for the answer, so not on a thread with a loop. `patterns` as in
/// "*.jpg;*.png".
ChosenFile chooseFileNow(const std::string& description, const std::string& patterns);
