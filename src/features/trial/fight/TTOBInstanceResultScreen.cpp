/*
 * Closes a trial in two stages: a banner for won or lost that stands two seconds, then a panel
 * with score, time, rank and drops. The figures come from TTOBLeaveRes in the store, so that
 * answer has to be there before the screen loads. The buttons then lead to the city, to the lobby,
 * to another run with the friend or to a new try. They leave the room before anything else is
 * started, and the screen closes only behind the loading screen.
 */
#include "features/trial/fight/TTOBInstanceResultScreen.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "com/com_drop_item.pb.h"
#include "content/ResourceManager.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_item.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/DailyTaskManager.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/OnceMore.h"
#include "features/session/NetworkUserData.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TrialDrops.h"
#include "features/trial/fight/TTOBInstanceResultControl.h"
#include "fx/EffectPathConst.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Trials.h"
#include "ui/BlankWhitePanel.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

namespace {
const Color kEnough{171 / 255.0f, 195 / 255.0f, 195 / 255.0f, 1};
// The score moves 90 units down to make room for the drop panel.
constexpr Vector3 kBelowDrops{0, -90, 0};
constexpr int32 kMany = 10;
}  // namespace

void TTOBInstanceResultScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnBackToCity, On<&TTOBInstanceResultScreen::OnClickBackToCity>(this));
  BindClick(control->btnBackLevel, On<&TTOBInstanceResultScreen::OnClickBackLevel>(this));
  BindClick(control->btnTryAgain, On<&TTOBInstanceResultScreen::OnClickTryAgain>(this));
  // The difficulty falls back to the highest that the guest has passed himself, or to 1 if he has
  // passed none: 0 gives 1, 4 gives 4.
  if (isOfGuest) Store()->TTOBDiff = std::max(Store()->TTOBDiffPass, 1);  // the host's may be locked
  auto self = GameNetPortal::Instance()->LocalUser();
  const bool hasGivenUp = self && self->DisconnectType == Leaving::GaveUp;
  // Decided here and kept, because the connection is stopped soon after, by the next line or by
  // ShowBanner, while the label and the click on btnBackLevel must agree on where the button
  // leads.
  isWithFriend_ = AppGlobal::isInPvp && !hasGivenUp && OnceMore::Instance()->IsPossible();
  if (hasGivenUp) LeaveRoom();  // the other fights on: his hero goes
  control->btnBackLevel->object->GetBelow<Label>(true)->SetText(
      GetUIText(isWithFriend_ ? "uiTrialOnceMoreTogether" : "uiTrialToLobby"));
  // The flag is static and outlives the screen, so reading it also resets it. Otherwise the next
  // result would name the same reason again.
  control->lbWhy->SetText(std::exchange(isHostOut, false) ? GetUIText("uiTrialHostOut") : "");
  for (auto& part : {control->rewardPanel, control->goSuccessed, control->goFailed}) Show(part, false);
  StartRoutine(ShowBanner());
  BlankWhitePanel::FadeOut();
}

// ---- Won or lost

// Afterwards there is no run in progress.
Routine TTOBInstanceResultScreen::ShowBanner() {
  ShowResult(true);
  AWAIT(Seconds(2));
  // After giving up, the room has been left already. LeaveRoom tests isInPvp each time, so the
  // methods here can call it without asking first.
  LeaveRoom();
  ShowResult(false);
  ShowRewardpanel();
  // Has to come after ShowRewardpanel, because UpdateReward works out the layers passed from this
  // id and would show 0 if it were reset earlier.
  Store()->SetTheTrialOfBraveOrderID(0);
}

// Called twice by ShowBanner, with true and then with false. Hiding only switches the banner off:
// the music reset, the sound and the loading of the effect belong to showing.
void TTOBInstanceResultScreen::ShowResult(bool show) {
  if (Store()->TTOBLeaveRes->is_success()) {
    Show(control->goSuccessed, show);
    if (show) ShowSuccessResult(true);
    return;
  }
  Show(control->goFailed, show);
  if (!show) return;
  SoundManager::SetSceneMusicEvent(SceneMusicSetEvent::Reset);
  SoundManager::PlayUISound(UISoundID::InstanceFailed);
}

// The effect arrives through a callback and is copied below goSuccessed. If nothing usable was
// loaded, the callback ends early, and the music reset and the sound are left out as well.
void TTOBInstanceResultScreen::ShowSuccessResult(bool show) {
  ResourceManager::Instance()->LoadResource(EffectPathConst::EffSuccessWidget,
                                            {this, [this, show](Shared<ResLoadParams>, Handle<Object> loaded) {
                                               auto effect = loaded.As<SceneObject>();
                                               if (!effect) return;
                                               effect->Copy(control->goSuccessed)->SetActive(true);
                                               Show(control->goSuccessed, show);
                                               if (!show) return;
                                               SoundManager::SetSceneMusicEvent(SceneMusicSetEvent::Reset);
                                               SoundManager::PlayUISound(UISoundID::InstanceSuccessed);
                                             }});
}

// ---- What it has brought

void TTOBInstanceResultScreen::ShowRewardpanel() {
  BattleSceneManager::Instance()->OnLevelEnd();
  Show(control->rewardPanel, true);
  UpdateReward();
}

