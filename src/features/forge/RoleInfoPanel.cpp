/*
 * Fills the first page of a role's profile, answers its buttons, and runs the small report form
 * that opens over it. The role comes from RoleInfoScreen::info1, which must be set before Init,
 * while friendship and blocking are looked up in the store's FriendInfo. Init writes the labels
 * and binds the clicks; the screen then corrects parts of the page for an NPC, a stranger or the
 * player himself. Later messages from the screen lead back to UpdateBtnGroup and the OnChange
 * methods. Clicks turn to another page, open another screen, or ask for changes to the friend and
 * black lists.
 */
#include "features/forge/RoleInfoPanel.h"

#include <algorithm>

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/unit/RoleAttrLayer.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "engine/scene/Device.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/forge/RoleInfoScreenControl.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/HeadIconInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/friends/SocialScreen.h"
#include "features/friends/chat/FriendChatPanel.h"
#include "features/items/ItemShowCompent.h"
#include "features/skills/fashion/FashionScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/GuildRoles.h"
#include "net/send/HeadIcons.h"
#include "net/send/Social.h"
#include "ui/DoubleClick.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/MainButton.h"

using enum UISoundID;

static constexpr float kTitleSize = 2.2f;

// ---- Reports

void RoleReportPanel::Fields(FieldList& f) {
  f("lbTarget", lbTarget)("toggReportReasonList", toggReportReasonList)("inputDetail", inputDetail);
  f("btnCommit", btnCommit)("btnClose", btnClose);
}

// The form object is reused, so the detail text and the ticked reasons of the last report have to
// be cleared at each opening.
void RoleReportPanel::ShowFor(const Proto::Com::RoleInfo& role) {
  BindClick(btnCommit, On<&RoleReportPanel::OnClickCommit>(this));
  BindClick(btnClose, On<&RoleReportPanel::OnClickClose>(this));
  Show(object, true);
  inputDetail->SetValue("");
  for (auto& reason : toggReportReasonList) reason->SetValue(false);
  lbTarget->SetText(CommonUtil::Typed(role.name()));
}
// Closes with a null button: OnClickClose plays the back sound only for a real click, and this
// click has already had its own sound.
void RoleReportPanel::OnClickCommit() {
  SoundManager::PlayUISound(BtnNormalClick);
  OnClickClose(nullptr);
  Tip("PushTipReportSuccess");
}
void RoleReportPanel::OnClickClose(Handle<SceneObject> button) {
  if (button) SoundManager::PlayUISound(BtnBack);
  Show(object, false);
}

// ---- Who it is

void RoleInfoPanel::Fields(FieldList& f) {
  f("btnFashion", btnFashion)("btnEquip", btnEquip)("btnSkill", btnSkill)("btnSend", btnSend)("btnApply", btnApply);
  f("btnBlock", btnBlock)("btnReport", btnReport)("btnDelete", btnDelete)("btnReback", btnReback);
  f("gridBtnRight", gridBtnRight)("btnGroupRight", btnGroupRight)("spHeadshot", spHeadshot);
  f("spHeadframe", spHeadframe)("spLvFrame", spLvFrame)("spTitleBg", spTitleBg)("spCamp", spCamp)("lbLevel", lbLevel);
  f("lbHeadTitle", lbHeadTitle)("lbRoleId", lbRoleId)("lbRoleName", lbRoleName)("lbFightForce", lbFightForce);
  f("lbFight", lbFight)("lbLevelRight", lbLevelRight)("lbGuild", lbGuild)("lbInstance", lbInstance);
  // SetExtraInfo indexes spLocks by medal, so there must be a lock for each of its three medals,
  // in the same order: gold, silver, copper.
  f("lbEndless", lbEndless)("spLocks", spLocks, 3)("gridCOGHonor", gridCOGHonor)("roleReportPanel", roleReportPanel);
  f("effectAnchor", effectAnchor)("btnChangeHead", btnChangeHead)("noTitle", noTitle)("headRedPoint", headRedPoint);
  f("btnCopyRoleId", btnCopyRoleId)("btnBattleLevel", btnBattleLevel)("battleLevelTips", battleLevelTips);
}

// Reads the static profile anew at each call, without a null check. The reference points into
// info1, so it must not be kept for later, when info1 may have been replaced by another role.
const Proto::Com::RoleInfo& RoleInfoPanel::Role() const { return RoleInfoScreen::info1->roleinfo(); }

void RoleInfoPanel::InitLanguage() {
  lbFight->SetText(GetUIText("uiRoleCombatPower"));
  battleLevelTips->Init();
}

