#pragma once
#include "engine/scene/Component.h"
#include "lang/NamedEnum.h"

NAMED_ENUM(LoginWay, Normal, WeChat, QQ, Facebook, Google, Vellomar);

// Where the player logs in and chooses a server.
class LoginPanel final : public Component {
 public:
  static inline LoginWay currentLoginWay = LoginWay::Normal;  // of the button pressed last
  void UpdateLastLoginServerInfo() { NOT_SHOWN; }
  void updateLoginPanelState() { NOT_SHOWN; }
  static void LoadEffect(const std::string& path, Handle<SceneObject> parent) { NOT_SHOWN; }  // for 2 s
};
