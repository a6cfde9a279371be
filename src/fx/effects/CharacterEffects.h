#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class CharacterController;
class EntityPlayerBase;
class MeshRenderer;
class Rope;

// Fires of a hero: some while it stands, others while it moves.
class Role03FireEffect final : public Component {
 public:
  std::vector<Handle<SceneObject>> m_RunEffectListNode, m_StandbyEffectListNode;
  void resetEffect() { isOn_ = true; }
  void ShowTurneffect() { isOn_ = true; }
  void HideAllEffect();

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override {
    f("m_RunEffectListNode", m_RunEffectListNode, Optional)("m_StandbyEffectListNode", m_StandbyEffectListNode,
                                                            Optional);
  }

 private:
  void SetUp();
  void Show(bool runs, bool stands);
  Handle<EntityPlayerBase> hero_;
  std::string state_;
  bool isOn_ = false;
};

// Lets the first boss's tail hang down while it climbs in, and fall then.
class BossTailCtrl final : public Component {
 public:
  void Start() override;
  void Update() override;

 private:
  enum class Mode { None, Start, Climbing, End };
  void HoldAt(const char* place, float length);
  Mode mode_ = Mode::Start;
  float time_ = 0, length_ = 8;  // s
  Handle<SceneObject> control_, link_;
  Handle<Rope> rope_;
};

// The simple shadow below the hero. It is hidden where it would look wrong.
class ShadowController final : public Component {
 public:
  Handle<SceneObject> targetObj;
  void ShowPlayerShadow(bool show);
  void Update() override;
  void Fields(FieldList& f) override { f("targetObj", targetObj, Optional); }

 private:
  std::string lastState_;
};
