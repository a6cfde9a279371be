/*
 * Runs the party display in combat: quick phrases, the list of members with their health and
 * damage, and the voice switches. Init decides by mode which of these are set up and has to come
 * first, as the rest relies on its bindings. Members' rows are changed by messages that carry a
 * client id, while robots have no such id and are read every frame in Update. Update also notices
 * members who have left ConnectPlayerDic. The voice switches keep no state of their own and ask
 * RelayVoiceNetwork each time.
 */
#include "features/rooms/TeamInfoPanel.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "audio/RelayVoiceNetwork.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/common/Typed.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/data_quick_chat.pb.h"
#include "engine/input/Input.h"
#include "engine/ui/Widgets.h"
#include "features/quests/QuestNetInfo.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/QuickChatItem.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/NetworkRoleClient.h"
#include "features/session/NetworkRoleData.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkUserData.h"
#include "features/session/modes/NetworkTeamBattleClient.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"
#include "ui/bars/EntryShowPanel.h"
#include "ui/bars/MemberInfoItem.h"

using Bus = MessageDispatcher<UIMsg>;

namespace {

enum : int32 { kWithPicture = 1, kText };  // kinds of phrases

// What the host says of a member's hero; absent once he or it has gone.
template <class T>
Handle<T> HeroOf(uint64 client) {
  auto* player = GameNetPortal::Instance()->ConnectPlayerDic.Find(client);
  return player && *player && (*player)->NetworkRole ? (*player)->NetworkRole->Get<T>() : nullptr;
}

// The panel is tested at the click, not when the button is bound, so a layout without it is fine.
Action<Handle<SceneObject>> Toggles(Handle<SceneObject> panel) {
  return [panel](auto) {
    if (panel) panel->SetActive(!panel->ActiveSelf());
  };
}

}  // namespace

// memberGrid and chatGrid are dereferenced unchecked and so aren't Optional; MembersPanelBG is,
// which is why SetMembersBGHeight tests it.
void TeamInfoPanel::Fields(FieldList& f) {
  f("btnOpenMembers", btnOpenMembers, Optional)("MembersPanel", MembersPanel, Optional);
  f("MembersPanelBG", MembersPanelBG, Optional)("memberGrid", memberGrid)("memberItemPrefab", memberItemPrefab);
  f("btnOpenChat", btnOpenChat, Optional)("quickChatPanel", quickChatPanel)("chatGrid", chatGrid);
  f("besidePhrases", besidePhrases, Optional);
  f("chatItemPrefab", chatItemPrefab)("quickChat1", quickChat1, Optional)("quickChat2", quickChat2, Optional);
  f("quickChat3", quickChat3, Optional)("btnChangeCamera", btnChangeCamera)("entryPanel", entryPanel, Optional);
  f("btnMicrophone", btnMicrophone, Optional)("enableMicrophone", enableMicrophone, Optional);
  f("disableMicrophone", disableMicrophone, Optional)("btnTeamSound", btnTeamSound, Optional);
  f("enableSound", enableSound, Optional)("disableSound", disableSound, Optional);
}

void TeamInfoPanel::Init(MultiBattleGameMode mode) {
  // Has to be set before InitChat, which picks the phrases by it.
  GMode = mode;
  Show(btnChangeCamera, false);
  if (mode != MultiBattleGameMode::None) InitChat();
  if (mode == MultiBattleGameMode::BossRush) {  // its own display has the members
    Show(btnOpenMembers, false);
    Show(MembersPanel, false);
  }
  // BossRush, InstanceRank and PVP end here with phrases alone; member rows, the camera button and
  // voices are for TeamBattle.
  if (mode != MultiBattleGameMode::TeamBattle) return;
  InitmemberInfo();
  BindClick(btnChangeCamera, On<&TeamInfoPanel::ClickChangeCamera>(this));
  InitVoiceChat();
}

// ---- Phrases

