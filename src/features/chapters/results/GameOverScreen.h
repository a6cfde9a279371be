#pragma once
#include "ui/Screen.h"

class GameOverScreenControl;

// The picture at the end of the story: once in each world, when the hero who has won there comes to the city.
class GameOverScreen final : public Screen<GameOverScreenControl> {
 public:
  static inline bool ShowGameOverScreen = false;  // it is before him
  static bool IsDue();
  static void CheckShowGameOverScreen();
  void OnLoadSuccess() override;

 private:
  void OnClickClose(Handle<SceneObject>);
};
