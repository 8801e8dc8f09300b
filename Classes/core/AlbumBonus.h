// The bonus that the album of heroes gives: every hero ever owned strengthens all heroes of its type.
#pragma once

#include <map>

#include "share/include/TujianPlusConfig.h"

// How many cards the album has of each quality and type, and how many of these were ever owned.
struct SignAmountInfo {
    std::map<S_TujianPlusKey, unsigned> m_allAmount, m_signAmount;
};
SignAmountInfo countAlbum();

// Types 1 to 3 have a bonus; other types get an empty bonus.
S_TujianPlus GetSignAdditionAttribute(int cardType);
