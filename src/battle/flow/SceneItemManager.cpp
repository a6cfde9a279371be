/*
 * Updates dropped items every frame once a main player exists, from the back with the index
 * rechecked, since an update may shrink the list.
 */
#include "battle/flow/SceneItemManager.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntitySceneDropItem.h"
#include "battle/entity/player/EntityPlayerMain.h"

void SceneItemManager::Update() {
  if (!AppGlobal::m_MainPlayer) return;
  std::erase(dropEntities_, Handle<EntitySceneDropItem>());  // the level has cleared them away
  for (size_t i = dropEntities_.size(); i-- > 0;)
    if (i < dropEntities_.size()) dropEntities_[i]->Update(AppGlobal::m_MainPlayer);
}
