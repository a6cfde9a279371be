#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Pointers.h"

// Likenesses of other players, which the host of a team battle's room seats where nobody has come.
namespace TeamBattleRobots {

void Ask();  // as many as there are free seats, about as strong as the player
void Add(std::vector<Shared<Proto::CS::OtherRoleInfoRes>> robots);
void Remove(Shared<Proto::CS::OtherRoleInfoRes> robot);
void GiveWay();  // to a member who was on his way when they took the last seats

}  // namespace TeamBattleRobots