void TeamInfoPanel::InitChat() {
  auto phrases = [this](int32 kind) {
    return DataManager::Instance()->GetQuickChatListBuyModeType(static_cast<int32>(GMode), kind);
  };
  Show(chatItemPrefab, false);
  for (auto& button : {btnOpenChat, besidePhrases}) BindClick(button, Toggles(quickChatPanel));
  const Handle<Sprite> icons[] = {quickChat1, quickChat2, quickChat3};
  for (size_t i = 0; auto& row : phrases(kWithPicture)) {
    if (i == std::size(icons)) break;
    // The index moves on even when the layout lacks this icon, so the phrase is lost with it.
    // Without quickChat2 the second phrase is left out and the third still goes to quickChat3.
    // Phrases beyond the third are ignored.
    auto icon = icons[i++];
    if (!icon) continue;
    icon->spriteName = row->chat_icon();
    BindClick(icon, {this, [this, row] { ClickQuickChat(row->chat_text()); }});
  }
  for (auto& row : phrases(kText))
    AddChild(chatGrid->object, chatItemPrefab)->Init(row->chat_text(), On<&TeamInfoPanel::ClickQuickChat>(this));
  chatGrid->Reposition();
}

void TeamInfoPanel::ClickQuickChat(const std::string& content) {
  auto hero = AppGlobal::m_MainPlayer;
  // While the player has no hero, or the hero has no shared object, the phrase isn't sent; the
  // panel closes all the same.
  if (auto shared = hero && hero->MLEntityObj ? hero->MLEntityObj->Get<NetworkRoleServer>() : nullptr)
    shared->SendMessageToOtherServerRpc(1, Store()->RoleBaseInfo->name(), content);
  Show(quickChatPanel, false);
  if (DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_Active)
    QuestNetInfo::TTOBQuestTypeInfo[TTOBQuestType::sendChatCount]++;
}

// ---- Members

void TeamInfoPanel::InitmemberInfo() {
  BindClick(btnOpenMembers, Toggles(MembersPanel));
  Show(MembersPanelBG, true);
  Show(memberItemPrefab, false);
  for (auto& [client, player] : GameNetPortal::Instance()->ConnectPlayerDic) {
    auto row = AddChild(memberGrid->object, memberItemPrefab);
    // A member's hero may not be there yet. His row then starts with 0 of 0 and is corrected by
    // the first health message after the hero has come.
    auto hero = HeroOf<NetworkRoleData>(client);
    row->Init(CommonUtil::Typed(player->UserName), hero ? hero->RoleHpVariable.Value() : 0,
              hero ? hero->RoleHpMaxVariable.Value() : 0);
    memberInfoDic[client] = row;
  }
  for (auto& robot : NetworkMonsterServer::Robots()) {
    auto role = robot->RobotRole();
    auto row = AddChild(memberGrid->object, memberItemPrefab);
    row->Init(role ? CommonUtil::Typed(role->roleinfo().name()) : "", robot->NetworkHp, robot->NetworkMaxHp);
    // Kept as pairs with their rows, since robots have no client id to look them up by.
    robots_.emplace_back(robot, row);
  }
  memberGrid->Reposition();
  SetMembersBGHeight(ToInt(memberInfoDic.size() + robots_.size()));
  // Listening starts after the rows are made. Health and damage messages are thus followed in
  // TeamBattle only.
  Bus::AddListener(UIMsg::TeamBattle_RoleHpChange, On<&TeamInfoPanel::BroadcastPlayerHpChangMsg>(this));
  Bus::AddListener(UIMsg::TeamBattle_RoleDamageNumChange, On<&TeamInfoPanel::BroadcastPlayerDamageNum>(this));
}

