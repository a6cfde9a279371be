/*
 * Fills the two panels of the hang-up screen from a reward list: the own guild with its claims and
 * daily box, and the enemies with their rows to plunder. The own panel listens for answers to
 * claims from Init until OnClose and refreshes the rows concerned, without a new list. Its Update
 * marks the button that claims everything and counts down to the next box. Changes of the box all
 * pass through ShowBox, so that the flag, the date and the buttons agree.
 */
#include "features/guild/GuildHangUpPanels.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/TimeUtil.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "core/common/Widgets.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_drop_weight_group.pb.h"
#include "data/data_guild_item_produced.pb.h"
#include "data/data_item.pb.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Widgets.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildInfoPanel.h"
#include "features/items/ItemShowCompent.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/records/GuildAltars.h"
#include "net/send/Guild.h"
#include "net/send/Items.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

using CommonUtil::Typed;
using Bus = MessageDispatcher<UIMsg>;

// Asked for at each use, so that the panels don't hold on to a guild.
static Shared<GuildData> Guild() { return Store()->GuildNetInfo(); }

// ---- The own guild

void GuildAltarSelfPanel::Fields(FieldList& f) {
  f("lbAltarBuff", lbAltarBuff)("gridRewardPreview", gridRewardPreview)("myInfo", myInfo);
  f("gridMemberInfoList", gridMemberInfoList)("itemTemp", itemTemp)("btnRewardAll", btnRewardAll);
  f("noneInfo", noneInfo)("noneTips", noneTips)("lbTimeDown", lbTimeDown)("btnReady", btnReady);
  f("btnAccept", btnAccept)("panelEff", panelEff, Optional);
}

// Who is in no guild has one tall cell that says so.
void GuildAltarSelfPanel::InitGrid(bool inGuild) {
  // The template is only there to be copied, so it must not show as a row itself.
  Show(itemTemp, false);
  Show(myInfo, inGuild);
  Show(noneInfo, !inGuild);
  noneTips->SetText(GetUIText("uiJoinGuildTips"));
  // 181 is about two rows of 90.1, and the grid's height on the screen is moved to suit the tall
  // cell.
  gridMemberInfoList->cellHeight = inGuild ? 90.1f : 181;
  TransformExtension::SetLocalY(gridMemberInfoList->object, inGuild ? 97 : 45);
  gridMemberInfoList->Reposition();
  AttachEffect("arts/effect/$2d_prefeb/$Common/box_glisten_eff.prefab", btnReady, -1, {});
}

// The order is relative to panelEff: with a sortingOrder of 10 there, -1 puts the particles at 9,
// behind it, and 1 puts them at 11, in front. Without that optional panel it counts from 0.
void GuildAltarSelfPanel::AttachEffect(const char* path, Handle<SceneObject> parent, int32 order, Vector3 place) {
  // The order and the place are captured by value, since the effect may arrive after this call has
  // returned.
  AttachAsset(path, parent, {this, [this, order, place](Handle<SceneObject> effect) {
                               effect->localPosition = place;
                               const int32 above = (panelEff ? panelEff->sortingOrder : 0) + order;
                               for (auto& particles : effect->GetAllBelow<ParticleSystemRenderer>(true))
                                 particles->sortingOrder = above;
                             }});
}

// Runs for each reply that concerns the own guild, not just once, so whatever it builds must first
// clear what the last reply left. OnClose takes off both listeners.
void GuildAltarSelfPanel::Init(ResGuildHURewardList& reply) {
  Bus::AddListener(UIMsg::Guild_HUReward_Get, On<&GuildAltarSelfPanel::HandleGuildHURewardGet>(this));
  Bus::AddListener(UIMsg::Guild_HUReward_GetHelp, On<&GuildAltarSelfPanel::HandleGuildHURewardGetHelp>(this));
  BindClick(btnRewardAll, {this, [this] { TakeAll(); }});
  BindClick(btnReady, On<&GuildAltarSelfPanel::OnClickAccept>(this));
  // An opened box can't be claimed again; a click only says so.
  BindClick(btnAccept, [] { Tip("uiDailyBoxCD"); });
  UpdateRewardPreview();
  UpdateGuildInfo(Guild()->altarGuildId);
  // A reply without a guild brings no rows.
  if (reply.GuildInfo) UpdateMembers(reply);
  ShowBox(reply.DailyBoxStatus, reply.DailyBoxNxtFreshTime);
}

