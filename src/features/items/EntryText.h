#pragma once
#include <string>

#include "Forward.h"

// What an affix gives at its best; the functions of a suit have one value.
float TopValueOf(const Data::Entry& entry, bool isOfSuit = false);
std::string SuitBonusText(const Data::Suit& bonus);  // what so many pieces of a suit give
