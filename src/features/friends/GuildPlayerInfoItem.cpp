/*
 * Fills a player's row for four uses in a guild: member, applicant, place at the altar, and
 * rewards gathered while away. Each Init method keeps the shared record it is given, and the
 * clicks it binds read that record through the row when they run. Rewards depend on the time since
 * the record's CreateTime, and one limit decides both whether they can be taken and whether they
 * can be plundered. A plunder is first entered in the guild's PlunderMemberDic, which later checks
 * count against the times left.
 */
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/BattleSceneManager.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/TimeUtil.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/guild/GuildAltarScreen.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildHangUpScreen.h"
#include "features/guild/GuildRewards.h"
#include "features/guild/GuildScreen.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "net/records/GuildAltars.h"
#include "net/send/Guild.h"
#include "net/send/Levels.h"
#include "ui/DoubleClick.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

using CommonUtil::Typed;
using enum UISoundID;

namespace {

using Clicked = Action<Handle<SceneObject>>;

constexpr int32 kShortest = 7200;  // s until somebody's rewards can be taken
constexpr int32 kPlunderLevel = 16001;

Shared<GuildData> Guild() { return Store()->GuildNetInfo(); }
int32 Now() { return static_cast<int32>(TimeUtil::GetDateTime() / 1000); }
// Shows the player over the screen that the row stands in; a chat with him closes that screen.
template <class HostScreen>
void ShowProfile(uint64 role) {
  SoundManager::PlayUISound(BtnNormalClick);
  // Looked up here for its panel and again in the callback, because the screen may have closed by
  // then.
  auto host = GameUIRoots::Get<HostScreen>();
  RoleInfoScreen::ShowOtherRoleInfo(
      role, host ? host->mPanelRoot : nullptr,
      [] {
        if (auto open = GameUIRoots::Get<HostScreen>()) open->GoBack();
      },
      false);
}

}  // namespace

// ---- Members and applicants

void PlayerInfoItem::InitGuildMemberInfo(Shared<NewGuildMemberInfo> info) {
  guildMemberInfo = info;
  SetTxt(lbName, Typed(info->roleName));
  SetTxt(lbLevel, NetDataMgr::GetLevelShow(info->roleLevel, info->TopLevel));
  SetTxt(lbFightForce, info->fightForce);
  SetTxt(lbPosition, GuildData::GetPositonName(info->position));
  SetTxt(lbState, info->isOnline ? GetUIText("UISoicalScreen_Online")
                                 : GetOfflineTimeFormat(static_cast<int32>(info->GetOfflineSecond())));
  LoadCampIcon(info->camp, spCamp, 1);
  ShowHead(info->roleId, info->roleJob, info->roleSkillType);
  BindClick(btnSelect, Clicked(this, [this](auto) {
              // The player's own row does nothing, not even a sound.
              const uint64 role = guildMemberInfo->roleId;
              if (role == Store()->roleId) return;
              SoundManager::PlayUISound(BtnNormalClick);
              // A president who clicks somebody still in the member list sends this row to the
              // listeners of Guild_Member_Select. In all other cases the profile opens, also when
              // the president's own list no longer holds that member.
              if (Guild()->IsPresident() && Guild()->GetFromGuildMemberInfoList(role))
                MessageDispatcher<UIMsg>::SendMessage(UIMsg::Guild_Member_Select, 0, this);
              else
                GameUIRoots::Get<GuildScreen>()->ShowProfile(role);
            }));
}

