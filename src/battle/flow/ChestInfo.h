#pragma once
#include <vector>

#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "engine/scene/Component.h"

class AnimCtrl;
class Animator;
class CNetRecvMsg;
enum class MsgConst : int32;
enum class TreasureUpDownType : int32;

// A treasure chest. The hero opens it by a button, while it can be seen, is not locked and nobody invades.
class ChestInfo final : public Component {
 public:
  int32 chestType = 0;  // 1 has a sound of its own
  Handle<Animator> ChestAnimator;
  Ptr<Data::Collection> collectionData;
  static inline Handle<ChestInfo> golden;  // the level's golden one, as long as it is closed

  void InitChest(Ptr<Data::Collection> collection, Handle<AnimCtrl> animCtrl);
  void ResetChest();
  void SetHideState(bool hide);
  void SetLockState(bool lock);
  void OpenChestReq();
  void OpenChest(const CNetRecvMsg& msg);  // the server has
  TreasureUpDownType GetTreasureUpDownType() const;

  void Awake() override;
  void OnTriggerEnter(Handle<Collider> other) override;
  void OnTriggerExit(Handle<Collider> other) override;
  void Fields(FieldList& f) override;

 private:
  bool IsMine(const Message<MsgConst>& message) const;
  void onHideStateChange(const Message<MsgConst>& message);
  void onLockStateStateChange(const Message<MsgConst>& message);
  int32 GiveReward(const Proto::CS::OpenCollectionRes& reply);
  void Play(const std::string& animation);

  Handle<AnimCtrl> animCtrl_;
  bool isOpened_ = false, hideState_ = false, lockState_ = true;
};
