/*
 * Lends particle systems and takes them back, with one pool for each colour space. Get moves a
 * system from a free queue to used_, or copies the pattern if none waits; Ret finds in used_ which
 * pool it came from. Before a change of scene the registered players are told, so that they can
 * return theirs in time.
 */
#include "fx/particles/PSManager.h"

#include <algorithm>

#include "core/MessageDispatcher.h"
#include "core/events/PSPoolMsg.h"
#include "engine/bundles/AssetBundle.h"
#include "engine/render/ParticleSystem.h"
#include "fx/particles/PSPlayer.h"

using Messages = MessageDispatcher<PSPoolMsg>;

void PSManager::Awake() {
  AwakeDontDestroyOnLoad();
  // A surplus instance must not make a second root or listen as well.
  if (Instance().Get() != this) return;
  root_ = SceneObject::Create("PSRoot", object);
  Messages::AddListener(PSPoolMsg::Msg_BeforeSwitchScene, On<&PSManager::OnBeforeSwitchScene>(this));
}
Handle<ParticleSystem> PSManager::Get(bool applyActiveColorSpace) {
  // The flag serves as index, 0 or 1. Waiting systems that have been destroyed are dropped on the
  // way.
  auto& [pattern, free] = pools_[applyActiveColorSpace];
  while (!free.empty() && !free.front()) free.pop_front();
  Handle<ParticleSystem> system;
  if (free.empty()) {
    if (!pattern) pattern = BuiltIn::Load<SceneObject>(applyActiveColorSpace ? "PSR1" : "PSR0");
    system = pattern->Copy(root_)->Get<ParticleSystem>();
    system->Stop(true, true);
  } else {
    system = free.front();
    free.pop_front();
  }
  used_[system] = applyActiveColorSpace;
  return system;
}

void PSManager::Ret(Handle<ParticleSystem> system) {
  const auto found = used_.find(system);
  // Also stops a second return, which would queue the same system twice and lend it to two
  // effects.
  if (!system || found == used_.end()) return;
  pools_[found->second].free.push_back(system);
  used_.erase(found);
  system->object->SetParent(root_);
  system->object->SetActive(true);
  system->Stop(true, true);
  system->emission.enabled = false;
}

void PSManager::AddPSPlayer(Handle<PSPlayer> player) {
  if (!Has(players_, player)) players_.push_back(player);
}

// What is in use would go with the scene.
void PSManager::OnBeforeSwitchScene(const Message<PSPoolMsg>&) {
  std::erase_if(used_, [](auto& used) { return !used.first; });
  // A copy, since players may join or leave while the loop runs.
  const auto players = players_;
  for (auto& player : players)
    if (player) player->OnBeforeSwitchScene();
}
