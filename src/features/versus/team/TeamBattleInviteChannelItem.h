#pragma once
#include "engine/scene/SceneObject.h"

class Button;
class Label;
class Sprite;
namespace Proto::CS {
enum ChannelType : int;
}

// A line of a room's invitations: everybody in a channel of the chat. Each channel takes one every 20 seconds,
// whichever room it comes from.
class TeamBattleInviteChannelItem final : public Component {
 public:
  void Init(Proto::CS::ChannelType channelType, Action<Handle<SceneObject>> callback);  // which sends the invitation

  Handle<Sprite> spChannel;
  Handle<Label> lbChanelName;
  Handle<Button> btnInvite;
  void Fields(FieldList& f) override;

 private:
  void OnClickInvite(Handle<SceneObject> go);
  Proto::CS::ChannelType channelType{};
  Action<Handle<SceneObject>> clickInviteCallback;
};
