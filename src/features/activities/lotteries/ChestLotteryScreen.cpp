/*
 * Runs a lottery whose prizes stand on pedestals as dressed heroes. Each prize waits for two
 * resources, and no draw can start until all have been answered. A draw spins the heroes and asks
 * the server; the result lets the losers vanish in turn, then the winner is announced, and a click
 * on the mask puts everything back. isDrawing holds from the start of the spin to that reset, and
 * lastLotteryIndex names the announced winner, with SIZE_MAX for none. History that arrives in
 * between is stored and drawn afterwards.
 */
#include "features/activities/lotteries/ChestLotteryScreen.h"

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_lottery.pb.h"
#include "content/ResourceManager.h"
#include "core/UIMsg.h"
#include "core/ex/SceneChores.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_chest_lottery.pb.h"
#include "data/rows/Items.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "features/activities/lotteries/ChestLotteryScreenControl.h"
#include "features/items/GetItemScreen.h"
#include "features/items/ItemShowCompent.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/avatar/AvatarAnimControl.h"
#include "fx/avatar/HeldWeapons.h"
#include "net/NetDataMgr.h"
#include "net/send/Items.h"
#include "net/send/Lotteries.h"
#include "net/web/WebReqBase.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/MainButton.h"

using enum UISoundID;

// A negative number in the bag counts as none.
static int32 Stones() { return std::max(0, Store()->GetRoleBagItemNumByDataId(kWishingStone)); }

void ChestLotteryScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  BindClick(c.btnBack, On<&ChestLotteryScreen::OnClickBack>(this));
  for (auto& button : {c.btnPlus, c.btnShop}) BindClick(button, On<&ChestLotteryScreen::OnClickShop>(this));
  BindClick(c.btnHelp, [](Handle<SceneObject>) { SoundManager::PlayUISound(BtnNormalClick); });
  BindClick(c.btnLotteryJLJ, On<&ChestLotteryScreen::OnClickLottery>(this));
  // The mask and the result button share one handler, which ignores clicks until a winner has been
  // announced.
  BindClick(c.btnMask, On<&ChestLotteryScreen::OnClickMask>(this));
  BindClick(c.btnLotteryResult, On<&ChestLotteryScreen::OnClickMask>(this));
  BindClick(c.btnCloseTip, On<&ChestLotteryScreen::CloseTip>(this));
  for (auto& hidden : {c.btnLotteryResult, c.lotteryRewardEffect, c.notEnoughTip, c.btnTask}) Show(hidden, false);
  SetDrawing(false);
  Listen(UIMsg::Refresh_Currency, On<&ChestLotteryScreen::RefreshCount>(this));
  GameUIRoots::UsePostProcessingBloom(true);
  SoundManager::PlayUISound(ChestLotteryEnter);
  SoundManager::PlayCommonPlotSound(static_cast<int>(ChestLotteryBGM), true);
  InitLottery();
}

void ChestLotteryScreen::OnClose() {
  // A second call must not undo the sounds and the bloom again.
  if (IsClosed()) return;
  GameUIRoots::UsePostProcessingBloom(false);
  // The rolling sound is stopped too, because the screen may be closed in the middle of a draw.
  for (auto sound : {ChestLotteryBGM, ChestLotteryRot})
    SoundManager::StopCommonPlotSound(static_cast<int>(sound), true);
  RedPointManager::Instance()->SetEnableMainCityRedPoint(true);
  ScreenBase::OnClose();
}

void ChestLotteryScreen::InitLottery() {
  curLotteryGroup = AppGlobal::GetLotteryGroupByType(LotteryType::JLJLottery);
  ItemShowCompent::SetItemIconByItemId(control->spConsumeIcon, kWishingStone);
  control->lblLotteryJLJ->SetText(GetUIText("uilotteryLbl", {std::to_string(AppGlobal::LotteryJLJStoneNeed)}));
  // The list keeps its size and order from here on: the loading callbacks and the announcement
  // hold places in it, and Refresh matches its answers by position.
  for (auto row : DataManager::Instance()->GetChestLotteryLst(curLotteryGroup, true)) prizes.emplace_back().row = row;
  static const Map<int32, std::string> kTitles = {
      {1, "BX_Title_1"}, {2, "Pic_title"}, {4, "BX_Title_ZAZS"}, {5, "BX_Title_CYSN"}};
  // A group that isn't in the table, such as 3, keeps the sprite of the layout.
  if (auto* title = kTitles.Find(curLotteryGroup)) control->spTitle->spriteName = *title;
  // This leads to the first Refresh, which starts the loading of the prizes.
  HandleLotteryHistory(Store()->FilterLst);
}

// ---- The pedestals

