/*
 * Shows and hides a loaded piece, by its one or two objects or, for clothes, by the figure of a
 * style, and answers in which states a weapon is held.
 */
#include "features/skills/fashion/FashionTryOnInfo.h"

#include <algorithm>

#include "core/ex/SceneChores.h"
#include "ui/SmallWords.h"

void FashionTryOnInfo::SetFashion(Handle<SceneObject> model, int32 jobSign) { goModelDic[jobSign] = model; }

void FashionTryOnInfo::SetFashionActive(bool isShow) {
  isActive = isShow;
  Show(goPrefab, isShow);
  Show(goPrefab2, isShow);
}

void FashionTryOnInfo::SetFashionActive(bool isShow, int32 skillType) {
  isActive = isShow;
  if (isShow) return Show(goModelDic.Or(skillType), true);
  // Every style is hidden, whatever skillType says, so no figure of a former style stays in view.
  for (auto& [style, model] : goModelDic) Show(model, false);
}

bool FashionTryOnInfo::IsCurrentStateWear(int32 jobId, int32 status) const {
  auto* states = wearInfo.Find(jobId);
  return states && Has(*states, status);
}
void FashionTryOnInfo::AddWearInfo(int32 jobId, int32 status) { wearInfo[jobId].push_back(status); }

void FashionTryOnInfo::SetGoLayer(std::string_view layerName) const {
  if (!goPrefab) return;
  Ex::SetModelLayer(goPrefab, layerName);
  if (goPrefab2) Ex::SetModelLayer(goPrefab2, layerName);
}
