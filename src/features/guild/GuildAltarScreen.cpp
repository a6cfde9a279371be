/*
 * Shows the fight over the neutral altar in one of three panels: nobody holds it, two guilds
 * contend, or one has won. The server decides the state: AskForInfo requests it, and
 * HandleGuildAltarInfo rebuilds the panel and the log from the answer. While a fight runs,
 * HandleGuildAltarStateChange adds single newcomers without asking again, and a routine moves the
 * bar and the clock between messages. Clicks to start or help only send a request; the panels
 * change when the server's messages arrive. The routine must be stopped before another state sets
 * the bar.
 */
#include "features/guild/GuildAltarScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "core/events/DayMsg.h"
#include "core/time/DateTime.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "features/guild/GuildAltarScreenControl.h"
#include "features/guild/GuildData.h"
#include "net/NetDataMgr.h"
#include "net/records/GuildAltars.h"
#include "net/send/Common.h"
#include "net/send/Guild.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using CommonUtil::Typed;

namespace {

// Compared with the Type of an event, so the two after kBegun are 9 and 10.
enum : int32 { kBegun = 8, kBegunByEnemy, kJoined };  // kinds of events

Shared<GuildData> Guild() { return Store()->GuildNetInfo(); }
std::string Colored(const char* color, const std::string& name) {
  // Colour tags of the label: "00FF00" and "Ann" give "[00FF00]Ann[-]", where "[-]" ends the
  // colour.
  return "[" + std::string(color) + "]" + name + "[-]";
}

// Whose side is ahead, in its colour.
std::string Leader(bool isOwn) {
  // kWarningTag is used as a whole opening tag, so only the closing one is added.
  return isOwn ? Colored("70b7c6", Typed(Guild()->guildName)) : kWarningTag + Typed(Guild()->enemyGuildName) + "[-]";
}
void Caption(Handle<SceneObject> button, const char* key) { SetTxt(button->GetBelow<Label>(true), GetUIText(key)); }

}  // namespace

void GuildAltarScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Listen(UIMsg::Guild_Altar_Info, On<&GuildAltarScreen::HandleGuildAltarInfo>(this));
  Listen(UIMsg::Guild_Altar_StateChange, On<&GuildAltarScreen::HandleGuildAltarStateChange>(this));
  Listen(UIMsg::Guild_Altar_OccupyFinish, On<&GuildAltarScreen::AskForInfo>(this));
  Listen(DayMsg::NewDay, On<&GuildAltarScreen::AskForInfo>(this));
  Listen(UIMsg::Guild_Info, {this, [this] {  // maybe of another enemy; also of each member who grows
                               CClientSendMessage::AskQuietly(On<&GuildAltarScreen::AskForInfo>(this));
                             }});
  BindClick(control->btnClose, On<&GuildAltarScreen::GoBack>(this));
  BindClick(control->btnAltarLog, On<&GuildAltarScreen::OnClickBtnAltarLog>(this));
  BindClick(control->btnLogPanelClose, On<&GuildAltarScreen::OnClickBtnLogPanelClose>(this));
  BindClick(control->btnStartOccupy, On<&GuildAltarScreen::OnClickBtnStartOccupy>(this));
  BindClick(control->btnHelpOccupy, On<&GuildAltarScreen::OnClickBtnHelpOccupy>(this));
  // No panel shows until the first answer names the state. The three row templates are hidden as
  // well, as they serve only to be copied.
  for (auto& hidden : {control->goNeutralPanel, control->goContendingPanel, control->goOccupiedPanel,
                       control->goLogPanel, control->btnStartOccupy, control->btnHelpOccupy,
                       control->selfItemTemp->object, control->enemyItemTemp->object, control->itemTemplate->object})
    Show(hidden, false);
  AskForInfo();
}

// ---- What the server says

void GuildAltarScreen::AskForInfo() { CClientSendMessage::SendGuildAltarInfoReq(Guild()->guildId); }