void PlayerInfoItem::InitGuildApplyInfo(Shared<NewGuildMemberInfo> info) {
  applyMemberInfo = info;
  SetTxt(lbName, Typed(info->roleName));
  SetTxt(lbLevel, NetDataMgr::GetLevelShow(info->roleLevel, info->TopLevel));
  SetTxt(lbFightForce, info->fightForce);
  SetTxt(lbState, GetUIText(info->isOnline ? "UISoicalScreen_Online" : "UISocialScreen_Offline"));
  LoadCampIcon(info->camp, spCamp, 1);
  ShowHead(info->roleId, info->roleJob, info->roleSkillType);
  // Makes the handler for either button: type 1 accepts, 0 refuses. The rank is tested first, so
  // that others are told why nothing happens; the double-click test then keeps a quick second
  // click from sending the answer twice.
  auto answer = [this](int32 type) {
    return Clicked(this, [this, type](auto) {
      if (!Guild()->IsPresident()) return Refuse("PushTipOnlyTeamLeader");
      if (IsDoubleClick()) return;
      CClientSendMessage::SendGuildApplyHandleReq({applyMemberInfo->roleId}, type);
    });
  };
  BindClick(btnAgree, answer(1));
  BindClick(btnDisagree, answer(0));
  BindClick(spHeadIcon, Clicked(this, [this](auto) {
              SoundManager::PlayUISound(BtnNormalClick);
              GameUIRoots::Get<GuildScreen>()->ShowProfile(applyMemberInfo->roleId);
            }));
  // Dimmed for everyone but the president, yet still clickable, so that the click can give the
  // reason.
  for (auto& button : {btnAgree, btnDisagree}) SetAlpha(button, Guild()->IsPresident() ? 1 : 0.4f);
}

// 0 means that the row was never filled as a member. GetApplyId does the same for applicants, so a
// row filled for one use gives 0 for the other.
uint64 PlayerInfoItem::GetMemberId() const { return guildMemberInfo ? guildMemberInfo->roleId : 0; }
uint64 PlayerInfoItem::GetApplyId() const { return applyMemberInfo ? applyMemberInfo->roleId : 0; }

// ---- At the altar

void PlayerInfoItem::InitGuildAltarInfo(Shared<NewGuildMemberInfo> info) {
  const bool isEmpty = !info || info->roleName.empty();
  // For an empty place lbNoMember is shown and the other parts are hidden; for a taken one it is
  // the reverse. The background is left as it is.
  for (SceneObject* part : object->Children())
    if (part->name != "bg") part->SetActive(isEmpty == (part->name == "lbNoMember"));
  if (isEmpty) return;
  altarMemberInfo = info;
  SetTxt(lbLevel, NetDataMgr::GetLevelShow(info->roleLevel, info->TopLevel));
  // Has to follow the loop above, which switches the label on for every taken place, even at level
  // 0.
  Show(lbLevel, info->roleLevel > 0);
  SetTxt(lbName, Typed(info->roleName));
  SetTxt(lbFightForce, info->fightForce);
  if (info->roleId == 0) return;  // of some only the name is known
  ShowHead(info->roleId, info->roleJob, info->roleSkillType);
  BindClick(spHeadIcon, Clicked(this, [this](auto) { ShowProfile<GuildAltarScreen>(altarMemberInfo->roleId); }));
}

// ---- Rewards for being away

static int32 SecondsAway(const PlayerInfoItem& row) {
  // With CreateTime 1000 and the clock at 8300 this gives 7300. It reads the record and its
  // GoddessRes unchecked, so both must be set.
  return std::max(Now() - row.guildHUMemberInfo->GoddessRes->CreateTime, 0);  // a clock may have been set back
}

void PlayerInfoItem::ShowHangUpTime() {
  // Only the text stops at kMostSeconds; the tests against kShortest use the full time.
  SetTxt(lbHUTime, TimeUtil::GetStringBySecond(std::min(SecondsAway(*this), GuildRewards::kMostSeconds), ":"));
  if (btnGetReward) MarkOpen(btnGetReward, HasHangUpReward());
}
bool PlayerInfoItem::HasHangUpReward() const { return guildHUMemberInfo && SecondsAway(*this) >= kShortest; }

void PlayerInfoItem::ShowHangUpRewards(const std::vector<AltarOccupyDate>& occupied, bool isSelf) {
  TransformExtension::DestroyAllChild(gridRewardList->object);
  for (auto& [id, count] : GuildRewards::Expected(*guildHUMemberInfo, occupied, isSelf)) {
    // Expected may hold entries with nothing to gain, and these get no icon.
    if (count <= 0) continue;
    auto icon = ItemShowCompent::CopyItemShowCompent(id, count, gridRewardList->object);
    icon->SetIconScale(0.54f);
    icon->AddDragScrollView(scRewardList);
  }
  gridRewardList->RepositionLater();
}

