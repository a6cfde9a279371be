/*
 * Fills the cards and name lines that show who sits in a room. A card is set by Init for a member
 * or an empty seat, by InitAI for a robot, or by ShowMirrirInfo for the likeness of another
 * player; the last two share ShowRole, while a member's data come from his NetworkUserData. Init
 * and InitAI each drop what the other has set, so a card can change hands. Ready state and duel
 * rank are refreshed by separate calls, which do nothing while the card has no member. Update
 * shows the state of the voice that FindVoice has found.
 */
#include "features/rooms/RoomerInfoItem.h"

#include "audio/VoiceSpeakers.h"
#include "battle/unit/FightForce.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/Logger.h"
#include "core/common/Typed.h"
#include "cs/cs_pvp_system.pb.h"
#include "cs/cs_role.pb.h"
#include "data/Language.h"
#include "engine/audio/Voice.h"
#include "engine/scene/Random.h"
#include "engine/ui/Widgets.h"
#include "features/city/MainCityScreen.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/session/NetworkUserData.h"
#include "features/versus/PvpHistoryPanel.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "net/send/Versus.h"
#include "ui/SmallWords.h"

using CommonUtil::Typed;

static bool IsHostOfRoom(const NetworkUserData& member) { return member.OwnerClientId() == RelayManager::kHost; }

// The Optional names that are used here are reached through Show and SetTxt; lbName, lbLv and
// lbFightForce are dereferenced directly, so they have to be bound.
void RoomerInfoItem::Fields(FieldList& f) {
  f("btnInvite", btnInvite)("playerInfo", playerInfo)("hostOwner", hostOwner)("clientOwner", clientOwner);
  f("isReady", isReady, Optional)("lbReadyState", lbReadyState, Optional)("spHeadIcon", spHeadIcon);
  f("spCamp", spCamp)("lbName", lbName)("lbLv", lbLv)("lbFightForceTitle", lbFightForceTitle, Optional);
  f("lbFightForce", lbFightForce)("goShowPlayerInfo", goShowPlayerInfo)("goSelect", goSelect, Optional);
  f("goMicrophone", goMicrophone, Optional)("goMCancel", goMCancel, Optional);
  f("goMProhibit", goMProhibit, Optional)("goReceiver", goReceiver, Optional);
}

// A member's voice may turn up after his card has been filled, so the search of Init is repeated
// when a voice room is joined.
void RoomerInfoItem::Awake() {
  MessageDispatcher<UIMsg>::AddListener(UIMsg::HandleJoinVoiceRoom, On<&RoomerInfoItem::FindVoice>(this));
}

// ---- Who sits there

void RoomerInfoItem::Init(Handle<NetworkUserData> _userData, Click _onClickInviteCallback,
                          Click _onClickCheckInfoCallback) {
  userData = _userData;
  aiRoleInfo = nullptr;
  isAI = false;
  // Has to come after userData is set, as the search goes by his UID; for an empty seat it clears
  // the voice of whoever sat here before.
  FindVoice();
  Show(btnInvite, !userData);
  Show(playerInfo, static_cast<bool>(userData));
  if (!userData) {
    BindClick(btnInvite, _onClickInviteCallback);
    return;
  }
  ShowPlayerInfo();
  BindClick(goShowPlayerInfo, _onClickCheckInfoCallback);
}

void RoomerInfoItem::ShowPlayerInfo() {
  const bool isHost = IsHostOfRoom(*userData);
  Show(hostOwner, isHost);
  Show(clientOwner, !isHost);
  UpdatePlayerReadyInfo();
  PlayerInfoItem::LoadCampIcon(userData->Camp, spCamp, 1);
  MainCityScreen::SetHeadIconNameByJob(spHeadIcon, userData->RoleId, userData->JobId);
  lbName->SetText(Typed(userData->UserName));
  lbLv->SetText(NetDataMgr::GetLevelShow(userData->UserLevel, userData->UserTopLevel));
  SetTxt(lbFightForce, userData->FightForce);
}

// With userData empty, UpdatePlayerReadyInfo and UpDatePvpRankScoreInfo return at once and
// FindVoice finds nobody, so later refreshes leave the robot's card as it is.
void RoomerInfoItem::InitAI(Shared<Proto::CS::OtherRoleInfoRes> _aiInfo, Click _onClickCheckInfoCallback) {
  aiRoleInfo = _aiInfo;
  isAI = true;
  userData = nullptr;
  FindVoice();
  Show(playerInfo, true);
  Show(btnInvite, false);
  ShowAIRoleInfo();
  BindClick(goShowPlayerInfo, _onClickCheckInfoCallback);
}
void RoomerInfoItem::ShowAIRoleInfo() {
  ShowRole(aiRoleInfo->roleinfo());
  // The strength is worked out from the whole reply, unlike ShowMirrirInfo, which shows the
  // combat_power of the role.
  SetTxt(lbFightForce, Ex::CalcuteOtherRoleFightForce(*aiRoleInfo));
}

