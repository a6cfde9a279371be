#pragma once
#include "core/MessageDispatcher.h"
#include "engine/scene/SceneObject.h"

class TheTrialOfBraveTips;
enum class MsgConst : int32;

// The store of a trial: a tree to walk up to.
class TheTrialOfBraveTree final : public Component {
 public:
  float showDistance = 5;
  Handle<TheTrialOfBraveTips> tips;
  void ClickJHUI();  // opens the store, if there is one and the hero lives

  void OnEnable() override;
  void Update() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  void _msgStartInterac(const Message<MsgConst>& message);
  void Leave();
  bool _isInJHArea = false;  // the hero is near
  bool isVisable = false;
};