// Tells whether a request was sent, so that the caller can explain a refusal. Time and icons stay
// as they are here; RefreshMemberInfo resets them.
bool PlayerInfoItem::TakeHangUpReward() {
  if (!HasHangUpReward()) return false;
  SoundManager::PlayUISound(GetRewards);
  const uint64 member = guildHUMemberInfo->UID;
  // Another member's rewards can be collected as well, with a request that names him.
  if (member == Store()->roleId)
    CClientSendMessage::SendGuildHURewardGetReq();
  else
    CClientSendMessage::SendGuildHURewardGetHelpReq(member);
  return true;
}

static const char* WhyNoPlunder(const PlayerInfoItem& row) {
  const auto underWay = static_cast<int32>(Guild()->PlunderMemberDic.size());
  // Plunders under way use up the times left. With plunderLeftTimes 1 and isFirstPlunder 1, a
  // second target is allowed while one is under way, but a third is refused.
  if (row.plunderLeftTimes + Guild()->isFirstPlunder <= underWay) return "uiNoPlunderTimes";
  return SecondsAway(row) < kShortest ? "PushTipStandbyLessRob" : nullptr;
}
static void Plunder(PlayerInfoItem& row) {
  // Tested again at the click, since the time away and the number under way may have changed since
  // the button was drawn.
  if (auto* why = WhyNoPlunder(row)) return Refuse(why);
  row.OnClickBtnFirstPlunder(nullptr);
}

void PlayerInfoItem::InitGuildHangUpInfo(Shared<GuildHangUpMemberInfo> info,
                                         const std::vector<AltarOccupyDate>& occupied, bool isSelf, int32 left) {
  // Both fields must be set before the calls below, which read the record and the times from the
  // row.
  plunderLeftTimes = left;
  guildHUMemberInfo = info;
  SetTxt(lbFightForce, info->ZDL);
  SetTxt(lbName, Typed(info->UserName));
  SetTxt(lbLevel, NetDataMgr::GetLevelShow(info->Level, info->TopLevel));
  ShowHangUpTime();
  ShowHangUpRewards(occupied, isSelf);
  ShowHead(info->UID, info->JOB, info->skillType);
  BindClick(spHeadIcon, Clicked(this, [this](auto) { ShowProfile<GuildHangUpScreen>(guildHUMemberInfo->UID); }));
  BindClick(btnGetReward, Clicked(this, [this](auto) {
              if (!TakeHangUpReward()) Refuse("PushTipStandbyLessReceive");
            }));
  // The player's own row ends here, and its plunder widgets are left untouched.
  if (isSelf) return;
  const bool isTarget = Guild()->PlunderMemberDic.contains(info->UID);
  BindClick(btnPlunder, Clicked(this, [this](auto) { Plunder(*this); }));
  Show(btnPlunder, !isTarget);
  MarkMain(*btnPlunder, !WhyNoPlunder(*this));
  BindClick(goPlundering, Clicked([](auto) { SoundManager::PlayUISound(NoClick); }));
  Show(goPlundering, isTarget);
}

void PlayerInfoItem::RefreshMemberInfo() {
  // Starts the time away at zero, so HasHangUpReward turns false. This must come before
  // ShowHangUpTime, and as the record is shared, its other holders see the change too.
  guildHUMemberInfo->GoddessRes->CreateTime = Now();
  guildHUMemberInfo->GoddessRes->Items.clear();
  ShowHangUpTime();
  TransformExtension::DestroyAllChild(gridRewardList->object);
}

void PlayerInfoItem::OnClickBtnFirstPlunder(Handle<SceneObject>) {
  SoundManager::PlayUISound(GetRewards);
  // Kept in a local, because closing the screen below may take this row with it while the id is
  // still needed.
  auto member = guildHUMemberInfo;
  // From now on this counts as a plunder under way, and the next Init shows goPlundering for him.
  // Entering the same member twice keeps one entry.
  Guild()->PlunderMemberDic[member->UID] = member;
  if (GameAppStateManager::IsIn(GameAppState::GuildCamp)) {  // the list stays until the loading screen covers it
    // SendInstanceEnter takes no argument, so the level has to be in the store before it is
    // called.
    Store()->SetInstEnterId(kPlunderLevel);
    CClientSendMessage::SendInstanceEnter();
  } else {
    if (auto screen = GameUIRoots::Get<GuildHangUpScreen>()) screen->GoBack();
    BattleSceneManager::Instance()->CreateGuildPlunder(member->UID, nullptr);
  }
}
