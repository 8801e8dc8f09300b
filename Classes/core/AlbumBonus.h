// What the heroes that the player has ever owned add to all heroes of their type.
#pragma once

#include <map>

#include "share/include/TujianPlusConfig.h"

// How many kinds of cards the album has, and how many of them the player has met, by quality and type.
struct SignAmountInfo {
    std::map<S_TujianPlusKey, unsigned> m_allAmount, m_signAmount;
};
SignAmountInfo countAlbum();

// Of types 1 to 3; others bring nothing.
S_TujianPlus GetSignAdditionAttribute(int cardType);
