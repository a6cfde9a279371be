/*
 * Runs the board where a player picks a multiplayer mode, and the doors to the season page and the
 * lobby. Show works out which modes are unlocked, fills the labels and either draws the season or
 * asks the server about it. A start button first passes the soul core check and the lock check,
 * then requests data, asks for confirmation or opens the next screen. AddListener and
 * RemoveListener tie the season part to messages and must be called as a pair.
 */
#include "features/rooms/hall/RoomSelectModePanel.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_activity.pb.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/TimeUtil.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_function_open.pb.h"
#include "engine/animation/Animation.h"
#include "engine/animation/SkeletonAnimation.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Widgets.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/quests/passport/PassportRewardItem.h"
#include "features/quests/passport/PassportTaskItem.h"
#include "features/rooms/RoomScreen.h"
#include "features/session/MultiplayManager.h"
#include "features/trial/TTOBManager.h"
#include "net/NetDataMgr.h"
#include "net/send/Passport.h"
#include "net/send/TeamBattle.h"
#include "net/send/Versus.h"
#include "ui/ComeBack.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

// Used here just as template arguments for opening screens, so a declaration is enough.
class CreateRoomInfoScreen;
class LobbyScreen;
class PassportScreen;
class PvpMainScreen;

using enum Proto::Com::ActivityType;
using UIBus = MessageDispatcher<UIMsg>;

// The quoted names differ from the members in places: "btnStartTTOG" fills trial.btnStart and
// "instanceRankLockIcon" fills neutral.lockIcon. Renaming a member is free, but changing a quoted
// name changes what is looked up.
void RoomSelectModePanel::Fields(FieldList& f) {
  f("btnStartPVP", pvp.btnStart)("btnStartTeamBattle", teamBattle.btnStart)("btnStartTTOG", trial.btnStart);
  f("btnStartNeutral", neutral.btnStart)("btnPass", btnPass)("btnJoinLobby", btnJoinLobby);
  f("lbPVPInActivity", pvp.lbActivity, Optional)("lbTeamBattleInActivity", teamBattle.lbActivity, Optional);
  f("lbTTOBInActivity", trial.lbActivity, Optional)("lbNeutralInActivity", neutral.lbActivity, Optional);
  f("PvpLevelLabel", pvp.levelLabel)("TTOBLevelLabel", trial.levelLabel)("TeamBattleLevelLabel", teamBattle.levelLabel);
  f("NatureLevelLabel", neutral.levelLabel)("PassportLevelLabel", PassportLevelLabel);
  f("skeletonAnimationPVP", pvp.animation, Optional)("skeletonAnimationTeamBattle", teamBattle.animation, Optional);
  f("skeletonAnimationBossRush", trial.animation, Optional);
  f("skeletonAnimationNutralMode", neutral.animation, Optional);
  f("pvpLockIcon", pvp.lockIcon)("ttobLockIcon", trial.lockIcon)("teamBattleLockIcon", teamBattle.lockIcon);
  f("instanceRankLockIcon", neutral.lockIcon)("passportLockIcon", passportLockIcon);
  f("lbPassportLockTip", lbPassportLockTip, Optional)("passportLevel", passportLevel);
  f("passportLeftTime", passportLeftTime)("stageRewardItem", stageRewardItem)("DailyTaskItem", DailyTaskItem);
  f("ChallageTaskItem", ChallageTaskItem)("btnRefreshD", btnRefreshD)("btnRefreshC", btnRefreshC);
  f("tps", tps, Optional)("spExp", spExp)("ExpShine", ExpShine, Optional)("ExpBar", ExpBar, Optional);
  f("SoulHunter", SoulHunter)("SoulHunterDes", SoulHunterDes)("Pvp", Pvp)("PvpDes", PvpDes)("BossRush", BossRush);
  f("BossRushDes", BossRushDes)("TeamBattle", TeamBattle)("TeamBattleDes", TeamBattleDes);
  f("TeamBattleTime", lbTeamBattleTime)("RoomList", RoomList)("SoulInfo", SoulInfo, Optional);
  f("SoulExtInfo", SoulExtInfo, Optional)("DailyTask", DailyTask, Optional)("spLobby", spLobby, Optional);
}

std::string RoomSelectModePanel::TittleContext() const { return GetUIText("GameRoomDesSelectMode"); }

