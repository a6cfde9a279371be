/*
 * Shows a new season's dates and which bosses are in it. OnLoadSuccess() reads the season's record
 * from the store and needs it to be there already, then ShowBossList() matches the server's
 * entries to the pictures by instance type.
 */
#include "features/versus/team/TeamBattleNewSeasonScreen.h"

#include <algorithm>

#include "cs/cs_team_battle.pb.h"
#include "features/versus/team/TeamBattleSeasonControls.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"
#include "ui/Pictures.h"

void TeamBattleNewSeasonScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& season = *Store()->teamBattleSeasonInfoRes;
  BindClick(control->btnCloseMask, On<&TeamBattleNewSeasonScreen::GoBack>(this));
  BindClick(control->btnClose, On<&TeamBattleNewSeasonScreen::GoBack>(this));
  CommonUtil::PictureSwitch(control->spTitle, "Img_GSGD_XinSaiJiKaiQi");
  control->lbSeasonTime->SetText(ServerPeriod(season.start_time(), season.end_time()));
  ShowBossList();
}

// The guild's boss is always there. Whoever isn't on the server's list stays as he is.
void TeamBattleNewSeasonScreen::ShowBossList() {
  for (auto& info : Store()->TeamBattleInstList) {
    auto boss = std::ranges::find(control->seasonBoss, info->instance_type(), &TeamBattleNewSeasonBoss::instanceType);
    // An entry without a picture here is skipped. The others show or hide theirs by is_open(),
    // except the guild's.
    if (boss == control->seasonBoss.end()) continue;
    Show((*boss)->showBossPic, info->is_open() || info->instance_type() == Proto::CS::GuildInstanceType);
  }
}

SCREEN(TeamBattleNewSeasonScreen);