void ChestLotteryScreen::HandleLotteryHistory(const Records& records) {
  filterLst = records;
  // A refresh during a draw would put the moving heroes back on their pedestals, so the records
  // just wait for the one that ends the draw.
  if (!isDrawing && lastLotteryIndex == SIZE_MAX) Refresh();
}

void ChestLotteryScreen::RefreshCount() {
  SetTxt(control->lblLotteryJLJNum, Stones());
  const bool canDraw = Stones() >= AppGlobal::LotteryJLJStoneNeed && std::ranges::any_of(prizes, &Prize::isLeft);
  MarkMain(*control->btnLotteryJLJ, canDraw);  // else a click says why not
}

void ChestLotteryScreen::Refresh() {
  Rows<Data::ChestLottery> rows;
  for (auto& prize : prizes) rows.push_back(prize.row);
  const auto left = DataManager::Instance()->GetChestLotteryStatusLst(rows, filterLst, curLotteryGroup);
  for (size_t i = 0; i < prizes.size(); i++) {
    prizes[i].isLeft = left[i];
    // A prize with a model is simply placed again. One without is loaded only if nothing is on its
    // way, so a refresh during the loading doesn't ask twice.
    if (prizes[i].model)
      Place(prizes[i]);
    else if (prizes[i].toCome == 0)
      LoadPrize(i);
  }
  RefreshCount();
}

Handle<LotteryControl> ChestLotteryScreen::PedestalOf(const Prize& prize) const {
  auto& pedestals = control->modelRootLst;
  // The order in the row counts from 1 and is held within the pedestals there are. With five of
  // them, 0 and 1 both give the first, 3 the third and 9 the last. At least one pedestal must
  // exist.
  const auto place = static_cast<size_t>(std::max(prize.row->sortorder(), 1) - 1);
  return pedestals[std::min(place, pedestals.size() - 1)];
}

// A hero wears what can be won.
void ChestLotteryScreen::LoadPrize(size_t place) {
  auto& prize = prizes[place];
  // Two answers are awaited, the hero and his effect. The number has to stand before either is
  // asked for, since the callbacks count it down. They do so even when an asset is missing, or
  // IsReady would stay false for good.
  prize.toCome = 2;
  Show(PedestalOf(prize)->disappearEffect, false);
  auto tables = DataManager::Instance();
  Shared<LoadFashionInfo> fashion;
  // If several contents can be worn, the last one is what the hero wears.
  for (auto& content : ChestContent(*prize.row)) {
    auto item = tables->GetItemInfo(content.key);
    if (auto row = item ? tables->GetFashionDataByItem(item) : nullptr)
      fashion = MakeShared<LoadFashionInfo>(row);
    else
      Console::Error("Nobody can wear the prize " + std::to_string(content.key));
  }
  // A prize without a job is shown on a hero of the player's own.
  const int32 job = prize.row->jobid() ? prize.row->jobid() : Store()->RoleJobId();
  auto loaded = [this, page = Handle(control), place, job, fashion](Shared<ResLoadParams>, Handle<Object> asset) {
    // This callback isn't tied to the control, so it checks for itself before it touches the
    // screen, and destroys a hero who has come too late.
    if (!page) return Destroy(asset);  // it has closed
    auto& own = prizes[place];
    own.toCome--;
    // An empty object stands in for a hero that couldn't be loaded, because IsReady and StartRot
    // need a model for each prize.
    own.model = asset ? asset.As<SceneObject>() : SceneObject::Create("missing");  // it can be won all the same
    if (auto mover = own.model->Get<CharacterController>()) mover->SetEnabled(false);
    own.model->SetParent(PedestalOf(own)->modelRoot, false);
    if (fashion && !fashion->weaponFashionDic.empty()) {
      HoldWeapons(own.model, job, 0, 1, fashion,
                  [](Handle<SceneObject> weapon) { Ex::SetModelLayer(weapon, "UI3DObject"); });
      PedestalOf(own)->modelRoot->SetLocalEulerAngles({0, 120, 0});  // a blade seen from the front is a thin line
    }
    Place(own);
  };
  auto hero = AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>();
  hero->GetAvatarObject(ResLoadDelegate(loaded), job, 0, {}, fashion);
  auto light = [this, place](Shared<ResLoadParams>, Handle<Object> asset) {
    auto& own = prizes[place];
    own.toCome--;
    if (asset) own.effect = AddChild(PedestalOf(own)->modelRoot, asset.As<SceneObject>());
  };
  // Here the delegate is given the control, so the callback does without a check of its own.
  ResourceManager::Instance()->LoadResource(prize.row->effectprefabpath(), ResLoadDelegate(control, light));
}

