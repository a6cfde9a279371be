/*
 * Puts a message before each load that replaces the scene, whether at once or in the background.
 * Its listeners get the name of the coming scene, and the message must stay ahead of the load so
 * that they can act before it begins.
 */
#pragma once
#include "core/MessageDispatcher.h"
#include "core/events/PSPoolMsg.h"
#include "engine/scene/Scenes.h"

// Loads scenes by name. Pools of effects hear of it before.
class QevApplication {
 public:
  static void LoadLevel(const std::string& name) {
    MessageDispatcher<PSPoolMsg>::SendMessage(PSPoolMsg::Msg_BeforeSwitchScene, 0, name);
    Scenes::Load(name);
  }
  static Shared<Operation> LoadLevelAsync(const std::string& name) {
    MessageDispatcher<PSPoolMsg>::SendMessage(PSPoolMsg::Msg_BeforeSwitchScene, 0, name);
    return Scenes::LoadAsync(name);
  }
  // Sends no message, since the scenes that are there stay.
  static Shared<Operation> LoadLevelAdditiveAsync(const std::string& name) { return Scenes::LoadAdditive(name); }
  static bool isLoadingLevel() { return Scenes::IsLoading(); }
};
