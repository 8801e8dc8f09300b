// The price of the hero transform, in which two heroes exchange what they have learned.
#pragma once

#include "share/include/CardRecords.h"

// In gems; -1 if the table has no price for the cards' qualities and stars. Callers refuse qualities below 4.
int compute_transform_cost(const CardData& first, const CardData& second);