void ChestLotteryScreen::Place(Prize& prize) {
  constexpr float kAside = 160;  // degrees: he looks past the player
  // Puts a prize at rest, after loading and after a draw alike: it brings back the name, the
  // position and the size. The model must be there, while the effect may still be missing.
  auto pedestal = PedestalOf(prize);
  Show(pedestal->iconOwnMark, !prize.isLeft);
  Show(pedestal->lblRoleName, true);
  pedestal->lblRoleName->SetText(GetUIText(prize.row->rolename()));
  Show(pedestal->disappearEffect, false);
  for (auto& part : {prize.model, prize.effect}) {
    if (!part) continue;
    part->localPosition = {};
    part->localScale = Vector3::one;
    Show(part, true);
    Ex::SetModelLayer(part, "UI3DObject");
  }
  prize.model->SetLocalEulerAngles({0, kAside, 0});
  // Only the hero's own animator and those tagged Accessory play the prize's animation; others
  // below him, such as a weapon's, are left alone.
  for (auto& animator : prize.model->GetAllBelow<Animator>())
    if (animator->object == prize.model || animator->object->tag == "Accessory")
      AvatarAnimControl::Instance()->PlayOneAnimation(animator, prize.row->animname(), true, prize.row->animname());
}

// ---- A draw

void ChestLotteryScreen::SetDrawing(bool on) {
  constexpr int32 kBehind = 6, kAbove = 9;
  isDrawing = on;
  // During a draw the mask lies in front and takes the clicks; otherwise it lies behind the other
  // widgets.
  control->btnMask->depth = on ? kAbove : kBehind;
  Show(control->btnLotteryJLJ, !on);
}

// An empty list is turned down explicitly, since all_of is true for it. The effect must have been
// answered as well, because StartRot hands it on together with the model.
bool ChestLotteryScreen::IsReady() const {
  return !isDrawing && !prizes.empty() &&
         std::ranges::all_of(prizes, [](auto& prize) { return prize.model && prize.toCome == 0; });
}

void ChestLotteryScreen::OnClickLottery() {
  if (!IsReady()) return;
  if (!WebReqBase::IsNetReachable()) return Tip("uiCOGErrorTip_2");
  const bool isEmpty = std::ranges::none_of(prizes, &Prize::isLeft);
  // If the prizes are gone and the stones are too few, the tip speaks of the prizes.
  if (isEmpty || Stones() < AppGlobal::LotteryJLJStoneNeed) return ShowTip(isEmpty);
  // Just the label goes down, say from 12 to 7 at a price of 5; the bag isn't touched here. The
  // refresh that ends the draw shows the real number again.
  SetTxt(control->lblLotteryJLJNum, Stones() - AppGlobal::LotteryJLJStoneNeed);
  // The spin has to start before the request goes out: both the result and EndDraw rely on
  // isDrawing and on the motions made here.
  StartRot();
  CClientSendMessage::SendChestLotteryReq(curLotteryGroup, On<&ChestLotteryScreen::EndDraw>(this));
  SoundManager::PlayUISound(ChestLotteryCommonStart);
  SoundManager::PlayCommonPlotSound(static_cast<int>(ChestLotteryRot), true);
}

void ChestLotteryScreen::StartRot() {
  SetDrawing(true);
  for (auto& prize : prizes) {
    auto pedestal = PedestalOf(prize);
    // The motion stays on the model and is used again by later draws.
    prize.motion = prize.model->GetOrAdd<LotteryViewControl>();
    prize.motion->Init(prize.effect, pedestal->disappearEffect);
    prize.motion->StartRot();
    Show(pedestal->iconOwnMark, false);
    Show(pedestal->lblRoleName, false);
  }
}

// Ends a draw that has no winner to show. Without a running draw it does no more than stop the
// sound.
void ChestLotteryScreen::EndDraw() {
  SoundManager::StopCommonPlotSound(static_cast<int>(ChestLotteryRot), true);
  if (!isDrawing) return;
  for (auto& prize : prizes) prize.motion->Stop();
  SetDrawing(false);
  Refresh();
}

void ChestLotteryScreen::Fetch(const Proto::Com::LotteryRecord& won) {
  auto row = DataManager::Instance()->GetChestLottery(won);
  if (!row) return;
  // The price is booked as a negative number of stones, so a price of 10 is sent as -10. The
  // upload comes last, after the price and the contents. For an unknown prize nothing is booked at
  // all.
  CClientSendMessage::SendItemGetItem(kWishingStone, -AppGlobal::LotteryJLJStoneNeed);
  for (auto& content : ChestContent(*row)) CClientSendMessage::SendItemGetItem(content.key, content.value);
  ProxyUser::Instance()->ReqUploadSaves();
}

void ChestLotteryScreen::Tell(const Proto::Com::LotteryRecord& won) {
  if (auto row = DataManager::Instance()->GetChestLottery(won)) GetItemScreen::ShowGetItems(ChestContent(*row));
}