// What the season's page changes, which lies above.
static constexpr UIMsg kSeasonNews[] = {UIMsg::Passport_AllQuestReward, UIMsg::Passport_Buy, UIMsg::Passport_BuyExp};

// One reward or a quest update has its own handler, while the messages in kSeasonNews redraw the
// whole season.
void RoomSelectModePanel::AddListener() {
  UIBus::AddListener(UIMsg::Passport_OneQuestReward, On<&RoomSelectModePanel::OnQuestReward>(this));
  UIBus::AddListener(UIMsg::Passport_Reward, On<&RoomSelectModePanel::OnReward>(this));
  UIBus::AddListener(UIMsg::Passport_QuestInfo_Trap, On<&RoomSelectModePanel::UpdateTaskRows>(this));
  for (auto news : kSeasonNews) UIBus::AddListener(news, On<&RoomSelectModePanel::UpdateScreen>(this));
}
// Mirrors AddListener line by line; a message added there needs its removal here, or the handler
// stays registered after the hall closes.
void RoomSelectModePanel::RemoveListener() {
  UIBus::RemoveListener(UIMsg::Passport_OneQuestReward, On<&RoomSelectModePanel::OnQuestReward>(this));
  UIBus::RemoveListener(UIMsg::Passport_Reward, On<&RoomSelectModePanel::OnReward>(this));
  UIBus::RemoveListener(UIMsg::Passport_QuestInfo_Trap, On<&RoomSelectModePanel::UpdateTaskRows>(this));
  for (auto news : kSeasonNews) UIBus::RemoveListener(news, On<&RoomSelectModePanel::UpdateScreen>(this));
}

void RoomSelectModePanel::BindUIListener() {
  BindClick(pvp.btnStart, On<&RoomSelectModePanel::OnClickStartPvp>(this));
  BindClick(teamBattle.btnStart, On<&RoomSelectModePanel::OnClickStartTeamBattle>(this));
  BindClick(trial.btnStart, On<&RoomSelectModePanel::OnClickStartTTOG>(this));
  BindClick(neutral.btnStart, On<&RoomSelectModePanel::OnClickStartNeutral>(this));
  BindClick(btnPass, On<&RoomSelectModePanel::OnClickPass>(this));
  BindClick(btnJoinLobby, On<&RoomSelectModePanel::OnClickJoinLobby>(this));
  // True moves the row on to the next quest; the redraws elsewhere pass false and keep the place.
  BindClick(btnRefreshC, {this, [this] { UpdateChallengeTaskRows(true); }});
  BindClick(btnRefreshD, {this, [this] { UpdateEverydayTaskRows(true); }});
  auto tell = [](Handle<SceneObject> icon, FunctionType function) {
    // Captures by copy, because the click comes after this function and its parameters are gone.
    BindClick(icon, [=] { ExFunctionOpen::InstanceLockTips(function); });
  };
  tell(pvp.lockIcon, FunctionType::PVP);
  tell(trial.lockIcon, FunctionType::TTOB);
  tell(teamBattle.lockIcon, FunctionType::Teambattle);
  tell(neutral.lockIcon, FunctionType::NutralMode);
}

// ---- What it shows

void RoomSelectModePanel::Show() {
  BaseRoomPanel::Show();
  auto show = [this](const Mode& mode, FunctionType function, Proto::Com::ActivityType activity) {
    // Must come before the next line: ShowUnlock enables the animation for an unlocked mode, and
    // that flag is then read as the unlock state. A mode without an animation therefore gets no
    // activity label from here.
    ShowUnlock(function, mode.levelLabel, mode.animation);
    if (mode.animation && mode.animation->Enabled()) Store()->IsInActivityTime(activity, mode.lbActivity);
  };
  show(pvp, FunctionType::PVP, AT_PVPDoubleReward);
  show(trial, FunctionType::TTOB, AT_TTOBDoubleReward);
  show(teamBattle, FunctionType::Teambattle, AT_TeamBattleDoubleReward);
  show(neutral, FunctionType::NutralMode, AT_BossRushDoubleReward);
  // The passport has a lock label but no animation to switch.
  ShowUnlock(FunctionType::Passport, PassportLevelLabel, nullptr);

  // The lock icon goes away only when the season runs and the function is open. The season is
  // drawn on the first condition alone, so it is filled in even under the lock.
  const bool isInSeason = Store()->PassportInfo()->IsInActivity();
  ::Show(passportLockIcon, !isInSeason || !DataManager::Instance()->IsFunctionOpen(FunctionType::Passport));
  if (isInSeason) {
    UpdateScreen();
  } else {
    // Out of season the old figures are left alone, the lock tells why, and fresh passport data is
    // requested.
    SetTxt(lbPassportLockTip, GetUIText("uiEventNotOpen"));
    CClientSendMessage::SendPassportInfoGetReq();
  }
  ShowWords();
  ShowTeamBattleTime();
  RedPointManager::Instance()->SetDailyRefreshRedPoint(FunctionType::MultiPlay);
}

