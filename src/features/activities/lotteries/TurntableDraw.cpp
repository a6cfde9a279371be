// A draw of the turntable: it turns for each prize, shows what has been won and ends with all of it.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/TimerBehaviour.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Random.h"
#include "engine/ui/Widgets.h"
#include "features/activities/lotteries/DrawnCoreCard.h"
#include "features/activities/lotteries/LotteryItem.h"
#include "features/activities/lotteries/TurntableLotteryPanel.h"
#include "features/items/GetItemAnimeScreen.h"
#include "net/send/Items.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using enum UISoundID;

// The parcels that are opened during the draw: OpenPackageAni lets only these through, and
// TakeOutOfPackage looks for them in the prize list.
static bool IsPackage(int32 id) { return id == kCoreParcel || id == kGoldenCoreParcel; }

// ---- Effects

void TurntableLotteryPanel::LoadUIEff() {
  // Each effect loads on its own and fills its slot in effects_ when it arrives. Until then the
  // slot is empty, which is why Update and MarkPrize test theirs before they use it.
  struct Place {
    Effect effect;
    const char* name;
    Vector3 position;
    float angle = 0;
    bool isAbove = false;
  };
  for (auto& place : {Place{RubLeft1, "second_firestar1", {-244, -35, 0}, -15},
                      {RubRight1, "second_firestar2", {256, -44, 0}, -19},
                      {RubLeft2, "firestar", {-245.3f, -91.8f, 0}},
                      {CenterLight, "center", {-53.88f, -38, 0}, 0, true},
                      {SpecialGetLight, "boom", {-53.88f, -33.3f, 0}, 0, true},
                      {ItemArea, "Arealight", {}, 0, true},
                      {NormalLight, "better_select", {}, 0, true},
                      {SpecialLight, "select", {}, 0, true}}) {
    // Relies on the order of the Effect values: those before ItemArea hang on the wheel's holder,
    // which UpdateTurntablePanel moves from step to step, the others on the page.
    auto parent = place.effect < ItemArea ? turntableTra : object;
    AttachAsset("arts/effect/$2d_prefeb/$Common/UI_zhuanpan_silver_" + std::string(place.name) + "_eff.prefab", parent,
                {this, [this, place](Handle<SceneObject> effect) {
                   effects_[place.effect] = effect;
                   effect->localPosition = place.position;
                   if (place.angle != 0) effect->SetLocalEulerAngles({0, 0, place.angle});
                   if (place.effect == RubLeft2) effect->localScale = {-1, 1, 1};
                   if (place.isAbove)
                     for (auto& renderer : effect->GetAllBelow<ParticleSystemRenderer>(true))
                       renderer->sortingOrder = 21;
                   effect->SetActive(false);
                 }});
  }
}
void TurntableLotteryPanel::ShowEff(Effect effect, bool on) const { Show(effects_[effect], on); }
void TurntableLotteryPanel::HideEff() {
  for (auto& effect : effects_) Show(effect, false);
}

// ---- Turning

Handle<LotteryItem> TurntableLotteryPanel::GetLotteryItemById(int32 id) const {
  // Null if no cell has the id; RotateTurntable then turns all the same, but marks no cell and
  // opens no package.
  auto found = std::ranges::find_if(lotteryItemList, [&](auto& cell) { return cell->GetItemInfo()->id() == id; });
  return found == lotteryItemList.end() ? nullptr : *found;
}

// The pointer's angle at a prize, while the wheel stands so.
float TurntableLotteryPanel::AngleOf(int32 id, float wheel) const {
  // Runs from the back so that the first cell with the id wins; an unknown id gives index 0. With
  // 10 prizes the interval is 36, so the fourth prize (index 3) on a wheel at 90 lies at 90 - 108
  // = -18.
  size_t index = 0;
  for (size_t i = lotteryItemList.size(); i-- > 0;)
    if (lotteryItemList[i]->GetItemInfo()->id() == id) index = i;
  return wheel - static_cast<float>(index) * angleInterval;
}

// Which prize the pointer points at.
size_t TurntableLotteryPanel::GetCurrentIndex() const {
  constexpr float kLead = 20;
  const float wheel = trTurntable->object->LocalEulerAngles().z, hand = trPointer->object->LocalEulerAngles().z;
  // The reverse of AngleOf, brought into one turn. A wheel at 90 and a pointer at 342 (that is
  // -18) give 90 - 342 + 360 = 108; with the lead, 128 / 36 is cut to index 3.
  const float behind = wheel - hand + (hand > wheel ? 360 : 0);
  const auto index = static_cast<size_t>((behind + kLead) / angleInterval);
  // Just before a full turn the lead reaches past the last prize: 350 + 20 = 370, and 370 / 36
  // gives 10 of 10. That is the first prize again.
  return index < lotteryItemList.size() ? index : 0;
}

