#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// The file that the player has chosen. If `name` is empty, he has chosen none.
struct ChosenFile {
    bool asked = false; // whether the chooser could be opened
    std::string name;
    std::vector<uint8_t> bytes;
};

/// Opens the desktop's own file chooser and waits for the answer, so it mustn't be called on a thread with an event
/// loop. `patterns`: "*.jpg;*.png", for example.
ChosenFile chooseFileNow(const std::string& description, const std::string& patterns);