void GuildAltarSelfPanel::OnClose() {
  Bus::RemoveListener(UIMsg::Guild_HUReward_Get, On<&GuildAltarSelfPanel::HandleGuildHURewardGet>(this));
  Bus::RemoveListener(UIMsg::Guild_HUReward_GetHelp, On<&GuildAltarSelfPanel::HandleGuildHURewardGetHelp>(this));
}

// Shows every item that the altar can produce, each once.
void GuildAltarSelfPanel::UpdateRewardPreview() {
  auto data = DataManager::Instance();
  // The preview is built anew at each Init, and the old icons would stay beside the new ones.
  TransformExtension::DestroyAllChild(gridRewardPreview->object);
  auto row = data->GetGuildItemProducedByLevel(Store()->RoleBaseInfo->level());
  auto group = row ? data->getDropGroupById(Ex::ParseInt(row->drop())) : nullptr;
  // A level without a row, or a row without a drop group, leaves the preview empty.
  if (!group) return;
  // Serves as a set: several drops may name the same item, and the key keeps it single. The 1 is
  // passed on as the count to show.
  Map<int32, int32> items;
  // Choices are parted by ';' and the id stands before the first '$': "101$5;102$3" gives the
  // items 101 and 102. An id of 0 is left out.
  for (auto& drop : *group)
    if (auto choices = data->GetDropWeightGroupById(drop.WeightId))
      for (auto& choice : Split(choices->weight(), ';'))
        if (const int32 id = Ex::ParseInt(Split(choice, '$')[0])) items[id] = 1;
  for (auto& [id, count] : items)
    ItemShowCompent::CopyItemShowCompent(id, count, gridRewardPreview->object)->SetIconScale(0.45f);
  gridRewardPreview->RepositionLater();
}

// The tables say 110 where 10 percent are added.
void GuildAltarSelfPanel::UpdateGuildInfo(int32 altarGuildId) {
  auto more = [](GlobalType type) {
    // The fallback of 100 makes a missing entry add nothing.
    return Ex::ParseInt(DataManager::Instance()->GetGlobalValue(type, "100"), 100) - 100;
  };
  const int32 altar = more(GlobalType::GuildAltarBuff), help = more(GlobalType::GuildSaHelpAddtion);
  // BeInGuild is needed because a player in no guild has the id 0, and so has the holder of an
  // altar that is nobody's.
  const bool holds = Guild()->BeInGuild() && altarGuildId == Guild()->guildId;
  std::string line = "[B6AC9F]" + GetUIText("UIGuildHangUpScreen_RewardBuff") + "[-] [BFA167]";
  // The sum comes first and its parts follow in brackets. With 110 for the altar and 120 for help,
  // the holder reads 30%, made of 20% and 10%; anyone else reads 20%.
  line +=
      std::to_string(holds ? altar + help : help) + "%（" + GetUIText("NPCFunc409") + " " + std::to_string(help) + "%";
  if (holds) line += "+" + GetUIText("UIGuildHangUpScreen_Altar") + " " + std::to_string(altar) + "%";
  lbAltarBuff->SetText(line + "）[-]");
}