void TurntableLotteryPanel::Update() {
  // Music starts with the first frame and not in OnEnable, as a page can be enabled and hidden
  // again before it is ever seen. OnDisable reads the same flag to know whether there is music to
  // end.
  if (!std::exchange(hasMusic_, true)) {
    SoundManager::StopAllBGM();
    SetTurntableBGM(true);
  }
  if (!isRotate) return;
  for (auto& cell : lotteryItemList) cell->UpdateItemRotation(trTurntable->object->LocalEulerAngles().z);
  const size_t index = GetCurrentIndex();
  // Sound and light follow a change of prize, not each frame, so the tick is heard once for every
  // prize that the pointer passes on to.
  if (index == currentIndex) return;
  currentIndex = index;
  SoundManager::PlayUISound(TurntablePointerSelect);
  auto& light = effects_[ItemArea];
  if (!light) return;
  // The one light wanders from cell to cell. Its pose is reset after the new parent is set, and
  // its place is given last, or the reset would wipe it out.
  light->SetParent(lotteryItemList[index]->object);
  light->ResetLocalPose();
  light->localPosition = {22.2f, 160.1f, 0};
  light->SetActive(true);
}

// One round for each id: a pause, the spin, the mark on the cell, then a package or a soul core
// card if there is one. The list is taken by value because the routine goes on long after the
// caller's temporary is gone.
Routine TurntableLotteryPanel::RotateTurntable(std::vector<int32> idList) {
  constexpr float kPause = 0.5f;
  SoundManager::PlayUISound(TurntableStartVoice);
  SoundManager::PlayUISound(TurntableRotateDrum);
  SetTurntableBGM(false);
  Show(goSkip, true);
  for (size_t i = 0; i < idList.size(); i++) {
    const int32 id = idList[i];
    HideEff();
    ShowEff(CenterLight, true);
    SoundManager::PlayUISound(TurntableCenterLight2);
    AWAIT(Seconds(kPause));
    AWAIT(Spin(id));
    auto cell = GetLotteryItemById(id);
    if (cell) MarkPrize(cell);
    isRotate = false;
    AWAIT(Seconds(kPause));
    ShowEff(CenterLight, false);
    if (cell && !cell->GetItemInfo()->reward().empty())
      OpenPackageAni(cell->GetItemInfo()->reward(0).key(), cell->GetItemInfo()->reward(0).value());
    // Holds the wheel until EndPackage clears the flag, be it after the opening, a refusal or the
    // time limit.
    if (isOpeningPackage) AWAIT(Until([this] { return !isOpeningPackage; }));
    auto& cores = InfoManager()->DrawSoulCoreDic();
    // A package may have put up its card by now; then the entry stays in the map and
    // ShowDrawSoulCoreList shows it at the end. Otherwise one is taken off here, so that the end
    // doesn't show it a second time.
    if (!card->IsShown() && cores.contains(id)) {
      // Taken out before the erase, which destroys the entry.
      auto row = cores[id].row;
      if (--cores[id].count <= 0) cores.erase(id);
      card->ShowCore(row);
    }
    if (card->IsShown()) AWAIT(Until([this] { return !card->IsShown(); }));
  }
  // Cleared first, so that a late click on skip finds nothing to stop and can't finish the same
  // draw twice.
  rotateCoro = nullptr;
  OnRotateFinish();
}

// A full turn of the wheel and some more, and two of the pointer against it.
Routine TurntableLotteryPanel::Spin(int32 id) {
  ShowEff(CenterLight, false);
  const float wheel = trTurntable->object->LocalEulerAngles().z;
  // Whole quarter turns keep an upright wheel upright: from 0 a roll of 2 gives 540, which stands
  // at 180.
  const float end = wheel + 360 + 90 * static_cast<float>(Random::Range(1, 3));
  // Less than half an interval to either side, so the pointer doesn't stop dead centre but stays
  // nearer to its prize than to the neighbours.
  const float aside = Random::Range(-0.49f, 0.49f) * angleInterval;
  // Reckoned from where the wheel will stand, not from where it stands now. For a wheel at 180 and
  // index 3 of 10: 180 - 108 = 72, less two turns is -648, plus the offset of at most 17.64.
  const float hand = AngleOf(id, std::fmod(end, 360.0f)) - 720 + aside;
  trPointer->PlayFrom(trPointer->object->LocalEulerAngles(), {0, 0, hand}, trPointer->duration);
  trTurntable->PlayFrom(trTurntable->object->LocalEulerAngles(), {0, 0, end}, trTurntable->duration);
  isRotate = true;
  if (currentStep == 1) {
    ShowEff(RubLeft1, true);
    ShowEff(RubRight1, true);
  } else {
    ShowEff(RubLeft2, true);
  }
  SoundManager::PlayUISound(TurntableRotate);
  SoundManager::PlayUISound(TurntableFire);
  // Waits for the pointer alone. The wheel's tween has a duration of its own and reports its end
  // to OnTurntableRotateFinish.
  AWAIT(Seconds(trPointer->duration));
}