void ChestLotteryScreen::HandleLotteryResult(Shared<Proto::Com::LotteryRecord> record) {
  constexpr float kStep = 1.2f;  // s
  auto row = DataManager::Instance()->GetChestLottery(*record);
  if (!row) return EndDraw();
  // The record joins the history first, so that the next refresh already counts the prize as won.
  filterLst.push_back(record);
  auto winner = std::ranges::find(prizes, row, &Prize::row);
  // Without a running draw, or with a prize that isn't on show, there is nothing to animate; the
  // player is told at once.
  if (!isDrawing || winner == prizes.end()) {  // it came late
    isDrawing ? EndDraw() : Refresh();
    return Tell(*record);
  }
  // Kept until the announcement, so that OnClickBack can still tell a player who leaves before it.
  untold_ = record;

  // Those that the player has vanish together, the others one by one.
  const auto owned = std::ranges::count(prizes, false, &Prize::isLeft);
  auto heard = owned;
  // Take five prizes, two already owned and the winner among the rest. The owned ones vanish
  // together at 1.2 s, the two other losers at 2.4 s and 3.6 s, and the winner stops at 4.8 s.
  // With none owned, the first loser goes at 1.2 s.
  float delay = owned ? 2 * kStep : kStep;
  for (auto& prize : prizes) {
    if (&prize == &*winner) continue;
    if (!prize.isLeft) {
      // As these vanish at the same moment, the flag is true for just one of them: with two, the
      // first passes false and the second true.
      prize.motion->Disappear(kStep, --heard == 0);
      continue;
    }
    prize.motion->Disappear(delay, true);
    delay += kStep;
  }
  const auto place = static_cast<size_t>(winner - prizes.begin());
  winner->motion->StopRot(delay, control->lotteryCenter->Position(),
                          Action<>(control, [this, place] { Announce(place); }));
}

void ChestLotteryScreen::Announce(size_t place) {
  auto& c = *control;
  // From here on a click on the mask is accepted, and the result no longer counts as untold.
  lastLotteryIndex = place;
  untold_ = nullptr;
  Show(c.btnLotteryResult, true);
  c.lblLotteryRole->SetText(GetUIText(prizes[place].row->rolename()));
  // Hiding the effect first makes it start afresh when it is shown.
  Show(c.lotteryRewardEffect, false);
  Show(c.lotteryRewardEffect, true);
  SoundManager::StopCommonPlotSound(static_cast<int>(ChestLotteryRot), true);
  SoundManager::PlayUISound(ChestLotteryReward);
}

void ChestLotteryScreen::OnClickMask() {
  if (lastLotteryIndex == SIZE_MAX) return;
  // Taking the index away at once makes a second click do nothing while the winner is still going
  // back. isDrawing stays on until he has arrived, so no new draw or refresh gets in between.
  auto& prize = prizes[std::exchange(lastLotteryIndex, SIZE_MAX)];
  prize.motion->Reset(PedestalOf(prize)->modelRoot->Position(), Action<>(control, [this] {
                        Show(control->btnLotteryResult, false);
                        Show(control->lotteryRewardEffect, false);
                        SetDrawing(false);
                        Refresh();
                      }));
}

// ---- When there can't be one

void ChestLotteryScreen::ShowTip(bool isEmpty) {
  auto& c = *control;
  c.lblTipTitle->SetText(GetUIText("uiPopDialogTips"));
  c.lblTipContent->SetText(GetUIText("uilotteryJLJTipContent", {"1"}));
  c.lblShop->SetText(GetUIText("uiPurchaseInShop"));
  c.lblTipContent1->SetText(GetUIText("uilotteryTipEndContent1"));
  c.lblTipContent2->SetText(GetUIText("uilotteryJLJTipEndContent2"));
  c.lblTipContent3->SetText(GetUIText("uilotteryTipEndContent3"));
  // All texts are set in both cases; these two lines decide which part is seen, the one for too
  // few stones or the one for prizes that are gone.
  Show(c.toastTip1, !isEmpty);
  Show(c.toastTip2, isEmpty);
  Show(c.notEnoughTip, true);
}
void ChestLotteryScreen::CloseTip() { Show(control->notEnoughTip, false); }
void ChestLotteryScreen::OnClickShop() {
  // The plus button leads here too; with no tip open, this changes nothing.
  CloseTip();
  SoundManager::PlayUISound(BtnNormalClick);
  GameUIRoots::OpenChangeCurrency(kWishingStone, mPanelRoot);
}
void ChestLotteryScreen::OnClickBack() {
  GoBack();
  // A player who leaves while the losers are still vanishing learns here what he has won. After
  // the announcement the record is null, so he isn't told twice.
  if (untold_) Tell(*untold_);
}

SCREEN(ChestLotteryScreen);
