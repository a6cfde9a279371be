#pragma once
#include <string>
#include <vector>

#include "core/MessageDispatcher.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

class Animator;
class Collider;
class Material;
enum class MSG_Invades : int32;

// What is known of an invasion point before it stands.
struct InvadesPoint {
  int32 type = 0;  // 1 bell, 2 grave, 3 portal, 4 chaos
  Vector3 position, forward;
  std::string name;
  int32 refreshId = 0;
  std::string triggerName{};
  int32 monsterRefreshId = 0;
  float scale = 1;
  Action<Handle<SceneObject>> created{};
  bool isAbyss = false;
};

// A bell or a grave of the level at which an image of another player waits. All stand below "Portal".
class InvadesPointCtrl final : public Component {
 public:
  int32 type = 0;       // as above
  int32 refreshid = 0;  // group of spawn points
  int32 MonsterRefreshID = 0;
  std::string TriggerName;
  bool isAbyssGrave = false;
  Handle<Collider> trigger;
  Handle<SceneObject> HideEffObject;  // not there any more while the point dissolves,
  Handle<Animator> animator;          // which this plays

  static void CreateInvadesByType(const InvadesPoint& point);
  void SetProcess(int32 percent);  // dissolved so far

  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void OnHide(const Message<MSG_Invades>& message);  // it dissolves
  void OnOpen(const Message<MSG_Invades>& message);  // it bursts

  std::vector<Handle<Material>> materials_;
  int32 process_ = -1;
};
