#pragma once
#include "core/MessageDispatcher.h"
#include "engine/scene/Component.h"
#include "player/LedHero.h"

class EntityPlayerMain;
enum class MsgConst : int32;

// Turns a hero into its rage form and back, when its anger has run out.
class BSController final : public Component {
 public:
  Handle<EntityPlayerMain> player;
  bool isInBS = false;            // from the first animation until the models have changed back
  bool _isBSStartFinish = false;  // the rage model has taken over
  bool isEnding = false;          // it has been asked to change back

  bool IsInBS() const { return isInBS && _isBSStartFinish; }
  bool IsInBSAnimating() const { return isInBS && !_isBSStartFinish; }
  float bsMaxTime() const;  // s

  void BeginBS();      // a state has listened to the request, in a duel some time later
  void StartBS();      // changes the models
  void EndBS();        // and back
  void ResetBSBool();  // nothing has come of it
  void NetStartBS();   // at once: for heroes of other clients
  void NetEndBS();     // at once, for whatever leads out of it

  void Start() override;
  void Update() override;

 private:
  void OnStartRequest(const Message<MsgConst>& message);
  void OnEndRequest(const Message<MsgConst>& message);
  void OnEndImmediately(const Message<MsgConst>& message);
  bool IsFor(const Message<MsgConst>& message) const;
  void ShowRageModel(bool rage);

  float duration_ = 20, past_ = 0;  // s
  Held<LeadHero> joystick_;         // while a change plays
};
