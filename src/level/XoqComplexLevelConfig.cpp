#include "level/XoqComplexLevelConfig.h"

#include "app/GameAppStateManager.h"
#include "core/common/SceneSearch.h"
#include "engine/render/Camera.h"
#include "level/XoqComplexLevelManager.h"
#include "level/XoqComplexRefresh.h"
#include "level/XoqComplexTrigger.h"
#include "level/XoqGameComplexUtil.h"

Handle<SceneObject> XoqComplexLevelConfig::hero() {
  if (!hero_) hero_ = CommonUtil::Find("hero");
  if (!hero_) XoqGameComplexUtil::LogWarning("default hero name is hero");
  return hero_;
}

Handle<SceneObject> XoqComplexLevelConfig::MainCamera() {
  if (!mainCamera_)
    if (auto camera = Camera::Main()) mainCamera_ = camera->object;
  if (!mainCamera_) XoqGameComplexUtil::LogError("default camera tag is MainCamera");
  return mainCamera_;
}

void XoqComplexLevelConfig::CreateLevelConfig(const std::string& path) {
  levelManager = SceneObject::Create("LevelManager")->Add<XoqComplexLevelManager>();
  levelManager->LoadXML(path);
  UpdateBaseCamera();
}

void XoqComplexLevelConfig::UpdateBaseCamera() { NOT_BUILT; }

std::vector<Handle<SceneObject>> XoqComplexLevelConfig::GetGroupPosByID(int32 groupID) {
  auto refresh = levelManager ? levelManager->object->GetBelow<XoqComplexRefresh>() : nullptr;
  if (!refresh) return {};
  return refresh->GetGroupPos(groupID);
}

void XoqComplexLevelConfig::RepositionTrigger(const std::string& triggerName, Vector3 pos) {
  if (!levelManager) return;
  if (auto triggers = levelManager->object->GetBelow<XoqComplexTrigger>())
    triggers->RepositionTrigger(triggerName, pos);
}

std::vector<Handle<SceneObject>> XoqComplexLevelConfig::GetPlayerAIRoad() {
  auto triggers = levelManager ? levelManager->object->GetBelow<XoqComplexTrigger>() : nullptr;
  if (!triggers) return {};
  std::vector<Handle<SceneObject>> road(triggers->object->ChildCount());
  for (SceneObject* point : triggers->object->Children()) {
    if (Lower(point->name).rfind("auto", 0) != 0) continue;
    const auto place = ParseNumber<uint32>(point->name.substr(4));
    if (place && *place < road.size())
      road[*place] = point;
    else
      XoqGameComplexUtil::LogError("no place on the road: " + point->name);
  }
  std::erase(road, Handle<SceneObject>());
  return road;
}

Handle<XoqComplexPathCamera> XoqComplexLevelConfig::GetStartPathCamera() { NOT_BUILT; }

void XoqComplexLevelConfig::LoadEnemyCameraXmlInPlayer(const std::string&, Handle<EntityBase>) { NOT_BUILT; }
