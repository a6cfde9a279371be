/*
 * Passes the graphic quality on to objects found by their tags: the full scene look for 9, and the
 * plain water instead of the usual one for 6.
 */
#include "fx/SceneQualityManager.h"

#include "app/AppGlobal.h"
#include "engine/scene/Scenes.h"
#include "features/settings/GameSystemSetting.h"
#include "fx/scene/SceneQualityControl.h"

void SceneQualityManager::InitQualitySetting() {
  InitQualitySetting(AppGlobal::GameSetting()->GetSetting("setting.graphic_quality"));
}
void SceneQualityManager::InitQualitySetting(int32 graphic) {
  auto scene = Scenes::FindWithTag("SceneQuality");
  if (auto control = scene ? scene->Get<SceneQualityControl>() : nullptr) control->SetSceneQuality(graphic == 9);
}

void SceneQualityManager::setWaterQuality(int32 graphic) {
  auto water = Scenes::FindWithTag("WaterLOD");
  auto low = water ? water->Find("WaterLow") : nullptr, high = water ? water->Find("WaterSurface") : nullptr;
  // Both waters must be there: with one missing, switching could leave no water to see.
  if (!low || !high) return;
  low->SetActive(graphic == 6);
  high->SetActive(graphic != 6);
}
