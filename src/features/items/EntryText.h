#pragma once
#include <string>

#include "Forward.h"

std::string SuitBonusText(const Data::Suit& bonus);  // what so many pieces of a suit give
