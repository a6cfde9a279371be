/*
 * Lets the player ask guild members along to the boss fight, or start it alone. ShowUI decides
 * whether help is possible and fills the list; a click on a member goes through Invite to the
 * panel, which records him in selectedMemberList and, by his id, in DefBossManager's
 * InviteMemberList. These two have to stay in step: the first drives the display, the second the
 * limit. The keys belong to the panel from OnEnable to OnDisable.
 */
#include "features/guild/InviteMemberControl.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/common/Typed.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "features/challenges/DefBossManager.h"
#include "features/chapters/LevelBuildingManager.h"
#include "features/city/MainCityScreen.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildInfoPanel.h"
#include "net/NetDataMgr.h"
#include "ui/DoubleClick.h"
#include "ui/KeyPanels.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

static constexpr size_t kUsual = 3;  // so many are asked at once
// OnEnable pushes the keys under this name and OnDisable pops them by it, so both must use the
// same one.
static constexpr const char* kKeys = "firstPanel_InviteMemberpanel";

// As if the hero had gone away and come back.
static void LeaveItShut() {
  auto buildings = LevelBuildingManager::Instance();
  buildings->ExitBulidingEditState();
  buildings->EnterBulidingEditState(buildings->BuildingID);
}

// ---- A member

void InviteMemberItem::Init(const NewGuildMemberInfo& member) {
  MainCityScreen::SetHeadIconNameByJob(icon, member.roleJob, member.roleSkillType);
  roleid = member.roleId;
  SetTxt(name_, CommonUtil::Typed(member.roleName));
  SetTxt(level_, NetDataMgr::GetLevelShow(member.roleLevel, member.TopLevel));
  SetTxt(battleNum, GetUIText("uiTTOBS_lbCombat") + std::to_string(member.fightForce));
  SetTxt(lbbtn, GetUIText("uiTTOBS_ReqBtn"));
  Show(imageObj, true);
  BindClick(btn, On<&InviteMemberItem::OnClick>(this));
  if (auto box = btn->Get<Collider>()) box->SetEnabled(true);
}
void InviteMemberItem::OnClick(Handle<SceneObject>) {
  // The limit stops new invitations, not withdrawals: with three asked, a click on one of them
  // still takes him back.
  if (!invitation && DefBossManager::Instance()->InviteMemberList.size() >= kUsual)
    return SoundManager::PlayUISound(UISoundID::NoClick);  // no more find a place
  Click();
  Invite(!invitation);
}
// Sets the state outright, so asking twice changes nothing. The panel must be set before, as it
// keeps the lists.
void InviteMemberItem::Invite(bool on) {
  on ? panel->AddInvaite(this) : panel->RemoveInvaite(this);
  SetTxt(btnLb, GetUIText(on ? "UIPopDialogCancel" : "uiInvite"));
  invitation = on;
}
void InviteMemberItem::Fields(FieldList& f) {
  f("name_", name_)("level_", level_)("battleNum", battleNum)("icon", icon)("btn", btn)("lbbtn", lbbtn, Optional);
  f("btnLb", btnLb)("imageObj", imageObj, Optional);
}

// ---- The panel

void InviteMemberControl::ShowUI(const std::vector<Shared<NewGuildMemberInfo>>& members) {
  isEmpty_ = members.empty();
  BindClick(BtnDefBossBattle, On<&InviteMemberControl::OnClickWithGuild>(this));
  BindClick(BtnDefBossBattleOne, On<&InviteMemberControl::OnClickAlone>(this));
  for (auto& button : {ruleBtn, besideRule}) BindClick(button, On<&InviteMemberControl::OnClickRule>(this));
  BindClick(besideList, {this, [this] { ShowList(false); }});
  for (auto& left : {invitationPlayerList, ruleP}) Show(left, false);  // they were open
  object->SetActive(true);
  auto data = DataManager::Instance();
  // Help is locked if there is nobody to ask, the guild function isn't open, or the setting is
  // "0". A missing setting reads as "" and doesn't lock.
  isLocked_ = members.empty() || !data->IsFunctionOpen(FunctionType::GuildSystem) ||
              data->GetGlobalValue(GlobalType::DefBossHelpOpen, "") == "0";
  Show(spLock, isLocked_);
  // One of the two ways stands out: fighting with the guild if that is possible, otherwise
  // fighting alone.
  MarkMain(BtnDefBossBattle->Get<Button>(), !isLocked_);  // the way that he can go
  MarkMain(BtnDefBossBattleOne->Get<Button>(), isLocked_);
  if (isLocked_ || !grid || !itemTemplate) return;
  // The lists are emptied together with the grid: they hold the items about to be destroyed, and
  // ids left over from an earlier showing would use up places.
  selectedMemberList.clear();
  allMemberList.clear();
  DefBossManager::Instance()->InviteMemberList.clear();
  TransformExtension::DestroyAllChild(grid->object);
  for (auto& member : members) {
    auto item = AddChild(grid->object, itemTemplate);
    // Comes before Init, which makes the item clickable: a click needs the panel.
    item->panel = this;
    item->Init(*member);
    allMemberList.push_back(item);
  }
  BindClick(BtnAllInvite, On<&InviteMemberControl::OnClickAll>(this));
  grid->RepositionLater();
  // Brings the count, the button's text and the dice back to nobody chosen.
  ShowSelection();
  auto guild = Store()->GuildNetInfo();
  SetTxt(guildTip, CommonUtil::Typed(guild->guildName));
  GuildInfoPanel::GuildIconLoad(guild->guildIcon, guildIcon);
}