void TTOBInstanceResultScreen::UpdateReward() {
  auto store = Store();
  const auto& result = *store->TTOBLeaveRes;
  SetTxt(control->rankScoreLb, result.scorerank());
  // A negative index stands for no place in the ranking and is shown as words instead of a number.
  control->rankIndexLb->SetText(result.rankindex() < 0 ? GetUIText("uiRank_lbNoInRank")
                                                       : std::to_string(result.rankindex()));
  control->lbPassTime->SetText(CommonUtil::GetStringBySecond(result.pass_time()));
  auto levelRow = control->lbPassLevel->object->Parent();
  Show(levelRow, !result.is_success());
  if (result.is_success()) {
    // A win hides the row with the layer, so the row with the time moves up into its place and
    // leaves no gap.
    control->lbPassTime->object->Parent()->localPosition = levelRow->localPosition;
    DailyTaskManager::Instance()->Record(DailyTaskType::WARRIORTRAIL, 1, false);
  } else {
    // The id is that of the layer being fought, so the last one passed is one less: 5 shows 4,
    // while 1 and 0 both show 0.
    SetTxt(control->lbPassLevel, std::max(store->TheTrialOfBraveOrderID() - 1, 0));
  }
  if (isOfGuest) {  // it leads to the lobby, and costs nothing
    // No ticket is shown to a guest, so the words on the button take the middle and more width.
    control->lbReStart->object->localPosition = Vector3::zero;
    control->lbReStart->SetWidth(220);
  } else {
    ShowTicket();
  }
  control->btnsGrid->Reposition();
  if (store->TheTrialOfBraveAward) ShowDrops();
}

// What another try costs.
void TTOBInstanceResultScreen::ShowTicket() {
  const auto [item, need] = TTOBManager::Ticket();
  ItemShowCompent::SetItemIconByItemId(control->spNeed, item);
  // Both the amount and the words on the button change colour together when the ticket is lacking.
  for (auto& label : {control->lbNeed, control->lbReStart}) ShowLack(label, !TTOBManager::HasTicket(), kEnough);
  control->lbNeed->SetText(Ex::ChangeCurrencyByW(Store()->GetRoleBagItemVoQtyByDataId(item)) + "/" +
                           std::to_string(need));
}

// Joins two sources into one list: the rewards in the award message and what was picked up during
// the run.
void TTOBInstanceResultScreen::ShowDrops() {
  TrialDrops::Items items;
  auto award = Store()->TheTrialOfBraveAward;
  // Each pointer leads into the award message itself, which is why the award is handed over along
  // with it.
  for (auto& item : *award->mutable_ever_reward_list()) items.emplace_back(award, &item);
  auto& picked = SceneDropingManager::Instance()->allDropItemList;
  items.insert(items.end(), picked.begin(), picked.end());
  // This is a reference to the manager's own list. It is emptied once its items are copied, so
  // that they are not listed again at the end of a later run.
  picked.clear();
  const TrialDrops drops(std::move(items));
  Show(control->dropPanel, !drops.IsEmpty());
  control->rankScoreObj->localPosition = drops.IsEmpty() ? Vector3::zero : kBelowDrops;
  if (drops.IsEmpty()) return;
  SoundManager::PlayUISound(UISoundID::GetRewards);
  // Nine pictures still go into the first grid, ten into the second.
  drops.Show(control->dropItemPrefab, control->dropItemGrids[drops.Pictures() < kMany ? 0 : 1],
             control->dropScrollView);
}

// ---- On from here

void TTOBInstanceResultScreen::LeaveRoom() {
  if (AppGlobal::isInPvp) GameNetPortal::Instance()->StopConnection(false);
}

// All ways lead to the loading screen.
void TTOBInstanceResultScreen::CloseOnceCovered() {
  GameUIRoots::CloseUIPostAction(On<&TTOBInstanceResultScreen::OnClose>(this));
}

void TTOBInstanceResultScreen::OnClickBackToCity() {
  LeaveRoom();
  Click();
  GameAppStateManager::GoToCity();
  GameAppStateManager::Instance()->backToWorld = 0;
  CloseOnceCovered();
}

void TTOBInstanceResultScreen::OnClickBackLevel() {
  // The same flag chose the button's label, so a player without a friend to meet goes to the lobby
  // as the label says.
  if (!isWithFriend_) return GoToLobby();
  LeaveRoom();
  Click();
  OnceMore::Instance()->MeetInTrial();
  CClientSendMessage::SendTheTrialOfBraveInfoReq();
  CloseOnceCovered();
}

// Shared by btnBackLevel without a friend and by btnTryAgain for a guest. The information on the
// trial is asked for anew, since the run has changed it.
void TTOBInstanceResultScreen::GoToLobby() {
  LeaveRoom();
  Click();
  TTOBManager::Instance()->TheTrialOfBraveEnter();
  CClientSendMessage::SendTheTrialOfBraveInfoReq();
  CloseOnceCovered();
}

void TTOBInstanceResultScreen::OnClickTryAgain() {
  if (isOfGuest) return GoToLobby();  // a run of his own may wait there
  if (!TTOBManager::HasTicket())
    return Refuse("uiCompoundLackMaterial", {DataManager::Instance()->GetItemName(TTOBManager::Ticket().first)});
  LeaveRoom();
  Click();
  // Set before the request goes out and taken back if the answer is an error. The screen then
  // stays open, and the player can choose again; it closes only on return code 0.
  TTOBManager::Instance()->SetRuning(true);
  auto answered = [this](const CNetRecvMsg& reply) {
    reply.nRetCode == 0 ? CloseOnceCovered() : TTOBManager::Instance()->SetRuning(false);
  };
  CClientSendMessage::SendTheTrialOfBraveEnterReq(Store()->TTOBDiff, 0, {this, answered});
}

SCREEN(TTOBInstanceResultScreen);