// Bound to the end of the wheel's tween in EventInitialize: sparks and fire last as long as the
// wheel moves, whatever the pointer does.
void TurntableLotteryPanel::OnTurntableRotateFinish() {
  for (auto effect : {RubLeft1, RubRight1, RubLeft2}) ShowEff(effect, false);
  SoundManager::StopUISound(TurntableFire);
}

// Touches the cell alone, not the manager's data. OnRotateFinish sets up all cells from that data
// again, so a draw that is skipped needs no marks.
void TurntableLotteryPanel::MarkPrize(Handle<LotteryItem> cell) {
  const bool isSpecial = cell->GetItemInfo()->is_special();
  ShowEff(CenterLight, true);
  cell->UpdateDrawTime(true);
  cell->RemainCountMinus();
  if (auto light = effects_[isSpecial ? SpecialLight : NormalLight]) cell->ShowDrawEff(light, isSpecial);
  ShowEff(SpecialGetLight, isSpecial);
  SoundManager::PlayUISound(isSpecial ? TurntableSpecialReward : TurntableNormalReward);
  if (isSpecial) SoundManager::PlayUISound(TurntableLight);
}

// ---- Packages: what is in them takes their place among the prizes. Each opens to its end, whatever becomes of the
// wheel.

static constexpr const char* kPackageTimer = "TurntablePackage";

// Three things can end an opening: a refused request, the time limit, or OnItemGet a little after
// the content has come. All go through EndPackage, without which RotateTurntable and
// ShowDrawSoulCoreList would wait on.
void TurntableLotteryPanel::OpenPackageAni(int32 itemId, int32 count) {
  constexpr float kLate = 8;  // s
  if (!IsPackage(itemId) || Store()->IsSoulCoreBagFull()) return;  // then his prizes say why it stays closed
  Show(goPackage, true);
  Show(goGoldPackage, itemId == kGoldenCoreParcel);
  Show(goPurplePackage, itemId == kCoreParcel);
  SoundManager::PlayUISound(SoulcorePackageOpen);
  isOpeningPackage = true;
  // The limit runs from before the request, so that a reply that never comes can't hold up the
  // draw. Its name lets OnItemGet take it away.
  TimerBehaviour::After(kLate, On<&TurntableLotteryPanel::EndPackage>(this), true, kPackageTimer);
  // Only a refusal is handled here; what was in the package arrives as Item_Get.
  CClientSendMessage::SendItemUseGeneralReq(itemId, count, {this, [this](bool opened) {
                                                              if (!opened) EndPackage();
                                                            }});
}
void TurntableLotteryPanel::OnItemGet(const Data& message) {
  constexpr float kOpening = 2.5f;  // s
  // Item_Get is heard for items got elsewhere, too; it counts only while a package is open.
  if (!isOpeningPackage) return;
  TimerBehaviour::Instance()->RemoveTimer(kPackageTimer);
  const int32 core = TakeOutOfPackage(*message.data.Or(Shared<Proto::CS::ItemUseGeneralRes>()));
  TimerBehaviour::After(kOpening,
                        {this,
                         [this, core] {
                           // Both in one call: whoever waits for the flag wakes when the card is
                           // already up, and so waits for the card as well. An id without a row
                           // gets no card.
                           EndPackage();
                           if (auto row = DataManager::Instance()->GetSoulcoreInfo(core)) card->ShowCore(row);
                         }},
                        true, kPackageTimer);
}
// At once: who leaves before it has opened mustn't open another of the kind.
int32 TurntableLotteryPanel::TakeOutOfPackage(const Proto::CS::ItemUseGeneralRes& reply) {
  if (reply.reward().empty()) return 0;
  auto& got = reply.reward(0);
  // Replaces the first parcel still in the list and stops. With parcel, coins, parcel the first
  // reply fills the first place and the second reply the third, so each parcel is replaced once.
  for (auto& reward : *resDraw->mutable_reward())
    if (IsPackage(reward.item_id())) {
      reward.set_item_id(got.data_id());
      reward.set_item_num(got.count());
      break;
    }
  return got.data_id();
}
void TurntableLotteryPanel::EndPackage() {
  isOpeningPackage = false;
  for (auto& package : {goPackage, goPurplePackage, goGoldPackage}) Show(package, false);
}

// ---- The end

void TurntableLotteryPanel::OnClickBtnSkilp() {
  // Without a running routine there is nothing to skip. The toggle stays on, so OnDraw ends the
  // next draws unturned as well.
  if (!rotateCoro) return;
  tgSkip->SetValue(true);
  StopRoutine(rotateCoro);
  rotateCoro = nullptr;
  EndUnturned();
}

