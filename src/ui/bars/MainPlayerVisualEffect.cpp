/*
 * Copies the plate from GameUIRoots for a hero and passes on what it is to show. Reset has to come
 * first: without a plate, showing, hiding and colouring do nothing, and the setters that ask
 * HasPlate log an error and return. The plate hangs below the UI's fixedLayout0, not below the
 * hero, so OnDestroy has to remove it.
 */
#include "ui/bars/MainPlayerVisualEffect.h"

#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_social.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "lang/Console.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/PlayerHpBarUI.h"
#include "ui/bars/PlayerProfile.h"

void MainPlayerVisualEffect::Reset(Handle<EntityPlayerMain> player) {
  // When the UI or its template isn't there yet nothing is made, and a later call can still do it.
  if (playerHpBar || !GameUIRoots::Instance || !GameUIRoots::Instance->playerProfileInfo) return;
  auto plate = GameUIRoots::Instance->playerProfileInfo->Copy(GameUIRoots::Instance->fixedLayout0);
  plate->SetActive(true);
  playerHpBar = plate->GetOrAdd<PlayerProfile>();
  playerHpBar->SetFollowTarget(player->m_EntityGo, player->roleInfo.get());
  // The plate is active while it is set up, then stays hidden until ShowPlayerProfile(true).
  ShowPlayerProfile(false);
}

// In fights it is switched off and can't see that its hero goes.
void MainPlayerVisualEffect::OnDestroy() {
  if (playerHpBar) Destroy(playerHpBar->object);
}

void MainPlayerVisualEffect::ShowPlayerProfile(bool bShow) {
  if (playerHpBar) playerHpBar->object->SetActive(bShow);
}

void MainPlayerVisualEffect::SetHpbarGreen() {
  if (!playerHpBar) return;
  if (auto bar = playerHpBar->object->Get<PlayerHpBarUI>()) bar->SetColorGreen();
}

bool MainPlayerVisualEffect::HasPlate(const char* operation) const {
  if (!playerHpBar) Console::Error(std::string(operation) + ": the hero has no HP bar");
  return static_cast<bool>(playerHpBar);
}

void MainPlayerVisualEffect::SetProfileStyle(PlayerProfileStyleType profileType) {
  if (HasPlate("SetProfileStyle")) playerHpBar->SetPlayerProfileStyle(profileType);
}

void MainPlayerVisualEffect::SetGuildInfo(const std::string& guildName, Proto::Com::GuildPosition guildPos) {
  if (!HasPlate("SetGuildInfo")) return;
  // Any position but these two is shown as a plain member.
  const char* job = guildPos == Proto::Com::GUILD_PRESIDENT        ? "GuildPresident"
                    : guildPos == Proto::Com::GUILD_VICE_PRESIDENT ? "GuildVicePresident"
                                                                   : "GuildMember";
  playerHpBar->SetGuildInfo(guildName, GetUIText(job));
}

void MainPlayerVisualEffect::SetRoleTitle(int32 titleId) {
  if (HasPlate("SetRoleTitle")) playerHpBar->SetRoleTitle(DataManager::Instance()->GetRoleTitleById(titleId));
}

void MainPlayerVisualEffect::SetRoleLevel(int32 level) {
  if (HasPlate("SetRoleInfo")) playerHpBar->SetRoleLevel(level);
}