// The player's entry goes to myInfo and the others to the grid, so nobody is shown twice.
void GuildAltarSelfPanel::UpdateMembers(ResGuildHURewardList& reply) {
  // A copy, so that the erase below doesn't take the player out of the reply.
  auto others = reply.GuildMemberHUList();
  const uint64 self = Store()->roleId;
  auto own = std::ranges::find_if(others, [&](auto& member) { return member->UID == self; });
  if (own != others.end()) {
    myInfo->InitGuildHangUpInfo(*own, reply.GuildOccupyAltarTime, true, 0);
    others.erase(own);
  }
  memberItemList = CommonUtil::InitGridList(
      others, gridMemberInfoList, itemTemp,
      [&](const Shared<GuildHangUpMemberInfo>& member, Handle<PlayerInfoItem> item) {
        // The last two arguments mark the row as one of the own guild, with no plundering left to
        // do; the enemy panel passes false and the real number.
        item->InitGuildHangUpInfo(member, reply.GuildOccupyAltarTime, true, 0);
      },
      true);
}

void GuildAltarSelfPanel::TakeAll() {
  bool isTaken = myInfo->TakeHangUpReward();
  // With |= every row is asked. A || would stop at the first one that had something to take.
  for (auto& member : memberItemList) isTaken |= member->TakeHangUpReward();
  // Only when neither the player nor any other row had a claim.
  if (!isTaken) Refuse("PushTipStandbyLessReceive");
}

// Answers a claim of the player's own, so myInfo alone is refreshed.
void GuildAltarSelfPanel::HandleGuildHURewardGet(Msg message) {
  myInfo->RefreshMemberInfo();
  for (auto& item : (*message.data.As<Shared<ResGuildHURewardGet>>())->Reward)
    CClientSendMessage::GetItemWithTip(item.Id, item.RealCount());
}

void GuildAltarSelfPanel::HandleGuildHURewardGetHelp(Msg message) {
  // The one who was helped, who may be the player or another member.
  const uint64 helped = (*message.data.As<Shared<ResGuildHURewardGetHelp>>())->be_user_id;
  if (helped == Store()->roleId) return myInfo->RefreshMemberInfo();  // by another member
  auto row = std::ranges::find_if(memberItemList, [&](auto& item) { return item->guildHUMemberInfo->UID == helped; });
  // The list may have been rebuilt since the claim was sent, without that member.
  if (row == memberItemList.end()) return;
  (*row)->RefreshMemberInfo();
  Tip("PushTipGuildHURewardHelp");
  (*row)->object->SetAsLastSibling();
  // The helped member has just become the last sibling; the grid has to be laid out again for the
  // row to move to the end.
  gridMemberInfoList->Reposition();
}

// ---- The daily box

void GuildAltarSelfPanel::ShowBox(bool isOpened, const std::string& next) {
  IsDailyBoxAccepted = isOpened;
  // An empty or unreadable date gives no value, and Update then leaves the countdown alone.
  DailyBoxNxtFreshTime = DateTime::Parse(next);
  Show(btnReady, !isOpened);
  Show(btnAccept, isOpened);
  Show(lbTimeDown, isOpened);
}

void GuildAltarSelfPanel::Update() {
  auto hasReward = [](auto& member) { return member->HasHangUpReward(); };
  // The player's own claim counts as well, since TakeAll takes it too.
  MarkMain(*btnRewardAll, hasReward(myInfo) || std::ranges::any_of(memberItemList, hasReward));
  if (!IsDailyBoxAccepted || !DailyBoxNxtFreshTime) return;
  // The difference is in ticks, while the label and the check below need whole seconds.
  const int64 left = (*DailyBoxNxtFreshTime - TimeUtil::GetDate()) / DateTime::kTicksPerSecond;
  // The box becomes ready again by the client's own count, without a question to the server. This
  // also clears the date, so it happens once.
  if (left <= 0) return ShowBox(false, "");
  // Whole days are dropped: 90000 seconds left are shown as 3600, one hour.
  lbTimeDown->SetText(TimeUtil::GetStringBySecond(static_cast<int32>(left % TimeUtil::SecondPerDay), ":"));
}

void GuildAltarSelfPanel::OnClickAccept() {
  SoundManager::PlayUISound(UISoundID::GuildDailyBoxAccept);
  CClientSendMessage::SendDailyBoxGetReq(On<&GuildAltarSelfPanel::OnBoxOpened>(this));
}

