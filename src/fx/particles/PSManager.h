#pragma once
#include <array>
#include <deque>
#include <unordered_map>
#include <vector>

#include "core/Singletons.h"

class PSPlayer;
class ParticleSystem;
enum class PSPoolMsg : int32;
template <class T>
struct Message;

// Particle systems for effects that are stored in files. Those that nobody uses wait below it, whatever the scene.
class PSManager final : public BehaviorSingleton<PSManager> {
 public:
  Handle<ParticleSystem> Get(bool applyActiveColorSpace);
  void Ret(Handle<ParticleSystem> system);  // one that it has handed out

  void AddPSPlayer(Handle<PSPlayer> player);
  void RemovePSPlayer(Handle<PSPlayer> player) { std::erase(players_, player); }

  void Awake() override;

 private:
  void OnBeforeSwitchScene(const Message<PSPoolMsg>& message);

  struct Pool {
    Handle<SceneObject> pattern;
    std::deque<Handle<ParticleSystem>> free;
  };
  std::array<Pool, 2> pools_;  // by colour space
  std::unordered_map<Handle<ParticleSystem>, bool> used_;
  Handle<SceneObject> root_;
  std::vector<Handle<PSPlayer>> players_;
};