void GuildAltarScreen::HandleGuildAltarInfo(Msg message) {
  auto info = message.data.Or(Shared<ResGuildAltarInfo>());
  // An answer without data leaves the screen as it is.
  if (!info) return;
  UpdateGuildIcon(info->EnemyHeadInfo);
  isHelp = info->IsHelp;
  UpdateAltarInfo(static_cast<AltarState>(info->OccState), *info);
  // Each answer brings the whole log, so the old rows go first; otherwise every new request would
  // repeat them.
  TransformExtension::DestroyAllChild(control->gridLogList->object);
  // AddLog hides the tip too, but it does not run for an empty list, so the tip is set here.
  Show(control->lbNoLogTip, info->OccDynamic.empty());
  for (auto& event : info->OccDynamic) AddLog(event);
}

void GuildAltarScreen::HandleGuildAltarStateChange(Msg message) {
  auto& change = **message.data.As<Shared<TrapGuildAltarState>>();
  // The player's own joining has come back from the server: neither button is of use now, and
  // isHelp makes a later click on help refuse.
  if (change.Dynamic.UID == Store()->roleId) {
    isHelp = true;
    Show(control->btnStartOccupy, false);
    Show(control->btnHelpOccupy, false);
  }
  if (altarState != AltarState::Contending) return AskForInfo();  // a new fight, with a log of its own
  // During a fight the change is enough: new numbers for the bar, one more row for the side and
  // one more line in the log. Nothing is rebuilt.
  UpdateProgressInfo(change.ScrambleInfo);
  AddMember(change.Dynamic);
  AddLog(change.Dynamic);
}

void GuildAltarScreen::UpdateAltarInfo(AltarState state, const ResGuildAltarInfo& info) {
  // A routine left running would write its own progress over the bar within a second, even in the
  // neutral or occupied state.
  if (progressCoro) control->StopRoutine(progressCoro);
  altarState = state;
  Show(control->goNeutralPanel, state == AltarState::Neutral);
  Show(control->goContendingPanel, state == AltarState::Contending);
  Show(control->goOccupiedPanel, state == AltarState::Occupied);
  // Set before the panels are filled, because UpdateOccupiedPanel shows the start button again
  // when the altar is lost.
  Show(control->btnStartOccupy, state == AltarState::Neutral);
  Show(control->btnHelpOccupy, state == AltarState::Contending && !info.IsHelp);
  switch (state) {
    case AltarState::Neutral: return UpdateNeutralPanel();
    case AltarState::Contending: return UpdateContendingPanel(info);
    case AltarState::Occupied: return UpdateOccupiedPanel(info);
  }
}

void GuildAltarScreen::UpdateGuildIcon(int32 enemyIcon) {
  for (auto& sprite : {control->spMyGuildIcon, control->spMyGuildIcon2, control->spMyGuildIcon3})
    GuildInfoPanel::GuildIconLoad(Guild()->guildIcon, sprite);
  for (auto& sprite : {control->spEnemyGuildIcon, control->spEnemyGuildIcon2, control->spEnemyGuildIcon3})
    GuildInfoPanel::GuildIconLoad(enemyIcon, sprite);
}

void GuildAltarScreen::UpdateNeutralPanel() {
  control->lbMyGuildName->SetText(Typed(Guild()->guildName));
  control->lbEnemyGuildName->SetText(Typed(Guild()->enemyGuildName));
  control->lbAltarState->SetText("");  // it may have been held by an enemy who is gone
  // The bar is full for the own guild and empty for the enemies, so half belongs to neither.
  control->spProgress->fillAmount = 0.5f;
}

// ---- The fight

void GuildAltarScreen::UpdateContendingPanel(const ResGuildAltarInfo& info) {
  control->lbMyGuildName2->SetText(Typed(Guild()->guildName));
  control->lbEnemyGuildName2->SetText(Typed(Guild()->enemyGuildName));
  // 0 stands for the enemies here, since SideOf takes any id but the own guild's as theirs. Rows
  // and sums are cleared together, because AddMember adds to both.
  for (int32 guild : {Guild()->guildId, 0}) {
    auto side = SideOf(guild);
    TransformExtension::DestroyAllChild(side.members->object);
    SetTxt(side.power, side.sum = 0);
  }
  for (auto& event : info.OccDynamic)
    if (event.Type == kJoined) AddMember(event);
  UpdateProgressInfo(info.ScrambleInfo);
}

