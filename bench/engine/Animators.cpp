/*
 * Times the evaluation of 100 animators that share one controller of 60 looping clips. Setup
 * brings them into three states by their index modulo 3: fading, moving an object by the
 * animation, or just playing.
 */
#include <benchmark/benchmark.h>

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

namespace {

struct Mover : Component {
  Vector3 way;
  void OnAnimatorMove() override { way += animator->deltaPosition; }
  // Looks the animator up on its own object, so the Animator must be added before the Mover.
  void Awake() override { animator = Get<Animator>(); }
  Handle<Animator> animator;
};

struct Plain : Component {};

// 100 fighters of a crowded battle: a third fades, a third moves by its animation. At most 0.1 ms.
void HundredAnimators(benchmark::State& state) {
  AnimatorController controller;
  controller.clips.resize(60);
  for (size_t i = 0; i < controller.clips.size(); i++) {
    controller.clips[i].name = "attack_" + std::to_string(i);
    controller.clips[i].loop = true;
  }
  // Only this clip moves its root, and it is the one all animators play.
  controller.clips[7].rootZ.keys = {{0, 0, 1, 1}, {1, 1, 1, 1}};
  std::vector<Handle<Animator>> animators;
  for (int i = 0; i < 100; i++) {
    auto object = SceneObject::Create();
    for (int j = 0; j < 6; j++) object->Add<Plain>();
    auto animator = object->Add<Animator>();
    animator->controller = &controller;
    if (i % 3 == 1) object->Add<Mover>();
    animators.push_back(animator);
  }
  Time::deltaTime = 0.016f;
  Animator::EvaluateAll();
  for (size_t i = 0; i < animators.size(); i++) {
    animators[i]->Play("attack_7", 0);
    if (i % 3 == 0) animators[i]->Evaluate(0);
    // The fade lasts a million seconds, so these animators still blend two clips at the end of the
    // run.
    if (i % 3 == 0) animators[i]->CrossFadeSeconds("attack_50", 1e6f);
  }
  for (auto _ : state) Animator::EvaluateAll();
}
BENCHMARK(HundredAnimators);

}  // namespace

BENCHMARK_MAIN();
