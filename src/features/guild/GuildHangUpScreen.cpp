#include "features/guild/GuildHangUpScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/BattleSceneManager.h"
#include "core/UIMsg.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildHangUpScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/records/GuildAltars.h"
#include "net/send/Guild.h"

void GuildHangUpScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnClose, On<&GuildHangUpScreen::OnClickBtnClose>(this));
  Listen(UIMsg::Guild_HUReward_List, On<&GuildHangUpScreen::HandleGuildHURewardListRes>(this));
  Show(control->altarSelfPanel, false);
  Show(control->altarEnemyPanel, false);
  auto guild = Store()->GuildNetInfo();
  if (openType == GuildHangUpType::Self) CClientSendMessage::SendGuildHURewardListReq(guild->guildId);
  if (openType == GuildHangUpType::Enemy) CClientSendMessage::SendGuildHURewardListReq(guild->enemyGuildId);
  control->altarSelfPanel->InitGrid(guild->BeInGuild());
}

void GuildHangUpScreen::HandleGuildHURewardListRes(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<ResGuildHURewardList>());
  if (!reply) return;
  auto guild = Store()->GuildNetInfo();
  const bool isOthers = guild->BeInGuild() && reply->GuildInfo && reply->GuildInfo->GuildId != guild->guildId;
  const bool isEnemys = isOthers && reply->GuildInfo->GuildId == guild->enemyGuildId;
  Show(control->altarSelfPanel, !isOthers);
  Show(control->altarEnemyPanel, isEnemys);
  if (!isOthers) control->altarSelfPanel->Init(*reply);
  if (isEnemys) control->altarEnemyPanel->Init(reply);
}

void GuildHangUpScreen::OnClickBtnClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  OnClose();
}

void GuildHangUpScreen::OnClose() {
  if (!IsClosed() && control) control->altarSelfPanel->OnClose();
  battle_ = false;
  ScreenBase::OnClose();
}

SCREEN(GuildHangUpScreen);
