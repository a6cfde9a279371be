/*
 * Switches between the equipment and the skill link screens by showing and hiding the roots of
 * screens that are already there; it opens none itself. COGQuickDetailScreen is hidden meanwhile
 * and shown again on leaving.
 */
#include "features/forge/RoleInfoLimitScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "data/Language.h"
#include "features/challenges/gods/quick/COGQuickDetailScreen.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/skills/SkillLinkScreen.h"
#include "ui/GameUIRoots.h"
#include "ui/TittleBar.h"

class BagRoleInfo;

namespace {

template <class T>
void ShowScreen(bool on) {
  // A screen that isn't there is passed over, so the callers needn't check.
  if (auto screen = GameUIRoots::GetUI(ScreenRow::Of<T>().name)) Show(screen->mPanelRoot, on);
}
void ShowEquip(bool on) {
  ShowScreen<EquipBagScreen>(on);
  ShowScreen<BagRoleInfo>(on);
}

}  // namespace

void RoleInfoLimitScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  TittleBar::ShowTittle(true, On<&RoleInfoLimitScreen::OnClickClose>(this),
                        GetUIText("uiCOGQuickDetailScreen_TipCogQuick"));
  if (auto bag = GameUIRoots::Get<EquipBagScreen>()) bag->HideBagList();
  ShowScreen<COGQuickDetailScreen>(false);
  // Both values are set before OnChange is added, so setting them can't run it; the call at the
  // end does so once.
  control->tgEquip->SetValue(COGQuickDetailScreen::showsEquip);
  control->tgSkillLink->SetValue(!COGQuickDetailScreen::showsEquip);
  control->tgEquip->onChange.Add(On<&RoleInfoLimitScreen::OnChange>(this));
  OnChange();
}

void RoleInfoLimitScreen::OnChange() {
  // Only tgEquip is asked: the skill links show exactly when the equipment doesn't.
  ShowEquip(control->tgEquip->Value());
  ShowScreen<SkillLinkScreen>(!control->tgEquip->Value());
}

void RoleInfoLimitScreen::OnClickClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  ShowEquip(false);
  ShowScreen<SkillLinkScreen>(false);
  ShowScreen<COGQuickDetailScreen>(true);
  OnClose();
  TittleBar::ShowTittle(GetUIText("神之挑战·速通"), false);
}

SCREEN(RoleInfoLimitScreen);
