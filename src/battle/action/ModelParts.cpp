/*
 * Switches the objects named in a comma-separated list on or off, for heroes, chests and normal
 * monsters; other entities are left alone.
 */
#include "battle/action/ModelParts.h"

#include "battle/entity/EntityChestObj.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"

void ShowModelParts(Handle<EntityBase> owner, const std::string& parts, bool isShown) {
  const auto hero = owner.As<EntityPlayerMain>();
  const bool isChest = static_cast<bool>(owner.As<EntityChestObj>());
  if (!hero && !isChest && !owner.As<EntityMonsterNormal>()) return;
  const auto root = hero ? hero->m_EntityGoTemp : owner->m_EntityGo;
  for (auto& part : Split(parts, ',')) {
    if (isChest) {
      // A chest's path loses its first step: "hero/Lid" is looked up as "Lid" below the root.
      const size_t slash = part.find('/');
      if (slash == std::string::npos) return;
      if (auto node = root->Find(part.substr(slash + 1))) node->SetActive(isShown);
    } else if (part != "role") {
      const auto node = BattleLogicManager::GetTarget(root, part);
      // A part that resolves to the root is skipped, or the whole model would go with it.
      if (node != root) node->SetActive(isShown);
    } else if (hero) {
      root->SetActive(isShown);
    } else {
      // The children are switched one by one so that the monster's root object itself stays
      // active.
      for (size_t i = 0; i < root->ChildCount(); i++) root->Child(i)->SetActive(isShown);
    }
  }
}
