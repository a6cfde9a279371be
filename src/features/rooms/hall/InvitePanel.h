#pragma once
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "engine/scene/SceneObject.h"

class Grid;
class InputField;
class PlayerInfoItem;

// The host looks for players and invites them one by one.
class InvitePanel final : public Component {
 public:
  void Show();
  void Hide();

  Handle<SceneObject> uiMask, btnSerach;
  Handle<InputField> iptSerach;
  Handle<Grid> grid;
  Handle<PlayerInfoItem> itemTemplate;
  void Fields(FieldList& f) override;

 private:
  void OnClickSerach();
  void OnFriendSearch(const Message<UIMsg>& message);
  int32 index = 0;  // of the next row: they are striped
};
