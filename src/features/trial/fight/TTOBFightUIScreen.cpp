/*
 * Runs the trial's display during a fight: level, difficulty, score, coins and awards. Loading
 * subscribes to the messages, then fills the labels from the store through UpdateScreen and
 * SetScore. Coins arrive later by message, while AddScore counts the score up through SetScore.
 * Closing resets the instance id and brings the role's attributes up to date.
 */
#include "features/trial/fight/TTOBFightUIScreen.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_warrior_trial_score.pb.h"
#include "engine/ui/Tweening.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/NetworkUserData.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/fight/TTOBFightUIControl.h"
#include "net/NetDataMgr.h"
#include "player/LedHero.h"
#include "story/CameraDragCtrl.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/MonsterHpBarManager.h"

class FightUICommonPanel;

// One flag with opposite senses: holding passes true to LeadHero and turns the camera's dragging
// off.
void HoldControls(bool hold) {
  LeadHero(hold);
  CameraDragCtrl::Instance()->SetEnableDrag(!hold);
}

void TTOBFightUIScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Show(control->lbDoorInput, false);
  Show(control->btnDoorInput, false);
  BindClick(control->btnArrow, On<&TTOBFightUIScreen::OnClickArrow>(this));
  Listen(MsgConst::Msg_Player_Reborn, On<&TTOBFightUIScreen::OnReborn>(this));
  Listen(UIMsg::TTOBCoinChange, On<&TTOBFightUIScreen::OnCoins>(this));
  auto store = Store();
  // Sent to itself, so that the first number takes the same way as later changes. It has to follow
  // the Listen above, or this screen would miss it.
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::TTOBCoinChange, 0, std::to_string(store->TTOBStoreCoin()));
  UpdateScreen();
  // A mere client begins at 0, anyone else at the score in the store.
  SetScore(AppGlobal::isJustCliect() ? 0 : store->TTOBScoreRank);
  control->mRoleInfo->UpdateRoleInfo();
}

void TTOBFightUIScreen::InitLanguage() {
  ScreenBase::InitLanguage();
  SetTxt(control->lbAcquiredGoods, GetUIText("uiTTOBObtained"));
  SetTxt(control->lbNextGoods, GetUIText("uiTTOBLevelDorp"));
}

void TTOBFightUIScreen::OnClickArrow() {
  control->mRoleInfo->OnClickCloseBuffInfo();  // it would stay half in sight
  auto slide = bIsShow ? control->tpHide : control->tpShow;
  bIsShow = !bIsShow;
  if (auto arrow = control->btnArrow->Get<Sprite>()) arrow->flip = bIsShow ? Flip::None : Flip::Horizontal;
  if (!slide) return;  // it hasn't begun: it stands where it is to be
  slide->ResetToBeginning();
  slide->PlayForward();
}

void TTOBFightUIScreen::UpdateScreen() {
  if (!control) return Console::Error("The trial's screen has no controls");
  // OnClickArrow turns the flag round, so starting from false leaves the side shown, whatever it
  // was before.
  bIsShow = false;
  OnClickArrow();
  auto store = Store();
  auto tables = DataManager::Instance();
  // The order can be 0 or less before the first level. It is kept as at least 0 but shown as at
  // least 1.
  layer = std::max(store->TheTrialOfBraveOrderID(), 0);
  control->lbLevel->SetText(GetUIText("uiTheTrialOfBraveTips_lbDiffNum") + std::to_string(std::max(layer, 1)) + "/" +
                            std::to_string(tables->GetTTOBLastOrder(store->TTOBDiff)));
  auto host = GameNetPortal::Host();  // it is his world
  auto row = tables->GetWarriorTrialScore(store->TTOBDiff, host ? host->DifficultyMode : store->DifficultyMode());
  ShowTip(control->lbLevel->Text(), GetUIText("uiTTOB_lbDiffNum", {TTOBManager::LevelOf(*row)}), 0, false);
}

void TTOBFightUIScreen::ShowTip(const std::string& layer, const std::string& diff, float, bool) {
  control->lbTip->SetText(layer);
  control->lbDiff->SetText(diff);
}

void TTOBFightUIScreen::SetScore(int32 score) {
  // Kept as the start for the next AddScore. The count calls this at each step, so the number
  // follows what is shown.
  rankScoreNum = score;
  control->rankScoreLb->SetText(GetUIText("uiTheTrialOfBraveTips_lbGetScore") + "[FFDEAE]" + std::to_string(score));
}

void TTOBFightUIScreen::AddScore(int32 score) {
  control->rankScoreLbAdd->SetText("+" + std::to_string(score));
  control->rankScoreLbAdd->color.a = 1;
  if (auto fade = control->rankScoreLbAdd->Get<AlphaTween>()) {
    fade->ResetToBeginning();
    fade->PlayForward();
  }
  // At 100 with 50 added, the label runs from 100 to 150 within a second. The screen may lose its
  // controls meanwhile, hence the test.
  Tweening::Whole(rankScoreNum, rankScoreNum + score, 1, {this, [this](int32 now) {
                                                            if (control) SetScore(now);
                                                          }});
}

void TTOBFightUIScreen::SetActive(bool show) { Show(control, show); }

void TTOBFightUIScreen::OnReborn() {
  AppGlobal::m_MainPlayer->ResetEntity();
  GameUIRoots::Open<FightUICommonPanel>();
  MonsterHpBarManager::Instance()->isQTE = false;
}

void TTOBFightUIScreen::OnCoins(const Message<UIMsg>& message) {
  control->ttobCoinLb->SetText(message.data.Or(std::string()));
}

void TTOBFightUIScreen::OnClose() {
  ScreenBase::OnClose();
  auto store = Store();
  store->SetInstEnterId(0);
  // Without buffs from the trial there is no need to work the attributes out again.
  if (!store->TTOBBuffInfos.empty()) store->UpdateRoleAttrs();
}

SCREEN(TTOBFightUIScreen);
