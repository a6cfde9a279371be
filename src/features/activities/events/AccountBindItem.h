#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Label;
class Sprite;

// A way to bind the account, by phone or by mail, and what that brings.
class AccountBindItem final : public Component {
 public:
  enum BindType : int32 { Phone = 1, Mail };
  static bool IsAbleBind(int64 boundAt);  // never bound, or more than 30 days ago

  int32 bindType = 0;
  Handle<Label> lbItemName;
  Handle<SceneObject> btnSelect, goMask, goRedPoint;
  std::vector<Handle<Sprite>> goRewardItem;

  void Init(int64 boundAt);  // UIMsg::Activity_AccountBind tells of taps, with the type
  void Fields(FieldList& f) override;

 private:
  void ShowRewards(bool able);
};
