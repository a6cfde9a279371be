#pragma once
#include <string>

#include "Forward.h"
#include "data/Load.h"

class Label;

// What all screens of the god challenge go by.
namespace GodRules {

enum class Look { Atlas = 0, Picture = 1, Name = 6 };  // parts of a level's background
std::string LookOf(const Data::Instance& level, Look part);

bool HasPassedBefore(Ptr<Data::Instance> level);  // the level that opens it; absent: no
bool Refuse(Ptr<Data::Instance> level);           // false, once the player knows which level is missing
Ptr<Data::Instance> FindLevel(const Rows<Data::Instance>& levels, int32 id);
bool MayStart(int32 hindrance);  // as AppGlobal::CanCOG says; otherwise the player learns why not

// Entries of today. False as long as the server hasn't told.
bool CountEntries(int32& left, int32& total);
void ShowEntries(Handle<Label> label);  // with the opening hours

}  // namespace GodRules
