#pragma once
#include "Forward.h"
#include "lang/Types.h"

// What stands in the city: each area that the player opens brings people and things.
namespace CityAreas {

void Begin();           // the city has loaded
void Open(int32 area);  // with a cutscene and a tip
bool IsOpening();       // until he has closed that tip

void ShowGold();                               // the heap in the treasury, as large as he is rich
void ShowTreasure(const Data::Treasure& row);  // in the treasury, once he owns one

// In which his idle rewards gather, once he has emptied that of the treasury. A sign stands over it when there is an
// hour's in it.
void ShowIdleChest();

}  // namespace CityAreas
