#pragma once
#include <array>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class SkillTreeControl;
class Toggle;
enum class FunctionType : int32;

// What happens on a job's skill tree.
class SkillTreeScreen final : public Component {
 public:
  Handle<SkillTreeControl> mControl;
  bool isChangeSkill = false;  // a leaf is being chosen for a place of a link

  void SetUp();  // once it has its control
  void UpdateSkillTree();
  void EnterChangeSkill(int32 leaf, bool isChangeSkill);  // -1: no leaf is chosen beforehand
  void MoveSkillLeafsArea(float x, float duration);
  void CenterOn(const SceneObject& leaf, float duration);
  void OnDragSkillArea(Vector2 pixels);
  void OnPressSkillDrag(bool pressed);  // a move stops where it is
  void OnClickClose(Handle<SceneObject> btn);

  void OnEnable() override;
  void OnDisable() override { isChangeSkill = false; }

 private:
  std::array<Handle<Toggle>, 3> Jobs() const;
  void PrepareJob(int32 style, FunctionType function);
  void ShowJob();
  void ChangeJob(int32 style);
  void CloseDetail(Handle<SceneObject> btn);
  void RefreshCharacterBtn();
  void OpenCharacterLeaf();
  void ShowProgress(float x);
  Vector3 Limited(Vector3 place) const;

  int32 processTotalLength_ = 193;       // half the way of the indicator
  float lowest_ = -682, highest_ = 412;  // of the area's x
};