GuildAltarScreen::Side GuildAltarScreen::SideOf(int32 guild) {
  if (guild == Guild()->guildId)
    return {control->gridMyGuildMemberList, control->selfItemTemp, control->lbMyGuildFightForce, ownPower_};
  return {control->gridEnemyGuildMemberList, control->enemyItemTemp, control->lbEnemyGuildFightForce, enemyPower_};
}

// Turns an event into the member record that the player rows take, both during the fight and at
// the end.
static Shared<NewGuildMemberInfo> Fighter(const GuildDynamicInfo& event) {
  auto member = MakeShared<NewGuildMemberInfo>();
  member->roleId = event.UID;
  member->roleName = event.UserName;
  member->roleLevel = event.LV;
  member->TopLevel = event.TopLv;
  member->roleJob = event.JOB;
  member->roleSkillType = event.skillType;
  member->fightForce = event.UserPower;
  return member;
}

void GuildAltarScreen::AddMember(const GuildDynamicInfo& event) {
  // The event's guild picks the grid, the template and the running sum. With 1200 on that side, a
  // newcomer of 800 makes it show 2000.
  auto side = SideOf(event.GuildId);
  AddChild(side.members->object, side.row)->InitGuildAltarInfo(Fighter(event));
  side.members->RepositionLater();
  SetTxt(side.power, side.sum += event.UserPower);
}

void GuildAltarScreen::UpdateProgressInfo(const AltarStateInfo& state) {
  // Also reached without UpdateAltarInfo, when someone joins, so the old routine has to be stopped
  // here too; two at once would both write the bar and the clock.
  if (progressCoro) control->StopRoutine(progressCoro);
  progressCoro =
      StartRoutine(UpdateProgress(state.GetProgressValue(), state.GetRemainSecond(), state.SelfGuildSpeed * 0.5f));
}

// Goes on by itself until the server says something new. The speed is below 0 while the enemies advance.
Routine GuildAltarScreen::UpdateProgress(float progress, int32 remainSecond, float speed) {
  // A speed of exactly 0 counts as the enemies being ahead, here and in the button's caption.
  control->lbAltarState->SetText(GetUIText("UIGuildAltarScreen_InOccupy", {Leader(speed > 0)}));
  Caption(control->btnHelpOccupy, speed > 0 ? "UIGuildAltarScreen_BtnHelpOccupy" : "UIGuildAltarScreen_BtnJoinOccupy");
  // Never ends by itself. The clock stops at 0 and the bar at its ends, but the result comes only
  // with the server's next word.
  for (;;) {
    control->spProgress->fillAmount = std::clamp(progress / 100, 0.0f, 1.0f);
    control->lbRemainTime->SetText(CommonUtil::GetStringBySecond(std::max(remainSecond, 0)));
    AWAIT(Seconds(1));
    progress += speed;
    if (remainSecond > 0) remainSecond--;
  }
}

// ---- The end

