/*
 * Keeps a title or a door icon on the display above an object of the scene. SetTitle and SetIcon
 * choose which of the two is used and whom to follow; LateUpdate then places, hides and scales it
 * every frame.
 */
#include "features/trial/TheTrialOfBraveTips.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/common/Geometry.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_warrior_trial_random.pb.h"
#include "data/rows/Icons.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "ui/SmallWords.h"

void TheTrialOfBraveTips::SetTitle(const std::string& text, Handle<SceneObject> follows) {
  lbTitle->SetText(text);
  target = follows;
  _icon = false;
  ShowParts(true);
}

void TheTrialOfBraveTips::SetIcon(int32 type, Handle<SceneObject> follows) {
  // An unknown type keeps the former picture and text, but the mark still follows the new target.
  if (auto row = DataManager::Instance()->GetTTOBLevelConf(type)) {
    ItemShowCompent::SetItemIcon(spIcon, IconRes(*row));
    IbDoorType->SetText(GetUIText(row->door_name()));
  }
  target = follows;
  _icon = true;
  ShowParts(true);
}

void TheTrialOfBraveTips::ShowParts(bool isSeen) {
  Show(lbTitle, isSeen && !_icon);
  Show(spIcon, isSeen && _icon);
  Show(IbDoorType, isSeen && _icon);
}

void TheTrialOfBraveTips::LateUpdate() {
  auto hero = AppGlobal::m_MainPlayer;
  if (!target || !hero || !hero->m_EntityGo) return;
  const bool isSeen =
      CommonUtil::IsInCameraViewField(target->Position()) && FollowOnScreen(object, target->Position() + vOffset);
  ShowParts(isSeen);
  const float distance = Vector3::Distance(target->Position(), hero->GetPos());
  // With midDistance 6, a distance of 12 gives half size, 3 would give 2 but stops at 1.2, and
  // from 30 on it stays 0.2. The 0.01 prevents a division by zero.
  object->localScale = Vector3::one * std::clamp(midDistance / std::max(distance, 0.01f), 0.2f, 1.2f);
}

void TheTrialOfBraveTips::Fields(FieldList& f) { f("lbTitle", lbTitle)("spIcon", spIcon)("IbDoorType", IbDoorType); }
