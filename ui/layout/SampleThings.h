/*
 * Turns a row index into sample content, so that long lists need no stored data, and prints
 * numbers with separators. The lookups wrap round by a remainder: an index may exceed its table
 * but not be negative, and the divisor must change with the table's length.
 */
#pragma once
#include <string>

#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "platform/ui/List.h"
#include "platform/ui/Slider.h"
#include "ui/kit/Icon.h"
#include "ui/kit/Item.h"
#include "ui/kit/Section.h"
#include "ui/kit/Tabs.h"
#include "ui/layout/Role.h"
#include "ui/theme/Colours.h"

// What the sample panels show.
namespace samples {

using namespace ui;

inline std::string Thousands(int value) {
    std::string text = std::to_string(value);
    // Works from the right, so that the places still to come don't shift: 1234567 becomes 1234,567
    // and then 1,234,567. Up to three digits stay as they are.
    for (int at = int(text.size()) - 3; at > 0; at -= 3) text.insert(size_t(at), ",");
    return text;
}
inline const char* NameOfPlayer(int index) {
    static const char* kNames[] = {"Isolde", "Brannoch", "Marwen",  "Tavish", "Elowen",  "Corvin", "Sable",
                                   "Odrik",  "Linnea",   "Fenwick", "Yrsa",   "Caspian", "Rook",   "Maeve"};
    return kNames[index % 14];
}
inline const char* SignOfClass(int index) {
    static const char* kSigns[] = {"sword", "shield", "bow", "staff", "dagger"};
    return kSigns[index % 5];
}
inline ItemFace Thing(int index, const char* text = "") {
    static const char* kSprites[] = {"sword", "helm", "armour", "glove", "boots",   "ring",   "potion", "scroll",
                                     "meat",  "ore",  "gem",    "key",   "feather", "shield", "book"};
    // The grade stays within 1 to 6: indexes 0 to 5 give 1, 6, 5, 4, 3, 2.
    return {.sprite = kSprites[index % 15], .grade = 1 + index * 5 % 6, .text = text};
}

}  // namespace samples
