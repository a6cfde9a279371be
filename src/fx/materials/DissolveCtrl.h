#pragma once
#include <vector>

#include "engine/scene/Component.h"

class Material;
class Renderer;

// Lets a model dissolve, or the other way round. It appears that way when it comes.
class DissolveCtrl final : public Component {
 public:
  std::vector<Handle<Renderer>> skr;  // what dissolves
  bool bStart = false;                // set it to begin
  float fTimeLenTotal = 2;            // s
  float InvTimeLenToltal = 2;         // s, of appearing
  bool needInvDisslove = true;        // when it comes
  bool playEff = true;                // with smoke

  void SetDissolveTotalTime(float t) { fTimeLenTotal = t; }
  void InvDissolve();  // appears

  void Start() override;
  void Update() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  void Set(const char* property, float value);
  void Dissolve();
  void Appear();

  float time_ = 0, appearTime_ = 0;  // s
  bool isAppearing_ = false;
  Handle<SceneObject> smokePattern_, smoke_;
  std::vector<Handle<Material>> worn_;  // so far: a hit may lend it others for a moment
};
