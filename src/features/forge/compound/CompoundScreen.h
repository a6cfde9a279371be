/*
 * Declares the frame around the gem page and the equipment page, which switches between them and
 * passes choices and replies on to the right one.
 */
#pragma once
#include "Forward.h"
#include "ui/Screen.h"

class CompoundScreenControl;

// Makes gems and equipment out of other things.
class CompoundScreen final : public Screen<CompoundScreenControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void Update() override;

  void UpdateStoneInfo(Ptr<Data::CompoundGem> gem);
  void OnHandleCompoundStoneSuccess(const Proto::CS::CompoundRes& reply);
  void OnHandleCompoundEquipSuccess(int32 compoundId);

 private:
  void OnClickStone();
  void OnClickEquip();
  void OnClickClose();
  Routine ShowSuccess();
  Routine ShowFailure();
  // False from the start, as the gem page opens first.
  bool showsEquip_ = false;
};
