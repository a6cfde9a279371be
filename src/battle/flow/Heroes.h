#pragma once
#include <functional>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

class EntityAIBase;
class EntityBase;
class EntityPlayerMain;

// Who "the hero" is where several fight side by side. AppGlobal::m_MainPlayer is only the one who is played here: his
// are the display, the camera, the buttons and the prizes. Whatever foes, allies and the level do to a hero can mean
// each of them. Who fights alone is always the answer.
namespace Heroes {

std::vector<Handle<EntityPlayerMain>> Standing();  // all who haven't fallen, an intruder too
void EachStanding(const std::function<void(const Handle<EntityPlayerMain>&)>& visit);  // the same, without a list
std::vector<Handle<EntityPlayerMain>> OfOurSide();            // those of them who fight for the friendly camp
Handle<EntityPlayerMain> Nearest(const EntityBase& to);       // of those who stand; the own one once all have fallen
Handle<EntityBase> AimOf(const EntityBase& fighter);          // whom it aims at, or else the nearest
Handle<EntityPlayerMain> LeaderOf(const EntityAIBase& ally);  // who has summoned it, or else the nearest
void StandStill(bool fades = true);  // the own one, for a page or a talk. Who is frozen or stunned does, and stays so
void StandForPage();  // the same, but who rests at the city's book stays there: he gets up when he walks on
bool HaveAllFallen();
bool IsFallen(Handle<EntityBase> entity);  // a hero who has
bool DisturbsOthers();                     // the own one, on their floor: what they have won isn't his

// Films, doors, leaps and late arrivals bring several to one spot. Once the others have come, too, a guest who rests
// there makes room.
void StepAside();

}  // namespace Heroes
