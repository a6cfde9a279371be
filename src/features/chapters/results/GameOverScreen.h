#pragma once
#include "ui/Screen.h"

class GameOverScreenControl;

// The picture at the end of the story.
class GameOverScreen final : public Screen<GameOverScreenControl> {
 public:
  static inline bool ShowGameOverScreen = false;
  static void NeedShowGameOverScreen(bool bShow);  // with the next city; the server remembers the end in any case
  static void CheckShowGameOverScreen();
  void OnLoadSuccess() override;

 private:
  void OnClickClose(Handle<SceneObject>);
};
