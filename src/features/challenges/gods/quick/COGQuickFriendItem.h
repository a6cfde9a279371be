#pragma once
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"

class Label;
class Sprite;
class Toggle;

// Somebody who offers his help. Two can come along: a third takes the place of the first.
class COGQuickFriendItem final : public Component {
 public:
  static constexpr size_t maxCheck = 2;
  static std::vector<Handle<COGQuickFriendItem>>& checkItem();  // the chosen ones, as in the store's list

  Handle<Sprite> head;
  Handle<Label> name_, level_, battleNum;
  Handle<Toggle> IToggle;
  Shared<Proto::CS::OtherRoleInfoRes> role;

  void Init(Shared<Proto::CS::OtherRoleInfoRes> info);
  void OnDayChanged();  // the box has been ticked or cleared
  void Fields(FieldList& f) override;

 private:
  void Leave();
};
