#pragma once
#include <string>
#include <vector>

#include "core/Singletons.h"

class EntityBase;
class XoqComplexLevelManager;
class XoqComplexPathCamera;
class XoqLevelLogicInterface;

// The present level, for the rest of the game.
class XoqComplexLevelConfig {
 public:
  static Ptr<XoqComplexLevelConfig> Instance() { return Singleton<XoqComplexLevelConfig>::Instance(); }

  // Absent, and a word in the log, when there is none.
  Handle<SceneObject> hero();
  void SetHero(Handle<SceneObject> hero) { hero_ = hero; }
  Handle<SceneObject> MainCamera();
  void SetMainCamera(Handle<SceneObject> camera) { mainCamera_ = camera; }

  Handle<XoqLevelLogicInterface> levelLogicInterface;  // the game around the level
  Handle<XoqComplexLevelManager> levelManager;

  void CreateLevelConfig(const std::string& path);  // out of the level's file
  void UpdateBaseCamera();                          // the cameras that every battle has

  std::vector<Handle<SceneObject>> GetGroupPosByID(int32 groupID);  // spawn points
  void RepositionTrigger(const std::string& triggerName, Vector3 pos);
  std::vector<Handle<SceneObject>> GetPlayerAIRoad();  // where heroes go by themselves, in order
  Handle<XoqComplexPathCamera> GetStartPathCamera();   // the one that runs
  void LoadEnemyCameraXmlInPlayer(const std::string& enemyCamera, Handle<EntityBase> entity);  // once a level

 private:
  Handle<SceneObject> hero_, mainCamera_;
};
