#pragma once
#include <string>

#include "core/Singletons.h"

class EntityPlayerMain;
namespace Proto::Com {
enum EquipWearPos : int;
}

// Which models a hero's outfit is made of.
class AvatarManager {
 public:
  using Paths = Map<Proto::Com::EquipWearPos, std::string>;  // a short one: nothing there

  static Ptr<AvatarManager> Instance() { return Singleton<AvatarManager>::Instance(); }

  Paths GetAvatarDatas(Handle<EntityPlayerMain> player, int32 jobid, bool isInScene, int32 jobSkillType);
  Paths GetLoginAvatarDatas(int32 jobid, int32 jobSkillType);  // for the screens before the game
};
