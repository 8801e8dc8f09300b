// The price of the hero transform, in which two heroes exchange what they have learned.
#pragma once

#include "share/include/CardRecords.h"

// -1 when the cost steps do not cover the two cards' grades. Both cards have quality 4 or more.
int compute_transform_cost(const CardData& first, const CardData& second);