// Of members each change is told. What those have done who have gone still counts.
void TeamInfoPanel::Update() {
  if (Input::cursorLocked) Show(quickChatPanel, false);  // nobody can choose any more
  const auto& here = GameNetPortal::Instance()->ConnectPlayerDic;
  // Takes one leaver a frame, because the entry is erased below; if two leave at once, the second
  // is handled in the next frame.
  auto gone = std::ranges::find_if(memberInfoDic, [&](auto& member) { return !here.contains(member.key); });
  if (gone != memberInfoDic.end()) {
    auto battle = RelaySceneClient::Instance.As<NetworkTeamBattleClient>();
    // Who is lost while the level loads was never there: those who load longer have no row for him either.
    if (battle && !battle->HasBegun()) {
      // The grid closes the gap, while the height of the background stays as it was. Without a
      // team battle, or once it has begun, the row is kept and marked instead.
      gone->value->object->SetActive(false);
      memberGrid->Reposition();
    } else {
      gone->value->ShowGone();
    }
    // The key is copied first, as the original lies in the very entry that is being erased. Later
    // messages about this client find no row and change nothing.
    memberInfoDic.erase(uint64{gone->key});
  }
  for (auto& [robot, row] : robots_) {
    // The row of a robot that is gone keeps its last numbers.
    if (!robot) continue;
    row->UpdateHp(robot->NetworkHp, robot->NetworkMaxHp);
    row->UpdateDamageNum(robot->NetworkDamageNum);
  }
}

void TeamInfoPanel::SetMembersBGHeight(int32 count) {
  // The height goes in steps: 2 members get 3 rows, 5 get 8, 9 get 10 and 12 get 12. With cells 40
  // high, 5 members make 8 * 40 + 8 = 328.
  const int32 rows = count <= 2 ? 3 : count <= 4 ? 5 : count <= 7 ? 8 : std::max(count, 10);
  if (MembersPanelBG) MembersPanelBG->SetHeight(ToInt(static_cast<float>(rows) * memberGrid->cellHeight) + 8);
}

// The message only says whose health has changed. The values are read from the hero now, so a late
// message still shows the current state; with no row or no hero it is ignored.
void TeamInfoPanel::BroadcastPlayerHpChangMsg(const Message<UIMsg>& message) {
  const uint64 client = message.data.Or(uint64(0));
  auto* row = memberInfoDic.Find(client);
  auto hero = HeroOf<NetworkRoleData>(client);
  if (row && hero) (*row)->UpdateHp(hero->RoleHpVariable, hero->RoleHpMaxVariable);
}
void TeamInfoPanel::BroadcastPlayerDamageNum(const Message<UIMsg>& message) {
  const uint64 client = message.data.Or(uint64(0));
  auto* row = memberInfoDic.Find(client);
  // Damage is kept by NetworkRoleClient, not by NetworkRoleData as health is.
  auto hero = HeroOf<NetworkRoleClient>(client);
  if (row && hero) (*row)->UpdateDamageNum(hero->NetworkDamageNum);
}

// Init hides the button and binds its click for TeamBattle alone, so this is of use after Init in
// that mode.
void TeamInfoPanel::ShowChangeCameraBtn() {
  Show(btnChangeCamera, true);
  watches_ = true;
}
void TeamInfoPanel::ClickChangeCamera() {
  // In any other battle the cast gives nothing and the click has no effect.
  if (auto battle = RelaySceneClient::Instance.As<NetworkTeamBattleClient>()) battle->ChangeNextBattlePlayerCamera();
}

// ---- Voices

void TeamInfoPanel::InitVoiceChat() {
  BindClick(btnMicrophone, {this, [this] {
                              auto voices = RelayVoiceNetwork::Instance();
                              voices->OnSetMicrophoneEnabled(!voices->IsMicrophoneOpen());
                              // The icons are set from what the network now reports, not from what
                              // was asked for; if the switch didn't take, they stay as they were.
                              ShowVoices();
                            }});
  BindClick(btnTeamSound, {this, [this] {
                             auto voices = RelayVoiceNetwork::Instance();
                             voices->OnSetTeamSoundEnabled(!voices->IsTeamSoundOpen());
                             ShowVoices();
                           }});
  ShowVoices();
}
// Shows one icon of each pair. It runs at the start and after a click on either button, so a
// change made elsewhere appears only then.
void TeamInfoPanel::ShowVoices() {
  auto voices = RelayVoiceNetwork::Instance();
  Show(enableMicrophone, voices->IsMicrophoneOpen());
  Show(disableMicrophone, !voices->IsMicrophoneOpen());
  Show(enableSound, voices->IsTeamSoundOpen());
  Show(disableSound, !voices->IsTeamSoundOpen());
}
