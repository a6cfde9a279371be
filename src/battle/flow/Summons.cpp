#include "battle/flow/BattleSceneManager.h"

void BattleSceneManager::EntryCreateFoe(int32 foeid, Handle<SceneObject> place, Data::Camp camp,
                                        Handle<EntityBase> summoner, Shared<EntryItem> item, int32 monsterLevel,
                                        bool useRoleAttr) {
  NOT_BUILT;
}
void BattleSceneManager::EntryCreatePlayerMonster(int32 count, const Proto::Com::RoleAttrInfo& attributes) {
  NOT_BUILT;
}