void GuildAltarScreen::UpdateOccupiedPanel(const ResGuildAltarInfo& info) {
  // The winner is read from the shared guild data, not from the answer, and whoever is not the own
  // guild counts as the enemies.
  const bool isWon = Guild()->altarGuildId == Guild()->guildId;
  control->lbMyGuildName3->SetText(Typed(Guild()->guildName));
  control->lbEnemyGuildName3->SetText(Typed(Guild()->enemyGuildName));
  // UpdateAltarInfo has just hidden this button; after a defeat it comes back so that the altar
  // can be fought for again.
  Show(control->btnStartOccupy, !isWon);
  if (!isWon) Caption(control->btnStartOccupy, "UIGuildAltarScreen_BtnStartOccupy");
  Show(control->goOccupyFinished, isWon);
  control->lbAltarState->SetText(GetUIText("UIGuildAltarScreen_Occpuied", {Leader(isWon)}));
  control->spProgress->fillAmount = isWon ? 1 : 0;

  struct Half {
    int32 guild;
    bool hasWon;
    Handle<Label> result, first, best;
    Handle<PlayerInfoItem> firstRow, bestRow;
  };
  // Both halves are filled by the same steps, and exactly one of them has won.
  const Half halves[] = {
      {Guild()->guildId, isWon, control->lbMyResult, control->lbSelfFirstDes, control->lbSelfMvpDes,
       control->selfFirstItem, control->selfMvpItem},
      {Guild()->enemyGuildId, !isWon, control->lbEnemyResult, control->lbEnemyFirstDes, control->lbEnemyMvpDes,
       control->enemyFirstItem, control->enemyMvpItem},
  };
  for (auto& half : halves) {
    // The outcome is the stem of three text keys: a win gives UIGuildAltarScreen_Success, then the
    // same with Start and with Mvp added.
    const std::string outcome = std::string("UIGuildAltarScreen_") + (half.hasWon ? "Success" : "Defeat");
    half.result->SetText(GetUIText(outcome));
    half.first->SetText(GetUIText(outcome + "Start"));
    half.best->SetText(GetUIText(outcome + "Mvp"));
    auto* found = info.SettlementInfo.Find(half.guild);
    // The settlement gives just a name and a power. Level, job and the rest come from the joining
    // event of the same guild and name, the last one if there are several. Without a match the row
    // has only the name and power.
    auto fill = [&](Handle<PlayerInfoItem> row, const std::string& name, int32 power) {
      auto member = MakeShared<NewGuildMemberInfo>();
      for (auto& event : info.OccDynamic)  // which know more of them than a name
        if (event.Type == kJoined && event.GuildId == half.guild && event.UserName == name) member = Fighter(event);
      member->roleName = name;
      member->fightForce = power;
      row->InitGuildAltarInfo(member);
    };
    // A guild without a settlement entry gets rows with an empty name and power 0.
    fill(half.firstRow, found ? found->UserName : "", found ? found->UserPower1 : 0);
    fill(half.bestRow, found ? found->UserMaxPower : "", found ? found->UserPower2 : 0);
  }
}

// ---- What has happened

std::string GuildAltarScreen::GetLogContent(const GuildDynamicInfo& event) {
  // Both values take the same colour: green for the own start and for joining, red for a start by
  // the enemies.
  auto line = [](const char* key, const char* color, const std::string& who, const std::string& what) {
    return GetUIText(key, {Colored(color, Typed(who)), Colored(color, Typed(what))});
  };
  switch (event.Type) {
    case kBegun: return line("UIGuildAltarScreen_OccupyLog", "00FF00", event.GuildName, event.UserName);
    // When the enemies began it, the names come from the Be fields of the event.
    case kBegunByEnemy: return line("UIGuildAltarScreen_OccupyLog", "FF0000", event.BeGuildName, event.BeUserName);
    case kJoined:
      return line("UIGuildAltarScreen_OccupyHelpLog", "00FF00", event.UserName, std::to_string(event.UserPower));
    // Other kinds give an empty text, yet AddLog still adds a row with their time.
    default: return "";
  }
}

void GuildAltarScreen::AddLog(const GuildDynamicInfo& event) {
  const auto date = DateTime::Parse(event.CrTime);
  AddChild(control->gridLogList->object, control->itemTemplate)
      ->Init(date ? date->Format("yyyy-MM-dd HH:mm:ss") : "", GetLogContent(event));
  control->gridLogList->RepositionLater();
  Show(control->lbNoLogTip, false);
}

// ---- Clicks

void GuildAltarScreen::OnClickBtnStartOccupy() {
  Click();
  // The last number tells the two requests apart: 1 starts an occupation, 2 below helps in one
  // that is under way.
  CClientSendMessage::SendGuildAltarOccupyReq(Guild()->guildId, Store()->FightForce(), 1);
}
void GuildAltarScreen::OnClickBtnHelpOccupy() {
  // Checked before anything is sent, so a player who has helped sends no second request.
  if (isHelp) return Refuse("PushTipHelped");
  Click();
  CClientSendMessage::SendGuildAltarOccupyReq(Guild()->guildId, Store()->FightForce(), 2);
}
void GuildAltarScreen::OnClickBtnAltarLog() {
  Click();
  Show(control->goLogPanel, true);
}
void GuildAltarScreen::OnClickBtnLogPanelClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  Show(control->goLogPanel, false);
}

SCREEN(GuildAltarScreen);
