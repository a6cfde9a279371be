#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "engine/scene/SceneObject.h"
#include "lang/Map.h"
#include "ui/Holds.h"

class EntryShowPanel;
class Grid;
class MemberInfoItem;
class NetworkMonsterServer;
class QuickChatItem;
class Sprite;

enum class MultiBattleGameMode : int32 { None, TeamBattle, BossRush, InstanceRank, PVP };

// The party on the combat panel: members, phrases, voices.
class TeamInfoPanel final : public Component {
 public:
  void Init(MultiBattleGameMode mode);
  void ShowChangeCameraBtn();  // the own hero is out, others still fight

  Handle<SceneObject> btnOpenMembers, MembersPanel;
  Handle<Sprite> MembersPanelBG;  // as high as there are members, in steps
  Handle<Grid> memberGrid;
  Handle<MemberInfoItem> memberItemPrefab;
  Handle<SceneObject> btnOpenChat, quickChatPanel, besidePhrases;
  Handle<Grid> chatGrid;
  Handle<QuickChatItem> chatItemPrefab;
  Handle<Sprite> quickChat1, quickChat2, quickChat3;  // phrases with a picture
  Handle<SceneObject> btnChangeCamera;
  Handle<EntryShowPanel> entryPanel;  // the combat panel fills it
  Handle<SceneObject> btnMicrophone, enableMicrophone, disableMicrophone;
  Handle<SceneObject> btnTeamSound, enableSound, disableSound;

  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void InitChat();
  void InitmemberInfo();
  void InitVoiceChat();
  void ShowVoices();
  void SetMembersBGHeight(int32 count);
  void ClickQuickChat(const std::string& content);
  void ClickChangeCamera();
  void BroadcastPlayerHpChangMsg(const Message<UIMsg>& message);
  void BroadcastPlayerDamageNum(const Message<UIMsg>& message);

  MultiBattleGameMode GMode{};
  Map<uint64, Handle<MemberInfoItem>> memberInfoDic;  // by their client
  std::vector<std::pair<Handle<NetworkMonsterServer>, Handle<MemberInfoItem>>> robots_;
  Held<HoldJoystick> watches_;  // he needs the pointer to choose whom
};
