#pragma once
#include <string>

#include "Forward.h"
#include "lang/Lang.h"

class EntityMonsterNormal;

// Heroes of other players that a mind plays: in a team battle in place of members, in a duel in place of the opponent.
namespace RobotHeroes {

// ai: the file of its mind. Fair: as strong as everybody is in duels. `loaded` hears when its model is there.
Handle<EntityMonsterNormal> Make(Shared<Proto::CS::OtherRoleInfoRes> role, Data::Camp camp, const std::string& ai,
                                 bool isFair, Action<Handle<EntityMonsterNormal>> loaded);

}  // namespace RobotHeroes
