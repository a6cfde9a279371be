#pragma once
#include <vector>

#include "core/MessageDispatcher.h"
#include "engine/scene/Component.h"

class Animation;
class LevelSelectPanel;
class MeshRenderer;
enum class MsgConst : int32;

// What the world map shows of how far the player has come: lands wake up, and the sun rises over the second world.
class WorldmapEffectControl final : public Component {
 public:
  Handle<Animation> sunmoonAni;
  Handle<SceneObject> goUrldWaterFlowEff, goFireHaloEff, goSanctuaryFogEff, goLightBarrierEff;
  std::vector<Handle<SceneObject>> goDwarfGuangQuanEff, goRainbowUnlockEff, goRainbowLockEff;  // by world, from 1
  Handle<MeshRenderer> world_Ember_mesh;
  Handle<Animation> emberUnlockAni;
  bool isSunHaveShow = false;
  Handle<RoutineRun> showSunUnlockAni;  // the sun rises; the map holds still meanwhile

  void ShowSunAni();
  void showSunAni(bool show);  // or locked
  void ShowWorld();            // of the present difficulty
  void ShowSun() {}
  void SunUnlockEvent(const Message<MsgConst>& message);

  void Start() override;
  void Fields(FieldList& f) override;

 private:
  Routine ShowSunUnlockAni();
  void ShowGuideMask(bool show);
  void SetSaturation(float saturation);
  void SetClip(const char* clip);
};
