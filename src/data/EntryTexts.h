#pragma once
#include <string>

#include "Forward.h"
#include "lang/Pointers.h"

// Values of affixes that are more than a number.
std::string Tenths(float value);         // 125 is "12.5"
std::string ElementName(float element);  // of a HurtType; of none is the empty key's text
bool IsBestValue(float value, Ptr<Data::Entry> entry);  // elements have none
