#pragma once
#include <array>
#include <string_view>

/// One field of a colour sheet: `SIDE` times `SIDE` of them fill a texture, row by row in the order of the names.
struct ColourField {
    static constexpr int SIDE = 4;
    static constexpr std::array<std::string_view, SIDE * SIDE> NAMES{
        "skin", "cloth", "trousers", "vest", "gear", "boots",  "gloves", "helmet",
        "hair", "metal", "steel",    "grip", "wood", "accent", "glass",  "glow"};
    static ColourField of(std::string_view name); // throws for an unknown one
    std::string_view name() const { return NAMES[static_cast<size_t>(number)]; }
    int number = 0;
};
