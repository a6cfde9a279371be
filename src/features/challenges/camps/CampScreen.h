#pragma once
#include "engine/scene/Maths.h"
#include "ui/Screen.h"

class CampInfoPanel;
class CampScreenControl;
class CampSwitchScreen;
class RenderTexture;

// The role's camp: its totem, how far it has come, its daily gift, and the ways to its ranking, shop and tasks.
class CampScreen final : public Screen<CampScreenControl> {
 public:
  static void ChooseFor(Action<> then);  // for what only members of a camp can do
  void OnLoadSuccess() override;
  void Update() override;
  void OnClose() override;

 private:
  void ShowTotem(int32 camp);
  void OnDrag(Vector2 delta);
  void OpenSwitch();
  void OnClickRank();
  void OnClickSwitch();
  void OnClickShop();
  void OnClickTask();
  void OnClickConfront();
  void ShowConfront();  // the way there, while there is one
  void OnChosen();
  void OnClickClose();

  Handle<CampInfoPanel> mCampInfoPanel;
  Handle<CampSwitchScreen> mCampSwitchScreen;
  Handle<RenderTexture> render;
  Handle<SceneObject> goCamp;
  int32 curTotemsCamp = 0;
  Action<> then_;
};