// The label sits on the cover of a locked mode, so its parent is what gets shown or hidden. The
// text is worked out just for a locked mode: a required role level if the row has one, otherwise a
// level that must be won.
void RoomSelectModePanel::ShowUnlock(FunctionType function, Handle<Label> label,
                                     Handle<SkeletonAnimation> animation) const {
  auto row = DataManager::Instance()->GetFunctionOpen(function);
  // Without a table row nothing is touched, neither the cover nor the animation.
  if (!row) return;
  const bool isOpen = ExFunctionOpen::IsUnlocked(function);
  if (animation) animation->SetEnabled(isOpen);
  ::Show(label->object->Parent(), !isOpen);
  if (isOpen) return;
  if (row->role_level() != 0)
    return label->SetText(GetUIText("GameRoomLevelMatch") + std::to_string(row->role_level()));
  auto parts = Split(row->type_param(), ',');
  // Guarantees two parts, so that parts[1] exists even when the parameter is empty or has no
  // comma.
  parts.resize(2);
  const int32 instance = Ex::ParseInt(parts[1]);
  // The last two digits of the second number give the stage. For "3,1024" the prefix key is
  // LevelWorldPrefix3, 1024 / 10 % 10 is 2 and 1024 % 10 is 4, so the name ends in "2-4".
  const std::string level = GetUIText("LevelWorldPrefix" + std::to_string(Ex::ParseInt(parts[0]))) + " " +
                            std::to_string(instance / 10 % 10) + "-" + std::to_string(instance % 10);
  label->SetText(GetUIText("GameRoomNeedsVictory", {level}));
}

void RoomSelectModePanel::ShowWords() const {
  const std::pair<Handle<Label>, const char*> words[] = {
      {SoulHunter, "GameRoomDesc1"},  {SoulHunterDes, "GameRoomDesc2"},  {Pvp, "GameRoomDesc4"},
      {PvpDes, "GameRoomDesc5"},      {BossRush, "GameRoomDesc7"},       {BossRushDes, "GameRoomDesc8"},
      {TeamBattle, "GameRoomDesc10"}, {TeamBattleDes, "GameRoomDesc11"}, {RoomList, "GameRoomDesc14"},
      {SoulInfo, "GameRoomDesc15"},   {SoulExtInfo, "GameRoomDesc16"},   {DailyTask, "uiDailyTaskTitle"}};
  // SetTxt takes these labels although some, such as SoulInfo and DailyTask, are bound as
  // Optional.
  for (auto& [label, key] : words) SetTxt(label, GetUIText(key));
  if (spLobby) CommonUtil::PictureSwitch(spLobby, "Txt_PlayHall_Hall");
}

void RoomSelectModePanel::ShowTeamBattleTime() const {
  // Times are in ticks of 100 nanoseconds: 10,000,000 a second times 3,600 seconds.
  constexpr int64 kTicksPerHour = 36'000'000'000;
  auto store = Store();
  if (store->TeamBattleStartTime == 0) return;  // no season is known
  const int64 now = TimeUtil::GetDate().Ticks();
  // The start belongs to the season and the end does not, so at exactly TeamBattleEndTime it
  // already counts as over.
  const bool isOn = now >= store->TeamBattleStartTime && now < store->TeamBattleEndTime;
  // Counts to the end while the season runs, to the start before it, and to the next start after
  // it.
  const int64 target = isOn                               ? store->TeamBattleEndTime
                       : now < store->TeamBattleStartTime ? store->TeamBattleStartTime
                                                          : store->TeamBattleNextStartTime;
  // The division drops the started hour: 25 and a half hours left read as 25, and the last 59
  // minutes read as 0.
  SetTxt(lbTeamBattleTime,
         GetUIText(isOn ? "GameRoomDesc17" : "GameRoomDesc13", {std::to_string((target - now) / kTicksPerHour)}));
}

