/*
 * Gives level tests a world to work in: a hero, a main camera and files that exist just in memory.
 * A test calls Write for the settings of its parts, then Load with the list of parts, and after
 * that uses Tell to send the level the actions a script would send.
 */
#pragma once
#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqComplexLevelManager.h"
#include "level/XoqEventManager.h"
#include "net/NetDataMgr.h"
#include "tests/data/Tables.h"

// A level out of files that stand in the data bundle, with a hero and a real camera.
class LevelFiles : public TablesTest {
 protected:
  LevelFiles() {
    eye->tag = "MainCamera";
    eye->Add<Camera>();
    hero->tag = "hero";
    XoqComplexLevelConfig::Instance()->SetHero(hero);
    Store()->RoleBaseInfo->set_role_job(1006);  // of usual size
  }

  // The name is stored in lower case, while levels ask for paths such as /data/xml/Test/info.xml.
  void Write(const std::string& name, const std::string& text) { files["assets/data/xml/test/" + Lower(name)] = text; }
  static std::string Part(const std::string& classType, const std::string& name) {
    return "<part classType=\"XoqGame.complex." + classType + "\" name=\"" + name + "\"/>";
  }
  // Each call replaces info.xml. The manager is made known after its parts are loaded, and the
  // returned object is the parent under which tests find them by name.
  Handle<SceneObject> Load(const std::string& parts) {
    Write("info.xml", "<levelManager>" + parts + "</levelManager>");
    auto manager = SceneObject::Create("LevelManager")->Add<XoqComplexLevelManager>();
    manager->LoadXML("/data/xml/Test/info.xml");
    XoqComplexLevelConfig::Instance()->levelManager = manager;
    return manager->object;
  }
  void Tell(const char* channel, XoqTriggerActionType action, const std::vector<std::string>& args = {}) {
    XoqEventManager::SendToLevel(channel, action, args);
  }

  const Handle<SceneObject> eye = SceneObject::Create("eye"), hero = SceneObject::Create("hero");
};