// The cursor is there only while the fight's own keys aren't on top.
void InviteMemberControl::OnEnable() {
  CustomInputManager::Instance()->OnChange.Add(On<&InviteMemberControl::SetTips>(this));
  // The time is taken when the panel is enabled, so the press that opened it doesn't start the
  // fight as well.
  auto submit = [this, openedAt = Time::unscaledTime] {
    if (!IsSoonAfter(openedAt)) ExecuteClickEvents(BtnDefBossBattleOne);  // the key has opened the panel, too
  };
  PushKeys(kKeys, {{InputEventId::Submit, Action<>(this, submit)}, {InputEventId::Menu, LeaveItShut}});
  SetTips();
}
// Undoes what OnEnable has set up; otherwise the keys would go on acting for a hidden panel.
void InviteMemberControl::OnDisable() {
  CustomInputManager::Instance()->OnChange.Remove(On<&InviteMemberControl::SetTips>(this));
  PopKeys(kKeys);
}
void InviteMemberControl::SetTips() { ShowKey(keySubmit, InputEventId::Submit); }

// Both lists are searched first, so a member added twice still takes one place.
void InviteMemberControl::AddInvaite(Handle<InviteMemberItem> member) {
  auto& ids = DefBossManager::Instance()->InviteMemberList;
  if (!std::ranges::count(selectedMemberList, member)) selectedMemberList.push_back(member);
  if (!std::ranges::count(ids, member->roleid)) ids.push_back(member->roleid);
  ShowSelection();
}
// Removing somebody who isn't listed does no harm: erase then finds nothing.
void InviteMemberControl::RemoveInvaite(Handle<InviteMemberItem> member) {
  std::erase(selectedMemberList, member);
  std::erase(DefBossManager::Instance()->InviteMemberList, member->roleid);
  ShowSelection();
}
// With two chosen it shows "(2/3)", the text for starting and the first two dice. With none, the
// same button offers to invite instead.
void InviteMemberControl::ShowSelection() {
  const size_t count = selectedMemberList.size();
  SetTxt(proInvitation, "(" + std::to_string(count) + "/" + std::to_string(kUsual) + ")");
  SetTxt(startBtnLb, GetUIText(count == 0 ? "DefBoss_btnInviteAll" : "DefBoss_btnStart"));
  for (size_t i = 0; i < dicePics.size(); i++) Show(dicePics[i], i < count);
}

void InviteMemberControl::OnClickAlone(Handle<SceneObject>) { DefBossManager::Instance()->ReqDefBossBattle(true); }
void InviteMemberControl::OnClickRule(Handle<SceneObject>) { Show(ruleP, !ruleP->ActiveSelf()); }
// One button with two tasks: with somebody chosen it starts the fight with help, otherwise it asks
// the first members of the list, so a second click starts. Invite doesn't check the limit, hence
// the bound: 3 of 10 members, 2 of 2.
void InviteMemberControl::OnClickAll(Handle<SceneObject>) {
  if (!selectedMemberList.empty()) return DefBossManager::Instance()->ReqDefBossBattle(false);
  for (size_t i = 0; i < std::min(kUsual, allMemberList.size()); i++) allMemberList[i]->Invite(true);
}
// Gives the most telling reason for a refusal. isLocked_ comes last because it is also true for an
// empty list or a function that isn't open, and would hide their own messages.
void InviteMemberControl::OnClickWithGuild(Handle<SceneObject>) {
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::GuildSystem)) return Refuse("UITips_FuncNotOpen");
  if (!Store()->GuildNetInfo()->BeInGuild()) return Refuse("PushTipDefBossNoGuild");
  if (isEmpty_) return Refuse("PushTipDefBossNoInviteList");
  if (isLocked_) return Refuse("UISkillDetail_FunOpen");
  ShowList(!invitationPlayerList->ActiveSelf());
}
// Used by the button that folds the list out and by the area beside it, so the highlight follows
// the list in both cases.
void InviteMemberControl::ShowList(bool on) {
  Show(invitationPlayerList, on);
  MarkMain(BtnDefBossBattle->Get<Button>(), !on);  // the list has a golden button of its own
}

void InviteMemberControl::Fields(FieldList& f) {
  // Parts may be missing from a layout; without grid or itemTemplate, ShowUI stops before it fills
  // the list.
  f("itemTemplate", itemTemplate, Optional)("grid", grid, Optional)("BtnAllInvite", BtnAllInvite, Optional);
  f("BtnDefBossBattle", BtnDefBossBattle, Optional)("BtnDefBossBattleOne", BtnDefBossBattleOne, Optional);
  f("spLock", spLock, Optional)("invitationPlayerList", invitationPlayerList, Optional)("ruleBtn", ruleBtn, Optional);
  f("ruleP", ruleP, Optional)("dicePics", dicePics, Optional)("proInvitation", proInvitation, Optional);
  f("startBtnLb", startBtnLb, Optional)("guildTip", guildTip, Optional)("guildIcon", guildIcon, Optional);
  f("keySubmit", keySubmit, Optional)("besideRule", besideRule, Optional)("besideList", besideList, Optional);
}
