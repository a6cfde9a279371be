#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class ParticleSystem;
class Renderer;

// Lets a soul core's figure, or a part of its card, come and go, with the effects that belong to it.
class SoulCoreFadeInOut final : public Component {
 public:
  void Enable(bool delay);
  void Disable();
  void Stop();
  void SetDisappear();
  void ShowDirectly();
  void HideDirectly();
  void ResetEffSortingOrder();
  float Rate() const { return rate_; }

  bool isDoubleFaceCard = true;  // the player can turn it
  bool hasFrontFaceCard = true;
  bool needDissolve = true;
  float fadeInSpeed = 1, fadeOutSpeed = 1;  // per second
  float fadeInDelay = 0, fadeOutDelay = 0;
  Handle<ParticleSystem> particle;  // begins with each fade
  float particleFadeInDelay = 1.6f, particleFadeOutDelay = 0.5f;
  std::vector<std::string> effectNames;         // further effects, ...
  std::vector<int32> effectSortingLayerOffset;  // and how far above the figure
  bool loadEff = true;

  void Awake() override;
  void Start() override;
  void OnEnable() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void Write(float alpha, bool withDissolve = true);
  void Schedule(float seconds) { Invoke(On<&SoulCoreFadeInOut::Begin>(this), seconds); }
  void Begin() { executeFade_ = true; }
  void StartSkeleton();
  void PlayParticle(float delay);
  void OnEffect(Handle<SceneObject> effect, size_t place);
  void Order(const SceneObject& effect, size_t place) const;

  std::vector<Handle<Renderer>> renderers_;
  std::vector<Handle<SoulCoreFadeInOut>> effects_;
  float speed_ = 1, rate_ = 0;  // 0: not to be seen
  bool isFadeIn_ = false, executeFade_ = false;
};