void GuildAltarSelfPanel::OnBoxOpened(const CNetRecvMsg& msg) {
  // On an error code or an unreadable reply the box stays closed and can be clicked again.
  auto reply = msg.nRetCode == 0 ? msg.GetMsgDataJson<ResGuildDailyBox>() : nullptr;
  if (!reply) return;
  AttachEffect("arts/effect/$2d_prefeb/$Common/box_overflow_eff.prefab", btnAccept, 1, {0, -21, 0});
  // The server's answer decides whether the box is open and when the next one comes, not the
  // click.
  ShowBox(reply->DailyBoxStatus, reply->DailyBoxNxtFreshTime);
  SoundManager::PlayUISound(UISoundID::GetRewards);
  for (auto& [id, count] : reply->DailyBoxReward) CClientSendMessage::GetItemWithTip(id, count);
}

// ---- The enemies

void GuildAltarEnemyPanel::Fields(FieldList& f) {
  f("spGuildIcon", spGuildIcon)("lbGuildName", lbGuildName)("lbGuildPresident", lbGuildPresident);
  f("lbGuildPresidentLevel", lbGuildPresidentLevel)("lbGuildPresidentFightForce", lbGuildPresidentFightForce);
  f("lbAltarState", lbAltarState)("gridMemberList", gridMemberList)("memberItem", memberItem);
  f("lbPlunderLeftTimes", lbPlunderLeftTimes);
}

// The reply must have its GuildInfo, which is read here without a check; GuildHangUpScreen calls
// this only after it has compared the guild's id.
void GuildAltarEnemyPanel::Init(Shared<ResGuildHURewardList> reply) {
  info = reply;
  // Kept at the guild so that it can be read outside this panel.
  Guild()->isFirstPlunder = reply->isFirstPlunder;
  lbPlunderLeftTimes->SetText(GetUIText(
      "uiPlunderLeftTimes", {std::to_string(reply->PlunderLeftTimes), std::to_string(reply->PlunderLimitTimes)}));
  auto& enemy = *reply->GuildInfo;
  GuildInfoPanel::GuildIconLoad(enemy.HeadInfo, spGuildIcon);
  lbGuildName->SetText(Typed(enemy.GuildName));
  lbGuildPresident->SetText(Typed(enemy.UserName));
  const int32 holder = Guild()->altarGuildId;
  // When the own guild or a third one holds the altar, the label is emptied.
  lbAltarState->SetText(holder == 0                       ? GetUIText("UIGuildHangUpScreen_AltarNotOccupied")
                        : holder == Guild()->enemyGuildId ? GetUIText("UIGuildHangUpScreen_AltarOccupied")
                                                          : "");
  for (auto& member : reply->GuildMemberHUList()) {
    // The president is recognised by name. An empty one is passed over, or a guild without a
    // president's name would match the first nameless member.
    if (member->UserName.empty() || member->UserName != enemy.UserName) continue;
    SetTxt(lbGuildPresidentFightForce, member->ZDL);
    SetTxt(lbGuildPresidentLevel, NetDataMgr::GetLevelShow(member->Level, member->TopLevel));
    break;
  }
  Show(memberItem, false);
  auto rows = CommonUtil::InitGridList(
      reply->GuildMemberHUList(), gridMemberList, memberItem,
      [&](const Shared<GuildHangUpMemberInfo>& member, Handle<PlayerInfoItem> item) {
        item->InitGuildHangUpInfo(member, reply->GuildOccupyAltarTime, false, reply->PlunderLeftTimes);
      },
      true);
  // Only on the first plunder, and only if there is anybody: the first row's button is marked and
  // gets its own click handler. This has to follow the filling of the grid, which makes the rows.
  if (!reply->isFirstPlunder || rows.empty()) return;
  MarkMain(*rows[0]->btnPlunder, true);
  BindClick(rows[0]->btnPlunder, On<&PlayerInfoItem::OnClickBtnFirstPlunder>(rows[0].Get()));
}
