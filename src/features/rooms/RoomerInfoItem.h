#pragma once
#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "engine/scene/SceneObject.h"

class CNetRecvMsg;
class Label;
class NetworkUserData;
class SpeakerNet;
class Sprite;
enum class PvpAttrType : int32;

// The card of a seat in a room: empty, with a member, a robot, or the likeness of another player.
class RoomerInfoItem final : public Component {
 public:
  using Click = Action<Handle<SceneObject>>;
  void Init(Handle<NetworkUserData> _userData, Click _onClickInviteCallback, Click _onClickCheckInfoCallback);
  void InitAI(Shared<Proto::CS::OtherRoleInfoRes> _aiInfo, Click _onClickCheckInfoCallback);
  void ShowMirrirInfo(Shared<Proto::CS::OtherRoleInfoRes> otherRoleInfoRes, bool isMatching);
  void UpdatePlayerReadyInfo();
  void UpDatePvpRankScoreInfo(PvpAttrType pvpType);  // his duel rank where all fight with the same attributes
  void ShowSelectState(bool isShow);

  Handle<NetworkUserData> UserData() const { return userData; }
  bool IsAI() const { return isAI; }
  Shared<Proto::CS::OtherRoleInfoRes> AIRoleInfo() const { return aiRoleInfo; }
  Handle<SpeakerNet> mSpeakerNet;  // his voice; absent while he has none

  Handle<SceneObject> btnInvite, playerInfo;  // of an empty seat, of a taken one
  Handle<SceneObject> hostOwner, clientOwner, isReady, goShowPlayerInfo, goSelect;
  Handle<Label> lbReadyState, lbName, lbLv, lbFightForceTitle, lbFightForce;
  Handle<Sprite> spHeadIcon, spCamp;
  Handle<SceneObject> goMicrophone, goMCancel, goMProhibit, goReceiver;

  void Awake() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void ShowPlayerInfo();
  void ShowAIRoleInfo();
  void ShowRole(const Proto::Com::RoleInfo& role);
  void OnPVPRoleRank(const CNetRecvMsg& msg);
  void OnJoinVoiceRoom(const Message<UIMsg>& message);

  Handle<NetworkUserData> userData;
  bool isAI = false;
  Shared<Proto::CS::OtherRoleInfoRes> aiRoleInfo;
};

// A seat in the panels of the game hall.
class RoomerInfo final : public Component {
 public:
  void Init(Handle<NetworkUserData> userData);  // nobody: it waits for one
  void ChangeHeadIconDir();                     // looks the other way
  Handle<Label> playerName;
  Handle<SceneObject> playerHead;
  void Fields(FieldList& f) override;
};

// A line with a member's name.
class RoomMemberInfo final : public Component {
 public:
  void Init(Handle<NetworkUserData> userData);
  Handle<Label> memberName;
  void Fields(FieldList& f) override;
};