// Needs info1 to be set. The screen's own corrections (HideForNpc, SetFightForce, ShowActions)
// must come after this call, because it writes the same labels and would undo them.
void RoleInfoPanel::Init(Handle<RoleInfoScreen> screen, Proto::Com::RoleAttrInfo& roleAttrInfo) {
  screen_ = screen;
  auto& role = Role();
  lbRoleId->SetText(std::to_string(role.id()));
  lbRoleName->SetText(CommonUtil::Typed(role.name()));
  lbLevel->SetText(NetDataMgr::GetLevelShow(role));
  // The better of the two towers counts: levels 0 and 12 show 12, while 0 and 0 show the text for
  // no record.
  const int32 climbed = std::max(role.endless_cloister_level(), role.endless_talent_level());  // of both towers
  lbEndless->SetText(climbed < 1 ? GetUIText("UIRoleInfoScreen_NoInstanceRecord")
                                 : GetUIText("UIRoleInfoScreen_EndlessNoProgress", {std::to_string(climbed)}));
  // Kept for the black list entry that OnClickBtnBlock may build. The label gets the force of the
  // base layer instead, and the screen can overwrite it later, so the two numbers may differ.
  fightForce_ = FightForce(roleAttrInfo);
  SetFightForce(BaseSumLayer(roleAttrInfo).fight_force());
  SetLevel(NetDataMgr::GetLevelShow_2(role, "[FFFFFF]"));
  PlayerInfoItem::LoadCampIcon(role.camp(), spCamp, 1);

  BindClick(btnFashion, On<&RoleInfoPanel::OnClickFashion>(this));
  BindClick(btnEquip, On<&RoleInfoPanel::OnClickEquip>(this));
  BindClick(btnSkill, On<&RoleInfoPanel::OnClickSkill>(this));
  BindClick(btnSend, On<&RoleInfoPanel::OnClickBtnSend>(this));
  BindClick(btnApply, On<&RoleInfoPanel::OnClickBtnApply>(this));
  BindClick(btnBlock, On<&RoleInfoPanel::OnClickBtnBlock>(this));
  BindClick(btnReport, On<&RoleInfoPanel::OnClickReport>(this));
  BindClick(btnDelete, On<&RoleInfoPanel::OnClickDelete>(this));
  BindClick(btnReback, On<&RoleInfoPanel::OnClickBtnReback>(this));
  BindClick(btnChangeHead, On<&RoleInfoPanel::OnClickChangeHead>(this));
  // The portrait itself is clickable too, and on strangers' profiles as well, where btnChangeHead
  // is hidden. That is why OnClickChangeHead checks the id once more.
  BindClick(spHeadshot, On<&RoleInfoPanel::OnClickChangeHead>(this));
  BindClick(btnBattleLevel, On<&RoleInfoPanel::OnClickBattleLevel>(this));
  BindClick(btnCopyRoleId, On<&RoleInfoPanel::OnClickCopyRoleId>(this));
  for (auto& panel : {roleReportPanel->object, battleLevelTips->object}) Show(panel, false);
  UpdateBtnGroup();
  AttachAsset("arts/effect/$2d_prefeb/$Common/EF_NanDu_Select.prefab", effectAnchor);
  UpdateHead();
}

// Shows the head icon, frame and title stored in the profile. After the player changes his own,
// the OnChange methods below take over with the SetSelf variants and don't touch the profile.
void RoleInfoPanel::UpdateHead() {
  auto& role = Role();
  auto& head = RoleInfoScreen::info1->head_icon_info();
  HeadIconInfo::SetHeadshotIcon(spHeadshot, head.headshot_id(), role.role_job(), role.skill_type());
  HeadIconInfo::SetHeadframesIconWithLv(spHeadframe, head.headframes_id(), spLvFrame);
  HeadIconInfo::SetTitleIcon(spTitleBg, lbHeadTitle, head.title_id(), true, kTitleSize);
  // The placeholder stands in both when no title is worn (id 0) and when the id has no row in the
  // title table.
  Show(noTitle, !head.title_id() || !DataManager::Instance()->GetTitle(head.title_id()));
  Show(btnChangeHead, role.id() == Store()->roleId);
  UpdateHeadRedPoint();
}
void RoleInfoPanel::UpdateHeadRedPoint() { Show(headRedPoint, RedPointManager::Instance()->EnableHeadIconRedPoint()); }
void RoleInfoPanel::OnChangeHeadshot() { HeadIconInfo::SetSelfHeadshotIcon(spHeadshot); }
void RoleInfoPanel::OnChangeHeadframes() { HeadIconInfo::SetSelfHeadframesIconWithLv(spHeadframe, spLvFrame); }
// Asks the store for the title now worn, since info1 still holds the one from when the profile was
// made. The screen calls this only on the player's own profile.
void RoleInfoPanel::OnChangeTitle() {
  const int32 title = Store()->HeadIconInfo()->EquipTitleId();
  Show(noTitle, !title || !DataManager::Instance()->GetTitle(title));
  HeadIconInfo::SetSelfTitleIcon(spTitleBg, lbHeadTitle, true, kTitleSize);
}

