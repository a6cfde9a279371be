/*
 * Asks the server for the reward list of the own or the enemy guild, as openType says, and shows
 * the panel that suits the guild in the reply. Update only sends the request;
 * HandleGuildHURewardListRes fills the panel and starts the counting anew. A new day or a change
 * in the guild leads back to Update.
 */
#include "features/guild/GuildHangUpScreen.h"

#include "battle/flow/BattleSceneManager.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildHangUpScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/records/GuildAltars.h"
#include "net/send/Common.h"
#include "net/send/Guild.h"

void GuildHangUpScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnClose, On<&GuildHangUpScreen::GoBack>(this));
  // Set up before the first Update, so that its reply finds a listener.
  Listen(UIMsg::Guild_HUReward_List, On<&GuildHangUpScreen::HandleGuildHURewardListRes>(this));
  Show(control->altarSelfPanel, false);
  Show(control->altarEnemyPanel, false);
  Listen(DayMsg::NewDay, On<&GuildHangUpScreen::Update>(this));
  // Others change what there is to claim, and who the enemies are, and nobody waits for that.
  for (auto deed :
       {UIMsg::Guild_Altar_OccupyFinish, UIMsg::Guild_Member_Add, UIMsg::Guild_Member_Reduce, UIMsg::Guild_Info})
    Listen(deed, {this, [this] { CClientSendMessage::AskQuietly(On<&GuildHangUpScreen::Update>(this)); }});
  Update();
  control->altarSelfPanel->InitGrid(Store()->GuildNetInfo()->BeInGuild());
}

void GuildHangUpScreen::Update() {
  auto guild = Store()->GuildNetInfo();
  if (openType == GuildHangUpType::Self) CClientSendMessage::SendGuildHURewardListReq(guild->guildId);
  if (openType == GuildHangUpType::Enemy) CClientSendMessage::SendGuildHURewardListReq(guild->enemyGuildId);
}

void GuildHangUpScreen::HandleGuildHURewardListRes(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<ResGuildHURewardList>());
  if (!reply) return;
  auto guild = Store()->GuildNetInfo();
  // A player in no guild, or a reply without one, counts as the own case, and the own panel then
  // says that there is none.
  const bool isOthers = guild->BeInGuild() && reply->GuildInfo && reply->GuildInfo->GuildId != guild->guildId;
  // The list of a third guild is neither, and both panels stay hidden.
  const bool isEnemys = isOthers && reply->GuildInfo->GuildId == guild->enemyGuildId;
  Show(control->altarSelfPanel, !isOthers);
  Show(control->altarEnemyPanel, isEnemys);
  if (!isOthers) control->altarSelfPanel->Init(*reply);
  if (isEnemys) control->altarEnemyPanel->Init(reply);
  // Each reply starts a routine of its own that never ends by itself; without this they would pile
  // up.
  control->StopRoutine(time_);
  time_ = StartRoutine(CountTime(reply, !isOthers));
}

// Members go on earning while they are looked at.
Routine GuildHangUpScreen::CountTime(Shared<ResGuildHURewardList> reply, bool isOwn) {
  constexpr int32 kMinute = 60;
  // Counting starts at 1, so the rewards are first worked out again after 60 seconds and not at
  // once. The time shown changes every second.
  for (int32 second = 1;; second++) {
    AWAIT(RealSeconds(1));
    // Looked up each time, since a new reply may have replaced the rows.
    for (auto& row : mPanelRoot->GetAllBelow<PlayerInfoItem>()) {
      if (!row->guildHUMemberInfo) continue;  // a template
      row->ShowHangUpTime();
      if (second % kMinute == 0) row->ShowHangUpRewards(reply->GuildOccupyAltarTime, isOwn);
    }
  }
}

void GuildHangUpScreen::OnClose() {
  // The screen may be closed before its control has loaded, and then there is no panel to stop.
  if (!IsClosed() && control) control->altarSelfPanel->OnClose();
  battle_ = false;
  ScreenBase::OnClose();
}

SCREEN(GuildHangUpScreen);
