#pragma once
#include <string>

#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "engine/scene/SceneObject.h"
#include "ui/Holds.h"

enum class MsgConst : int32;

enum class SoulCoreEffState : int32 { None, CommonState, SacrificeState, SaviorState };

// The soul core that is left of some foes. Who walks into it chooses between sacrifice and savior.
class SoulCoreEffCtrl final : public Component {
 public:
  Handle<SceneObject> LoopEffect, SacrificeEffect, SaviorEffect;
  Handle<SceneObject> SoulCorePos;                // above it the images of souls
  Handle<SceneObject> deadDropPos, aliveDropPos;  // where the reward falls
  Handle<Collider> boxCol;
  SoulCoreEffState SoulCoreState{};
  bool isUndecided = false;        // it stands there, and nobody has chosen yet
  std::string soul;                // whose it is, as "monster_image"
  Vector3 spot;                    // where it stands
  Held<HideFightButtons> buttons;  // while the hero stands in it, and for the reward

  // The level's; absent when the level has no place for one.
  static void LoadSoulImageBaseEff(Action<Handle<SoulCoreEffCtrl>> loaded);
  void Init(const Map<int32, Ptr<Data::DeadAlive>>& rows);  // loads the images beforehand

  void ShowDeadOrAlive(const std::string& name, Vector3 place, float delay);
  void SetLoopEffect();
  void SetSacrificeEffect();
  void SetSaviorEffect();
  void ChangeSoulCoreHero(const std::string& name);  // shows its image
  Vector3 GetDropPos(bool dead) const;

  void Awake() override;
  void OnTriggerEnter(Handle<Collider> other) override;
  void OnTriggerExit(Handle<Collider> other) override;
  void Fields(FieldList& f) override {
    f("LoopEffect", LoopEffect)("SacrificeEffect", SacrificeEffect)("SaviorEffect", SaviorEffect);
    f("SoulCorePos", SoulCorePos, Optional)("deadDropPos", deadDropPos, Optional)("aliveDropPos", aliveDropPos,
                                                                                  Optional);
  }

 private:
  void LoadImage(const std::string& name, bool show);
  static Routine Appear(Handle<SoulCoreEffCtrl> core, std::string name, Vector3 place, float delay);
  Routine Stand(std::string name, Vector3 place, float delay);
  void SetEffects(SoulCoreEffState state, Handle<SceneObject> effect);
  void LetSoulGo();
  Routine AwaitRobot();
  bool IsTouchedByHero(Handle<Collider> other) const;
  void OpenChoice();
  void CloseChoice();
  void OnBattleStateChange(const Message<MsgConst>& message);
  bool MustClose() const;
  void Open();
  void Close();

  Map<std::string, Handle<SceneObject>> images_;
  bool isShow_ = false;  // it has opened the choice
};

// Carries the hero a little into the core, the first time that it is touched.
class SoulcoreCollision final : public Component {
 public:
  float offsetRate = 1;
  void OnCollisionEnter(Handle<Collider> other) override;
  void Fields(FieldList& f) override { f("offsetRate", offsetRate, Optional); }

 private:
  bool firstCollision_ = true;
};