// Names that players have typed pass through Typed before they reach a label; texts from GetUIText
// go in as they are.
void RoleInfoPanel::ShowGuild(const std::string& name) {
  lbGuild->SetText(name.empty() ? GetUIText("UIRoleInfoScreen_NoGuild") : CommonUtil::Typed(name));
}

// The player's own medals are counted in his bag, those of others come from CupInfo. The label
// texts set here are overwritten by HideForNpc for an NPC, so this has to run before it.
void RoleInfoPanel::SetExtraInfo(const ResGuildRoleInfo& info, bool isSelf) {
  constexpr int32 kMedals[] = {kGoldMedal, kSilverMedal, kCopperMedal};
  // Guild id 0 means that he has no guild, whatever the name says; the empty string makes
  // ShowGuild pick the text for that.
  ShowGuild(info.RoleGuildInfo.GuildId ? info.RoleGuildInfo.GuildName : "");
  auto reached = DataManager::Instance()->GetCurrInstance(info);
  lbInstance->SetText(reached ? GetUIText("LevelWorldPrefix" + std::to_string(reached->diffcult())) + " " +
                                    GetUIText(reached->lv_name())
                              : GetUIText("UIRoleInfoScreen_NoInstanceRecord"));
  for (size_t i = 0; i < std::size(kMedals); i++) {
    const int32 count =
        isSelf ? static_cast<int32>(Store()->GetRoleBagItemNumByDataId(kMedals[i])) : info.CupInfo.Or(kMedals[i]);
    // A medal he doesn't have still gets an icon, with the lock over it: count 0 shows the lock
    // and an icon made for 1, count 3 hides the lock and makes the icon for 3.
    Show(spLocks[i], count == 0);
    auto icon = ItemShowCompent::CopyItemShowCompent(kMedals[i], std::max(count, 1), gridCOGHonor->object);
    icon->object->localScale = {0.92f, 0.92f, 0.92f};
  }
  gridCOGHonor->Reposition();
}

// Runs after Init and SetExtraInfo, which have written the three labels and may have filled them
// with something that doesn't hold for an NPC.
void RoleInfoPanel::HideForNpc() {
  for (auto& label : {lbGuild, lbInstance, lbEndless}) label->SetText(GetUIText("uiInfoUnkown"));
  Show(lbRoleId, false);
  for (auto& button : {btnEquip, btnBattleLevel}) Show(button, false);
  ShowActions(false);
  Show(btnFashion, true);
}

// ---- What one can do

void RoleInfoPanel::UpdateBtnGroup() {
  auto friends = Store()->FriendInfo();
  const uint64 id = Role().id();
  const bool isFriend = friends->IsInFriendDic(id), isBlocked = friends->IsInBlackList(id);
  Show(btnApply, !isFriend);
  Show(btnDelete, isFriend);
  Show(btnBlock, !isBlocked);
  Show(btnReback, isBlocked);
  // At most one of the three is marked as the main button. A blocked role gets Reback, even if he
  // is a friend; an unblocked friend gets Send; a stranger gets Apply, unless GetFromFriendAddList
  // already finds him.
  MarkMain(*btnReback, isBlocked);             // before anything else
  MarkMain(*btnSend, isFriend && !isBlocked);  // nobody else can be written to
  MarkMain(*btnApply, !isFriend && !isBlocked && !friends->GetFromFriendAddList(id));
  // The grid has to be laid out again once the buttons have been shown or hidden, or their places
  // wouldn't match what is visible.
  gridBtnRight->Reposition();
}

// The profile is hidden only once the wardrobe has opened, so a failure leaves the player on this
// page. The look must have been handed over through SetFashionInfo before.
void RoleInfoPanel::OnClickFashion() {
  SoundManager::PlayUISound(OpenEquipBag);
  auto wardrobe = GameUIRoots::Open<FashionScreen>().As<FashionScreen>();
  if (!wardrobe) return;
  wardrobe->SetRoleFashionInfo(FashionShowType::Monster, Role().role_job(), Role().skill_type(), fashionInfo);
  Show(screen_->control, false);
}
void RoleInfoPanel::OnClickEquip() {
  SoundManager::PlayUISound(OpenEquipBag);
  screen_->HandlePanelChange(screen_->control->roleEquipPanel->object);
}
void RoleInfoPanel::OnClickSkill() {
  SoundManager::PlayUISound(OpenSkilllink);
  screen_->HandlePanelChange(screen_->control->roleSkillPanel->object);
}

