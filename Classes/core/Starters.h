// The starter heroes: a new player chooses among the first three, while the tutorial supports all five.
#pragma once

#include <span>

struct Starter {
    int white, green, blue;  // config ids of the hero's cards; the green one identifies him
    const char *name, *description;
    int firstStone;  // id of the first of his four skill stones
};
inline constexpr Starter kStarters[] = {{111014, 121014, 131014, "name_1", "EmberGuardDescription", 51},
                                        {112036, 122036, 132036, "name_2", "MartenDescription", 76},
                                        {113076, 123076, 133076, "name_3", "OresaDescription", 101},
                                        {111200, 121200, 131200, "name_4", "", 51},
                                        {112201, 122201, 132201, "name_5", "", 76}};
inline constexpr std::span kFreeStarters(kStarters, 3);
