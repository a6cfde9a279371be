/*
 * Keeps the present level's manager and looks things up in it for the rest of the game: cameras,
 * spawn points, triggers and the road for heroes. CreateLevelConfig makes the manager and loads
 * its parts before it adds the battle cameras. The lookups search below the manager's object and
 * come back empty, or do nothing, while there is no manager or no such part. Hero and main camera
 * are found at the first question and then kept.
 */
#include "level/XoqComplexLevelConfig.h"

#include "app/GameAppStateManager.h"
#include "core/common/SceneSearch.h"
#include "engine/render/Camera.h"
#include "level/XoqComplexLevelManager.h"
#include "level/XoqComplexRefresh.h"
#include "level/XoqComplexTrigger.h"
#include "level/XoqGameComplexUtil.h"
#include "level/cameras/XoqComplexPathCamera.h"
#include "level/cameras/XoqFixedFollowCamera.h"
#include "level/cameras/XoqVirtualLockCamera.h"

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

namespace {

constexpr const char* kFollowCameraPath = "/data/xml/SceneDatas/Camera/FollowCamera/New XoqFixedFollowCamera.xml";
constexpr const char* kLockCameraPath = "/data/xml/SceneDatas/Camera/LockCamera/";

template <class Camera>
Handle<Camera> CameraBelow(Handle<XoqComplexLevelManager> level, const std::string& name) {
  // An object of that name that is already there is used again, so asking twice gives one camera
  // and not two.
  auto place = level->object->Find(name);
  if (!place) place = SceneObject::Create(name, level->object);
  return place->GetOrAdd<Camera>();
}

}  // namespace

void XoqComplexLevelConfig::UpdateBaseCamera() {
  // Past this line levelManager must be set, as CreateLevelConfig does before it calls.
  if (GameAppStateManager::IsIn(GameAppState::MainCity)) return;
  auto follow = levelManager->object->GetBelow<XoqFixedFollowCamera>();
  // A follow camera that came with the level's own parts is kept, whatever its object is called;
  // only its settings are loaded anew.
  if (!follow) follow = CameraBelow<XoqFixedFollowCamera>(levelManager, "New XoqFixedFollowCamera");
  follow->LoadXML(kFollowCameraPath);
  for (std::string name : {"New XoqVirtualLockCamera", "New XoqVirtualLockCameraPVP2"})
    CameraBelow<XoqVirtualLockCamera>(levelManager, name)->LoadXML(kLockCameraPath + name + ".xml");
}

Handle<XoqComplexPathCamera> XoqComplexLevelConfig::GetStartPathCamera() {
  if (!levelManager) return nullptr;
  for (auto& camera : levelManager->object->GetAllBelow<XoqComplexPathCamera>())
    if (camera->IsStart()) return camera;
  return nullptr;
}

void XoqComplexLevelConfig::LoadEnemyCameraXmlInPlayer(const std::string& enemyCamera, Handle<EntityBase>) {
  if (!levelManager) return;
  auto& known = levelManager->enemyCameraList;
  if (Has(known, enemyCamera)) return;
  // Noted before the file is read, so a name whose file fails isn't tried again in this level.
  known.push_back(enemyCamera);
  auto camera = CameraBelow<XoqVirtualLockCamera>(levelManager, enemyCamera);
  if (!camera->IsStart())
    camera->LoadXML(kLockCameraPath + enemyCamera + (enemyCamera.ends_with(".xml") ? "" : ".xml"));
}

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
  // As many places as there are children, so a number in a name must be below that count. With
  // four children, "auto0" and "Auto2" take places 0 and 2, while "auto4" is logged and left out.
  std::vector<Handle<SceneObject>> road(triggers->object->ChildCount());
  for (SceneObject* point : triggers->object->Children()) {
    if (Lower(point->name).rfind("auto", 0) != 0) continue;
    const auto place = ParseNumber<uint32>(point->name.substr(4));
    if (place && *place < road.size())
      road[*place] = point;
    else
      XoqGameComplexUtil::LogError("no place on the road: " + point->name);
  }
  // Closes the gaps that other children and missing numbers leave: places 0 and 2 become entries 0
  // and 1. Callers can rely on the order, not on the numbers in the names.
  std::erase(road, Handle<SceneObject>());
  return road;
}