// The pointer is found at the last prize, where turning would have brought it.
void TurntableLotteryPanel::EndUnturned() {
  // Must come first: it switches off the tweens, which would overwrite the pointer, and sets the
  // wheel upright, from which AngleOf reckons.
  OnRotateFinish();
  if (auto& prizes = resDraw->idlist(); !prizes.empty())
    trPointer->object->SetLocalEulerAngles(
        {0, 0, AngleOf(*prizes.rbegin(), trTurntable->object->LocalEulerAngles().z)});
}

void TurntableLotteryPanel::OnRotateFinish() {
  HideEff();
  for (auto& tween : {trTurntable, trPointer}) tween->SetEnabled(false);
  // A wheel stopped at 200 gives 200 / 90 = 2.22, rounded 2, and so stands at 180.
  const float upright = std::round(trTurntable->object->LocalEulerAngles().z / 90) * 90;  // who skips stops it anywhere
  trTurntable->object->SetLocalEulerAngles({0, 0, upright});
  for (auto sound : {TurntableRotateDrum, TurntableRotate, TurntableFire}) SoundManager::StopUISound(sound);
  // Off and on again: a draw that ended unturned still has its music playing, and this starts it
  // afresh instead of twice.
  SetTurntableBGM(false);
  SetTurntableBGM(true);
  isRotate = false;
  // Brings the counts of all cells up to the manager's, also for prizes whose turn was skipped.
  UpdateLotteryItemList();
  Show(goSkip, false);
  // Not kept in rotateCoro, so the skip button can't stop it.
  StartRoutine(ShowDrawSoulCoreList());
}

// Shows the soul cores that have been drawn, one card after the other.
Routine TurntableLotteryPanel::ShowDrawSoulCoreList() {
  auto& cores = InfoManager()->DrawSoulCoreDic();
  while (true) {
    // Asked again before each card, and once more before the result, so that the last card is
    // closed before the prizes are listed. After a skip it also waits for the package that is
    // still opening.
    AWAIT(Until([this] { return !isOpeningPackage && !card->IsShown(); }));
    if (cores.empty()) break;
    auto& first = *cores.begin();
    auto row = first.value.row;
    // The key is copied, because the original lies in the entry that is being erased.
    if (--first.value.count <= 0) cores.erase(int32{first.key});
    card->ShowCore(row);
  }
  ShowDrawResult();
}

// Who leaves in the middle of a draw hears what he has won, too, and what was left on the first wheel.
void TurntableLotteryPanel::TellPrizes() {
  // Without a draw there may be no reply to read. The rest of the first wheel joins the prizes so
  // that one list tells everything.
  if (!isDrawing_) return;
  for (auto& left : resDraw->left_reward()) {
    auto& reward = *resDraw->add_reward();
    reward.set_item_id(left.key());
    reward.set_item_num(left.value());
  }
  ShowDrawResult();
}

void TurntableLotteryPanel::ShowDrawResult() {
  // Both TellPrizes and ShowDrawSoulCoreList lead here; the first to come clears the flag and the
  // other shows nothing.
  if (!std::exchange(isDrawing_, false)) return;  // told already, to somebody who has left
  std::vector<ItemShowVo> rewards;
  for (auto& reward : resDraw->reward()) rewards.push_back({reward.item_id(), reward.item_num()});
  const bool isOver = std::exchange(isStepOneFinish, false);
  // Catches up on an info reply that came during the draw. When the first wheel is finished,
  // OnStepOneFinish does this later, after the player has seen his prizes.
  if (std::exchange(hasNews_, false) && !isOver) UpdateTurntablePanel();
  GetItemAnimeScreen::ShowGetReward(rewards, isOver ? On<&TurntableLotteryPanel::OnStepOneFinish>(this) : Action<>());
}

// What was left on the first wheel comes with its great prize, and the second wheel takes its place.
void TurntableLotteryPanel::OnStepOneFinish() {
  const Action<> goOn = On<&TurntableLotteryPanel::UpdateTurntablePanel>(this);
  std::vector<ItemShowVo> left;
  for (auto& reward : resDraw->left_reward()) left.push_back({reward.key(), reward.value()});
  // With nothing left over the page goes straight on to the second wheel; otherwise it waits until
  // the list of leftovers calls goOn.
  auto confirm =
      Action<>(this, [left, goOn] { left.empty() ? goOn() : GetItemAnimeScreen::ShowGetReward(left, goOn); });
  GameUIRoots::ShowDialogExImpl(GetUIText("uiPopDialogTips"), GetUIText("UIEventScreen_TurntableStepOneFinishTip"),
                                PopDlgStyle::PS_YES, confirm);
}
