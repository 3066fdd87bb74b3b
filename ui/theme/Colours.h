#pragma once
#include "platform/math/Color.h"

// The palette. Nothing is drawn in another colour.
namespace ui::colour {

using platform::Color;

// Surfaces, from dark to light.
inline constexpr Color kInk0 = Color::Hex(0x0B0E15), kInk1 = Color::Hex(0x121722), kInk2 = Color::Hex(0x1A2130),
                       kInk3 = Color::Hex(0x252E40), kInk4 = Color::Hex(0x364259);
// Lines, titles, what is chosen.
inline constexpr Color kBrass = Color::Hex(0x8F7647), kGold = Color::Hex(0xE6C57E), kGlow = Color::Hex(0xFFE3A0);
// Values, captions, notes and what is switched off; on gold.
inline constexpr Color kText = Color::Hex(0xEFE8D8), kSoft = Color::Hex(0xB9B6AC), kMute = Color::Hex(0x7E8494),
                       kDark = Color::Hex(0x2B1C08);
inline constexpr Color kGood = Color::Hex(0x6CCB7C), kWarn = Color::Hex(0xF2A444), kBad = Color::Hex(0xE8604F);
inline constexpr Color kHealth = Color::Hex(0xC9403A), kMana = Color::Hex(0x3F7FD8), kProgress = Color::Hex(0xD9A93F);
inline constexpr Color kCoin = Color::Hex(0xE8B64C), kDiamond = Color::Hex(0x6FC3F0), kSilver = Color::Hex(0xC6CCD8),
                       kBronze = Color::Hex(0xC07F4E);
// Names over heads: people, titles, both sides of a match, who attacked first.
inline constexpr Color kPerson = Color::Hex(0xAEFF9B), kTitle = Color::Hex(0xF1DDA6), kTeam = Color::Hex(0x60BAFF),
                       kOpponent = Color::Hex(0xFF5B45), kAggressor = Color::Hex(0xDC78FF);

constexpr Color Black(float alpha) { return Color::Hex(0, alpha); }
constexpr Color White(float alpha) { return Color::Hex(0xFFFFFF, alpha); }

// 1 to 6; 0 is without one.
constexpr Color OfGrade(int grade) {
    constexpr Color kGrades[] = {Color::Hex(0x8A909C), Color::Hex(0xD3D3D3), Color::Hex(0x19AA5A), Color::Hex(0x3095E2),
                                 Color::Hex(0xDA2323), Color::Hex(0xBB4BEF), Color::Hex(0xFFE44D)};
    return kGrades[grade < 0 ? 0 : grade > 6 ? 6 : grade];
}

}  // namespace ui::colour
