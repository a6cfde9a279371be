/*
 * Switches between the gem page and the equipment page, keeps the gold up to date and plays the
 * outcome of a reply. showsEquip_ tells which page is up: Update refreshes the gem page only while
 * it is shown, and results for equipment are passed on only to a visible equipment page. A gem
 * result starts a routine that hides the buttons and holds the bloom while its effect runs, and
 * the gem page reads its amounts again without waiting for that.
 */
#include "features/forge/compound/CompoundScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "cs/cs_compound.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/data_item.pb.h"
#include "engine/scene/Time.h"
#include "features/forge/compound/CompoundScreenControl.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/widgets/Prices.h"

void CompoundScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("btnClose", btnClose)("btnStone", btnStone)("btnEquip", btnEquip)("lbUserGold", lbUserGold);
  f("stonePage", stonePage)("equipPage", equipPage)("efSuccess", efSuccess)("efFail", efFail)("bts", bts);
  f("spFail", spFail)("lbGemInfo", lbGemInfo)("lbCompoundCost", lbCompoundCost);
  f("lbCompoundDoChance", lbCompoundDoChance)("lbProbability", lbProbability)("lbBtnCompound", lbBtnCompound);
  f("lbLackMaterial", lbLackMaterial)("lbLackMoney", lbLackMoney);
}

void CompoundScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnClose, On<&CompoundScreen::OnClickClose>(this));
  BindClick(control->btnStone, On<&CompoundScreen::OnClickStone>(this));
  BindClick(control->btnEquip, On<&CompoundScreen::OnClickEquip>(this));
  control->lbUserGold->object->Add<CommonGoldChangeListen>();
  OnClickStone();
}

void CompoundScreen::InitLanguage() {
  control->lbGemInfo->SetText(GetUIText("uiBagBtnCompound"));
  control->lbCompoundCost->SetText(GetUIText("uiCompoundCost"));
  control->lbCompoundDoChance->SetText(GetUIText("uiCompoundDoChance"));
  control->lbProbability->SetText(GetUIText("uiCompoundProbability"));
  control->lbBtnCompound->SetText(GetUIText("uiBagBtnCompound"));
  control->lbLackMaterial->SetText(GetUIText("uiComposeLackMaterial"));
  control->lbLackMoney->SetText(GetUIText("uiNPCStoreLackMoney"));
  control->stonePage->lbUseRune->SetText(GetUIText("uiCompoundUseGemProtect"));
}

// The null keeps the chosen gem and only reads the store again. Such a refresh also sets the count
// back to 1, or to 0 when the material is lacking.
void CompoundScreen::Update() {
  control->lbUserGold->SetText(Ex::ChangeCurrencyByW(Store()->RoleBaseInfo->gold()));
  if (!showsEquip_) control->stonePage->ShowPage(nullptr);
}

void CompoundScreen::OnClickStone() {
  // Must be set before Update, which fills the gem page only when this is false.
  showsEquip_ = false;
  Show(control->equipPage, false);
  Show(control->stonePage, true);
  Update();
}
void CompoundScreen::OnClickEquip() {
  showsEquip_ = true;
  Show(control->stonePage, false);
  Show(control->equipPage, true);
  control->equipPage->ShowPage();
}
void CompoundScreen::OnClickClose() { OnClose(); }
void CompoundScreen::UpdateStoneInfo(Ptr<Data::CompoundGem> gem) { control->stonePage->ShowPage(gem); }

// ---- Results

void CompoundScreen::OnHandleCompoundEquipSuccess(int32 compoundId) {
  if (showsEquip_) control->equipPage->UpdateEquipCompoundRes(compoundId);
}

void CompoundScreen::OnHandleCompoundStoneSuccess(const Proto::CS::CompoundRes& reply) {
  // A failed attempt is an ordinary reply too, told only by a count of zero.
  const bool isSuccess = reply.compound_count() != 0;
  SoundManager::PlayUISound(isSuccess ? UISoundID::GemCompoundSuccessed : UISoundID::GemCompoundFailed);
  StartRoutine(isSuccess ? ShowSuccess() : ShowFailure());
  UISuspendTextMgr::PushCommonTipText(isSuccess ? GetUIText("UICompoundSuccess") + " " +
                                                      DataManager::Instance()->GetItemName(reply.compound_id()) + "×1"
                                                : GetUIText("UICompoundFail"));
  const std::string spent = DataManager::Instance()->GetItemName(reply.using_effect_item());
  // The item spent along with the attempt is reported after success and failure alike, but only if
  // the reply names one, some of it was used and its name is known.
  if (reply.using_effect_item() && reply.effect_item_cost() > 0 && !spent.empty())
    Tip("uiCompoundCostItem", {spent, std::to_string(reply.effect_item_cost())});
  control->stonePage->ShowPage(nullptr);
}

namespace {
struct Bloom {  // ends with the effect, or with the screen
  Bloom() { GameUIRoots::UsePostProcessingBloom(true); }
  ~Bloom() { GameUIRoots::UsePostProcessingBloom(false); }
};
}  // namespace

Routine CompoundScreen::ShowSuccess() {
  // A local of the routine lives on across AWAIT, so the bloom stays on until the routine ends or
  // is dropped.
  Bloom bloom;
  Show(control->bts, false);
  // Makes the picture whole again if an earlier wipe was cut short.
  control->spFail->fillAmount = 1;
  // Switching it off and on starts the effect from its beginning.
  Show(control->efSuccess, false);
  Show(control->efSuccess, true);
  AWAIT(Seconds(1));
  Show(control->bts, true);
}

Routine CompoundScreen::ShowFailure() {
  // From a fill of 1 the picture is gone after 1 / 1.25 = 0.8 seconds, whatever the frame rate,
  // since each step is scaled by deltaTime.
  constexpr float kWipe = 1.25f;  // a second
  Bloom bloom;
  Show(control->bts, false);
  Show(control->efFail, false);
  Show(control->efFail, true);
  for (control->spFail->fillAmount = 1; control->spFail->fillAmount > 0;) {
    AWAIT(NextFrame());
    control->spFail->fillAmount -= kWipe * Time::deltaTime;
  }
  // The last step may end below zero. The fill goes back to 1 so that the picture is whole the
  // next time it shows.
  control->spFail->fillAmount = 1;
  Show(control->bts, true);
}

SCREEN(CompoundScreen);
