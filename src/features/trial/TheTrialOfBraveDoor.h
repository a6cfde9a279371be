#pragma once
#include "core/MessageDispatcher.h"
#include "engine/scene/SceneObject.h"

class TheTrialOfBraveTips;
enum class MsgConst : int32;

// A door to the next layer of a trial. It says what waits behind it; in a room only the host may take one.
class TheTrialOfBraveDoor final : public Component {
 public:
  static bool IsForHost();  // this player must wait until he chooses
  int32 num = 0;            // its place in the store's lists
  Handle<TheTrialOfBraveTips> tips;
  void UpdateDoor();  // it leads elsewhere
  void DoorEnter();
  bool HasHero() const { return _isInArea && isVisable; }
  void Offer();  // to the hero who stands in it

  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void OnTriggerEnter(Handle<Collider> other) override;
  void OnTriggerExit(Handle<Collider> other) override;

 private:
  void OnStartInterac();
  void StopListening();
  int32 LevelConf() const;  // what is behind it
  int32 BossCount() const;
  bool _isInArea = false;
  bool isVisable = false;
};