// ---- Starting a mode

void RoomSelectModePanel::SelectGames(int32 gameType) {
  switch (gameType) {
    case 1: return OnClickStartPvp();
    case 2: return OnClickStartTeamBattle();
    case 3: return OnClickStartTTOG();
    case 4: return OnClickStartNeutral();
    // Any other number starts nothing, but the player still hears about full soul cores.
    default: IsSoulCoreCostFull();
  }
}

// True means the start is blocked and the tip has already been shown, so callers just return.
bool RoomSelectModePanel::IsSoulCoreCostFull() const {
  if (!Store()->IsSoulCoreCostFull()) return false;
  Refuse("UITips_SoulcoreCostFull");
  return true;
}

// Shared way out of the hall. Duel and team battle run it from the last callback of their chain,
// while ranked instance and lobby run it at once before opening their screen.
static void LeadOn() {
  ComeBackTo<RoomScreen>();
  GameUIRoots::Close<RoomScreen>();
}

void RoomSelectModePanel::OnClickStartPvp() {
  // The soul core check comes first and ends the test when it refuses, so the player doesn't get
  // the lock tip as well. InstanceLockTips returns true when the mode may start.
  if (IsSoulCoreCostFull() || !ExFunctionOpen::InstanceLockTips(FunctionType::PVP)) return;
  SoundManager::PlayUISound(UISoundID::MultiplayEnterRoom);
  // Two steps in a row: the history reply opens the duel screen, and the callback given to that
  // opening leaves the hall.
  CClientSendMessage::SendGetPVPHistoryInfoReq(
      Store()->roleId, {this, [this] {
                          MultiplayManager::Instance()->Open<PvpMainScreen>({this, [] { LeadOn(); }});
                        }});
}

void RoomSelectModePanel::OnClickStartTeamBattle() {
  if (IsSoulCoreCostFull() || !ExFunctionOpen::InstanceLockTips(FunctionType::Teambattle)) return;
  SoundManager::PlayUISound(UISoundID::MultiplayEnterRoom);
  // The instance list is requested from the callback of the season request, so the two go out in
  // order.
  CClientSendMessage::SendTeamBattleSeasonInfoReq(
      AppGlobal::GetChannelId(), {this, [this] {  // the hall stays until the nests open
                                    CClientSendMessage::SendTeamBattleInstanceListReq({this, [] { LeadOn(); }});
                                  }});
}

void RoomSelectModePanel::OnClickStartTTOG() {
  if (IsSoulCoreCostFull() || !ExFunctionOpen::InstanceLockTips(FunctionType::TTOB)) return;
  SoundManager::PlayUISound(UISoundID::ClickBossRush);
  // Nothing is entered yet: the trial starts from the dialog's callback. The room is then closed
  // by a message instead of LeadOn, so ComeBackTo isn't called on this way.
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "Tip_InBossRush", PopDlgStyle::PS_YESNO, Action<>([] {
                                          TTOBManager::Instance()->TheTrialOfBraveEnter();
                                          UIBus::SendMessage(UIMsg::Room_CloseScreen, 0);
                                        }));
}

void RoomSelectModePanel::OnClickStartNeutral() {
  if (IsSoulCoreCostFull() || !ExFunctionOpen::InstanceLockTips(FunctionType::NutralMode)) return;
  SoundManager::PlayUISound(UISoundID::MultiplayEnterRoom);
  // The room screen is closed from here on, and the lines below use the manager and not this
  // panel.
  LeadOn();
  auto rooms = MultiplayManager::Instance();
  // Set before the screen opens, so that it finds the ranked mode in place.
  rooms->SetPlayerMode(MultiplayerType::InstanceRank);
  rooms->Open<CreateRoomInfoScreen>();
}

// ---- Other doors

void RoomSelectModePanel::OnClickPass() {
  // The same two conditions that control the lock icon in Show, each with its own message; a
  // closed function is reported before a missing season.
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::Passport)) return Refuse("PushTipFunctionNotOpen2");
  if (!Store()->PassportInfo()->IsInActivity()) return Refuse("uiEventNotOpen");
  GameUIRoots::Open<PassportScreen>();
}
void RoomSelectModePanel::OnClickJoinLobby() {
  LeadOn();
  MultiplayManager::Instance()->Open<LobbyScreen>();
}
