#pragma once
#include <array>
#include <string_view>

/// A named colour of a model. A weapon's texture is a sheet with a square field for each colour: `SIDE` by `SIDE` of
/// them, row by row in the order of `NAMES`.
struct ColourField {
    static constexpr int SIDE = 4;
    static constexpr std::array<std::string_view, SIDE * SIDE> NAMES{
        "skin", "cloth", "trousers", "vest", "gear", "boots",  "gloves", "helmet",
        "hair", "metal", "steel",    "grip", "wood", "accent", "glass",  "glow"};
    static ColourField of(std::string_view name); // throws for an unknown name
    std::string_view name() const { return NAMES[static_cast<size_t>(number)]; }
    int number = 0;
};