// During a match the opponent is given a strength that fits his level.
void RoomerInfoItem::ShowMirrirInfo(Shared<Proto::CS::OtherRoleInfoRes> otherRoleInfoRes, bool isMatching) {
  Show(playerInfo, true);
  Show(btnInvite, false);
  auto& role = *otherRoleInfoRes->mutable_roleinfo();
  ShowRole(role);
  SetTxt(lbFightForceTitle, GetUIText("UIPvpRoomScreen_ForceTitle"));
  // Comes after ShowRole, which has written the usual ready text into the same label.
  SetTxt(lbReadyState, GetUIText("镜像玩家"));
  // This writes into the shared reply itself, so whoever else holds it reads the same number.
  // Level 30 gives 30000, give or take up to 500.
  if (isMatching) role.set_combat_power(role.level() * 1000 + Random::Range(-500, 500));
  SetTxt(lbFightForce, role.combat_power());
}

// Shows a member who isn't in the relay room.
void RoomerInfoItem::ShowRole(const Proto::Com::RoleInfo& role) {
  Show(hostOwner, false);
  Show(clientOwner, true);
  Show(isReady, true);
  SetTxt(lbReadyState, GetUIText("UIPvpRoom_BeReadly"));
  PlayerInfoItem::LoadCampIcon(role.camp(), spCamp, 1);
  MainCityScreen::SetHeadIconNameByJob(spHeadIcon, role.role_job(), role.skill_type());
  lbName->SetText(Typed(role.name()));
  lbLv->SetText(NetDataMgr::GetLevelShow(role));
}

void RoomerInfoItem::UpdatePlayerReadyInfo() {
  if (!userData) return;
  // The host counts as ready whatever his IsReady says.
  const bool isSet = IsHostOfRoom(*userData) || userData->IsReady;
  Show(isReady, isSet);
  SetTxt(lbReadyState, GetUIText(isSet ? "UIPvpRoom_BeReadly" : "UIPvpRoom_NotReadly"));
}
void RoomerInfoItem::ShowSelectState(bool isShow) { Show(goSelect, isShow); }

// ---- His duel rank

void RoomerInfoItem::UpDatePvpRankScoreInfo(PvpAttrType pvpType) {
  if (!userData) return;
  if (pvpType != PvpAttrType::PvpFairAttrMode && pvpType != PvpAttrType::PvpFairMode) {
    SetTxt(lbFightForceTitle, GetUIText("UIPvpRoomScreen_ForceTitle"));
    return SetTxt(lbFightForce, userData->FightForce);
  }
  SetTxt(lbFightForceTitle, "");
  // The emptied label is also the mark that a rank is awaited: OnPVPRoleRank writes only while it
  // is still empty. If the mode changes before the reply comes, the strength is back in the label
  // and the late rank is dropped.
  SetTxt(lbFightForce, "");
  if (userData->UID)  // once it is known who he is
    CClientSendMessage::SendPVPGetRoleRankInfoReq(userData->UID, On<&RoomerInfoItem::OnPVPRoleRank>(this));
}
void RoomerInfoItem::OnPVPRoleRank(const CNetRecvMsg& msg) {
  // A failed request gives no reply object, and the card then keeps its two empty texts.
  auto reply = msg.nRetCode == 0 ? msg.GetMsgData<Proto::CS::PVPGetRoleRankInfoRes>() : nullptr;
  if (isAI || !userData || !reply || reply->uid() != userData->UID) return;  // somebody else sits here now
  if (!lbFightForce->Text().empty()) return;                                 // his strength counts now
  auto& rank = reply->rolerank();
  const auto [name, score] = PvpHistoryPanel::GetRankInfo(rank.rank(), rank.level(), rank.curexp());
  SetTxt(lbFightForceTitle, name);
  SetTxt(lbFightForce, GetUIText("UIPVPSeasonRankScore", {std::to_string(score)}));
}

// ---- His voice

void RoomerInfoItem::FindVoice() {
  const bool isOther = userData && userData->UID != Store()->roleId;  // the own voice isn't shown
  // A voice belongs to a member when its object is named after his UID in decimal digits. For an
  // empty seat, a robot or the own card the test fails for all, which leaves no voice.
  auto found = std::ranges::find_if(
      SpeakerNet::All(), [&](auto& each) { return isOther && each->object->name == std::to_string(userData->UID); });
  mSpeakerNet = found == SpeakerNet::All().end() ? nullptr : *found;
}

void RoomerInfoItem::Update() {
  auto speaker = mSpeakerNet ? mSpeakerNet->Get<VoiceSpeaker>() : Handle<VoiceSpeaker>();
  Show(goMicrophone, static_cast<bool>(speaker));
  Show(goReceiver, speaker && speaker->IsPlaying());
  // A speaker can only have come from mSpeakerNet, so testing it covers both.
  Show(goMProhibit, speaker && mSpeakerNet->GetMutedState());
}

// ---- Smaller ones

void RoomerInfo::Fields(FieldList& f) { f("playerName", playerName)("playerHead", playerHead); }
void RoomerInfo::Init(Handle<NetworkUserData> userData) {
  playerName->SetText(userData ? Typed(userData->UserName) : GetUIText("待加入"));
  Show(playerHead, static_cast<bool>(userData));
}
// A negative x scale mirrors the head. The scale is set, not multiplied, so a second call doesn't
// turn it back.
void RoomerInfo::ChangeHeadIconDir() { playerHead->localScale = {-1, 1, 1}; }

void RoomMemberInfo::Fields(FieldList& f) { f("memberName", memberName); }
// Unlike RoomerInfo::Init this needs a member, since userData is read unchecked.
void RoomMemberInfo::Init(Handle<NetworkUserData> userData) {
  Show(object, true);
  memberName->SetText(Typed(userData->UserName) + (IsHostOfRoom(*userData) ? GetUIText("(房主)") : ""));
}