// The button stays visible for strangers, so the refusal happens here. On success the profile is
// only hidden, not closed, and ShowAgain can bring it back after the chat.
void RoleInfoPanel::OnClickBtnSend() {
  if (!Store()->FriendInfo()->IsInFriendDic(Role().id())) return Refuse("PushTipChatNeedAddFriendFirst");
  SoundManager::PlayUISound(BtnNormalClick);
  // The action is taken out of the static before it is called, so the same one can't run a second
  // time.
  std::exchange(RoleInfoScreen::onSendMessage, nullptr)();
  if (!GameUIRoots::Open<SocialScreen>()) return;
  Show(screen_->control, false);
  // The id is copied because info1 may show somebody else by the time the timer fires. The social
  // screen is looked up again then, as it may have been closed in between.
  auto select = [id = Role().id()] {
    if (auto social = GameUIRoots::Get<SocialScreen>()) social->ChatWithFriend(id);
  };
  TimerBehaviour::After(0.3f, select, true, "ChatWithFriend");
}

// Does nothing on a double click, so that one request goes out and not two. If
// GetFromFriendAddList already finds the role, a tip takes the place of the request.
void RoleInfoPanel::OnClickBtnApply() {
  if (IsDoubleClick()) return;
  if (Store()->FriendInfo()->GetFromFriendAddList(Role().id())) return Tip("PushTipApplyFriendAsk");
  CClientSendMessage::SendFriendApplyAllReq({Role().id()});
}
// The friend list is checked again at the click, as it may have changed since the buttons were
// last updated. The removal itself is left to AskToRemove.
void RoleInfoPanel::OnClickDelete() {
  if (!Store()->FriendInfo()->IsInFriendDic(Role().id())) return Tip("PushTipNotYourFriend");
  FriendChatPanel::AskToRemove(Role().id(), Role().name());
}

// The order of the cases matters. A friend goes to AskToBlock first, before the double click check
// can swallow the click. After that come a tip for somebody already blocked, a request by id alone
// for a role in the friend cache, and last a full record for a role the cache doesn't know.
void RoleInfoPanel::OnClickBtnBlock() {
  auto friends = Store()->FriendInfo();
  auto& role = Role();
  if (friends->IsInFriendDic(role.id())) return FriendChatPanel::AskToBlock(role.id(), role.name());
  if (IsDoubleClick()) return;
  if (friends->IsInBlackList(role.id())) return Tip("PushTipAlreadyAddBlack");
  if (friends->GetCachInfoById(role.id())) return CClientSendMessage::SendFriendBlackListAddReq(role.id());
  // There is no cached entry for this role, so one is put together from the open profile, with the
  // force that Init has kept.
  friends->Block(MakeShared<FriendCacheInfo>(FriendCacheInfo{.roleId = role.id(),
                                                             .roleJob = role.role_job(),
                                                             .skillType = role.skill_type(),
                                                             .level = role.level(),
                                                             .name = role.name(),
                                                             .offLineTime = "2021-11-01 17:08:08",
                                                             .fightForce = fightForce_,
                                                             .camp = role.camp()}));
}
void RoleInfoPanel::OnClickBtnReback() {
  if (IsDoubleClick()) return;
  if (!Store()->FriendInfo()->IsInBlackList(Role().id())) return Tip("PushTipNotInBlackList");
  CClientSendMessage::SendFriendBlackListRemove(Role().id());
}

void RoleInfoPanel::OnClickReport() {
  SoundManager::PlayUISound(BtnNormalClick);
  roleReportPanel->ShowFor(Role());
}
// The sound plays on each click, but the request goes out only on the player's own profile.
void RoleInfoPanel::OnClickChangeHead() {
  SoundManager::PlayUISound(BtnNormalClick);
  if (Role().id() == Store()->roleId) CClientSendMessage::SendOpenHeadIconInfoPanelReq();
}
void RoleInfoPanel::OnClickBattleLevel() {
  SoundManager::PlayUISound(BtnNormalClick);
  Show(battleLevelTips, true);
  battleLevelTips->UpdateInfo(RoleInfoScreen::info1);
}
void RoleInfoPanel::OnClickCopyRoleId() {
  Device::clipboard = std::to_string(Role().id());
  Tip("uiCopied");
}
