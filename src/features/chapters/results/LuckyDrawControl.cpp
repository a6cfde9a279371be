/*
 * Rolls dice in the scene to numbers handed in from outside, then drops the reward there. For a
 * chest, ShowUI starts Open, which rolls the first die; ShowButtons then offers the choice between
 * OnClickRefresh, which asks the server for another throw and goes on in OnRandomDice, and
 * OnClickReward, which rolls a waiting second die or drops dropItems at pos. These steps share
 * rewardRandomIndex and the two numbers, and the joystick and the monsters stay held until the
 * reward falls. ShouDice and ShowDiceDefBoss roll without buttons. ShowUI2 fills a wheel of
 * multipliers instead, which Update moves on.
 */
#include "features/chapters/results/LuckyDrawControl.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameRunner.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/ChestInfo.h"
#include "battle/flow/SceneDropingManager.h"
#include "com/com_drop_item.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_collection.pb.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "features/chapters/DiceRotate.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "player/MotionState.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

static constexpr const char* kRoll = "Rin_DicePack_D12_1";
static constexpr int32 kFirstDice = 1012;  // the level that teaches them

// Looked up through the fight panel each time, not kept; null while there is no such panel, so
// callers have to test it.
Handle<LuckyDrawControl> LuckyDrawControl::Find() {
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  return panel ? panel->control->luckyDraw : nullptr;
}

// Parents count too: a panel that is switched on below a hidden parent is not open. ShowUI relies
// on this.
bool LuckyDrawControl::IsOpen() {
  auto draw = Find();
  return draw && draw->object->ActiveInHierarchy();
}

// Each message is copied into an object of its own, so the list can outlive the reply it came in.
static LuckyDrawControl::Items Copy(const google::protobuf::RepeatedPtrField<Proto::Com::InstanceDropItem>& items) {
  LuckyDrawControl::Items copies;
  for (auto& item : items) copies.push_back(MakeShared<Proto::Com::InstanceDropItem>(item));
  return copies;
}

// ---- The die

Handle<DiceRotate> LuckyDrawControl::Die() const {
  return diceRotate ? diceRotate->GetBelow<DiceRotate>(true) : nullptr;
}
// Without a die this is 0, so whoever waits for the roll goes on instead of getting stuck.
float LuckyDrawControl::RollTime() const {
  auto die = Die();
  return die ? die->RollTime() : 0;
}
// Timers of the fight stand still meanwhile, its own don't.
void LuckyDrawControl::Roll(int32 number, Action<> done) {
  if (auto die = Die()) die->Play(number, PlayType::rotate, nullptr, kRoll);
  // Runs whether or not there was a die to play, as the buttons come back through it.
  Invoke(std::move(done), RollTime());
}
// Both dice count: the first one stays beside the second.
void LuckyDrawControl::ShowNumbers() {
  const std::string first = std::to_string(multipFristNum) + "X";
  // With 3 and 5 thrown, the text is "3X" while the first die counts, and "3X + 5X" from the
  // second on.
  SetTxt(currRatiotext, rewardRandomIndex == 1 ? first : first + " + " + std::to_string(multipSecendNum) + "X");
}
void LuckyDrawControl::ShowButtons() {
  constexpr float kLook = 1.5f;  // s, for whoever fights by himself, or is on his way home

  // Their own counter may be hidden by now.
  const int32 treasures = BattleSceneManager::Instance()->TreasureNum();
  SetTxt(refreshCost, (treasures < 1 ? kWarningTag : "") + std::to_string(treasures) + "/1");
  Show(newPanel, true);
  // This click may first roll a second die. That roll ends here again, and the next click then
  // hands out the reward.
  if (AppGlobal::m_MainPlayer->IsRobot || isLeaving_) Invoke({this, [this] { OnClickReward(BtnReward); }}, kLook);
}
// Either thing may be absent from the layout; the other is still placed and shown.
void LuckyDrawControl::PlaceDie(Vector3 die, Vector3 effect) {
  for (auto& [thing, place] : {std::pair(diceRotateParent, die), std::pair(diceEff, effect)}) {
    if (!thing) continue;
    thing->SetPosition(place);
    thing->SetActive(true);
  }
}
void LuckyDrawControl::HideDie() {
  Show(diceRotateParent, false);
  Show(diceEff, false);
}

// ---- A chest: the player takes the reward, or throws again

void LuckyDrawControl::BindButtons() {
  BindClick(BtnRefresh, On<&LuckyDrawControl::OnClickRefresh>(this));
  BindClick(BtnReward, On<&LuckyDrawControl::OnClickReward>(this));
}
bool LuckyDrawControl::ShowUI(const google::protobuf::RepeatedPtrField<Proto::Com::InstanceDropItem>& items,
                              Vector3 place, int32 first, int32 second, Handle<ChestInfo> chest) {
  auto draw = Find();
  if (!draw || !draw->BtnReward || !AppGlobal::mGameRunner) return false;
  // Switched on before the test, since IsOpen asks whether it is really visible; if a parent keeps
  // it hidden, this is undone and the caller hears false.
  draw->object->SetActive(true);
  if (!IsOpen()) {  // the level has ended meanwhile: nobody could press its buttons
    draw->object->SetActive(false);
    return false;
  }
  draw->BindButtons();
  draw->rewardRandomIndex = 1;
  draw->multipFristNum = first;
  draw->multipSecendNum = second;
  // A second number of 0 means that there is just one die.
  draw->DiceSecond = second > 0;
  draw->isLeaving_ = false;
  draw->pos = place;
  draw->dropItems = Copy(items);
  draw->chestInfo = chest;
  Show(draw->newPanel, false);
  auto store = Store();
  // Both must match to hide the button: level 1012 at difficulty 1 has no second throw, the same
  // level at another difficulty has.
  draw->CloseRefrsh(store->InstEnterId() != kFirstDice || store->LevelDif() != 1);
  // The button stays in place under the lock; a click on it ends in the refusal at the top of
  // OnClickRefresh.
  Show(draw->goLock, !DataManager::Instance()->IsFunctionOpen(FunctionType::LuckyDrawRefrsh));
  AppGlobal::mGameRunner->GoStartCoroutine(Open(draw, first));
  return true;
}

Routine LuckyDrawControl::Open(Handle<LuckyDrawControl> draw, int32 number) {
  draw->PlaceDie(draw->pos + Vector3(0, 2, 0), draw->pos + Vector3(0, 1, 0));
  AppGlobal::m_MainPlayer->ChangeMotionState(MotionState::IDLE);
  // Held from here until OnClickReward lets go of both, so every way out of a chest's dice has to
  // lead through there.
  draw->joystick_ = draw->monsters_ = true;
  // The die has just been switched on and gets a frame before it is told to roll.
  AWAIT(NextFrame());
  draw->ShowNumbers();
  draw->Roll(number);
  // One second more than the roll, to read the number before the buttons come.
  AWAIT(Seconds(draw->RollTime() + 1));
  draw->ShowButtons();
}

// True shows the button and false hides it, whatever the name suggests.
void LuckyDrawControl::CloseRefrsh(bool active) { Show(BtnRefresh, active); }

int32 LuckyDrawControl::Kind() const {
  constexpr int32 kWood = 11;
  return chestInfo ? static_cast<int32>(chestInfo->GetTreasureUpDownType()) : kWood;
}

// Keys get past what keeps clicks away meanwhile.
static bool IsAsked() { return UINetWaitting::HasResponse(Proto::CS::CT_Instance, Proto::CS::CC_RandomDiceRes); }

void LuckyDrawControl::OnClickRefresh(Handle<SceneObject> button) {
  if (!button->ActiveInHierarchy() || IsAsked()) return;
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::LuckyDrawRefrsh)) {
    ExFunctionOpen::CheckFunctionOpen(FunctionType::LuckyDrawRefrsh, "", true);
    return SoundManager::PlayUISound(UISoundID::NoClick);
  }
  auto battle = BattleSceneManager::Instance();
  if (battle->TreasureNum() < 1) return Refuse("PushTipTreasureNumNotEnough");
  // Counted down when asking, not when the reply comes, so the next ShowButtons already shows one
  // less.
  battle->SetTreasureNum(battle->TreasureNum() - 1);
  auto store = Store();
  CClientSendMessage::SendRandomDiceReq(store->InstEnterId(), store->LevelDif(),
                                        chestInfo->collectionData->collectionid(), store->InstanceSpaceId,
                                        rewardRandomIndex, On<&LuckyDrawControl::OnRandomDice>(this));
}

void LuckyDrawControl::OnRandomDice(const CNetRecvMsg& msg) {
  auto reply = msg.GetMsgData<Proto::CS::RandomDiceRes>();
  if (!reply) return;
  auto store = Store();
  QevCollectClient::RefreshLucky(store->InstEnterId(), store->InstanceSpaceId, store->LevelDif(), Kind(),
                                 rewardRandomIndex, 1);
  // Hidden while the die rolls; ShowButtons brings it back, so he can throw again as long as he
  // has treasures.
  Show(newPanel, false);
  const int32 number = reply->dicemulti();
  // The reply says which die it was, and the other keeps its number: 3 and 5 become 3 and 6 if the
  // second one comes back as 6.
  if (reply->indexdice() == 1) multipFristNum = number;
  if (reply->indexdice() == 2) multipSecendNum = number;
  ShowNumbers();
  // Replaces the whole earlier reward; nothing of it is added to the new one.
  dropItems = Copy(reply->basereward());
  Roll(number, On<&LuckyDrawControl::ShowButtons>(this));
}

void LuckyDrawControl::OnClickReward(Handle<SceneObject>) {
  if (!BtnReward->ActiveInHierarchy() || IsAsked()) return;
  // Clears the mark while reading it: the first click rolls the second die, the next one gets past
  // here to the reward.
  if (std::exchange(DiceSecond, false)) {
    Tip("PushTipSecendLuckyDraw");
    Show(newPanel, false);
    rewardRandomIndex = 2;
    ShowNumbers();
    return Roll(multipSecendNum, On<&LuckyDrawControl::ShowButtons>(this));
  }
  HideDie();
  // ShowUI holds the first two, ShowUI2 the third; letting go of all three serves both.
  joystick_ = monsters_ = battle_ = false;
  object->SetActive(false);
  if (chestInfo) chestInfo->SetHideState(true);
  SceneDropingManager::Instance()->DropBoom(dropItems, pos);
  auto store = Store();
  // The sum is reported: 3 and 5 count as 8.
  QevCollectClient::GetLuckyReward(store->InstEnterId(), store->InstanceSpaceId, store->LevelDif(), Kind(),
                                   rewardRandomIndex, multipFristNum + multipSecendNum);
}

void LuckyDrawControl::TakeOpen() {
  if (!IsOpen()) return;
  auto draw = Find();
  // Set before the click, which does nothing while a reply is awaited. In that case the roll after
  // the reply ends in ShowButtons, which sees the mark and clicks by itself.
  draw->isLeaving_ = true;
  draw->OnClickReward(nullptr);
}

// ---- Rewards that fall by themselves afterwards

bool LuckyDrawControl::ShouDice(float delay, const Items& items, Vector3 place, int32 multiple, Action<> done) {
  auto draw = Find();
  // On false, done is not called and nothing falls, so the caller has to see to both.
  if (!draw || !AppGlobal::mGameRunner) return false;
  AppGlobal::mGameRunner->GoStartCoroutine(RollAndDrop(draw, delay, items, place, multiple, std::move(done)));
  return true;
}
// The lists come by value, as the caller's own may be gone once the delay is over. The panel may
// go too: it is tested again after each wait, and without it the reward still falls and done is
// still called.
Routine LuckyDrawControl::RollAndDrop(Handle<LuckyDrawControl> draw, float delay, Items items, Vector3 place,
                                      int32 number, Action<> done) {
  AWAIT(Seconds(delay));
  if (draw) draw->PlaceDie(place, place - Vector3(0, 1, 0));
  AWAIT(NextFrame());
  if (draw) draw->Roll(number);
  AWAIT(Seconds(draw ? draw->RollTime() : 0));
  SceneDropingManager::Instance()->DropBoom(items, place);
  if (draw) draw->HideDie();
  done();
}

bool LuckyDrawControl::ShowDiceDefBoss(float delay, Vector3 place, const std::vector<int32>& numbers,
                                       const Items& items) {
  auto draw = Find();
  if (!draw || !AppGlobal::mGameRunner) return false;
  AppGlobal::mGameRunner->GoStartCoroutine(RollMany(draw, delay, place, numbers, items));
  return true;
}
// Throws a copy of the die for each number, half a second apart, and drops the reward once after
// the last. If the panel or its die is missing, the reward falls right after the delay.
Routine LuckyDrawControl::RollMany(Handle<LuckyDrawControl> draw, float delay, Vector3 place,
                                   std::vector<int32> numbers, Items items) {
  AWAIT(Seconds(delay));
  std::vector<Handle<SceneObject>> copies;
  if (draw && draw->diceRotateParent && draw->diceEff && draw->Die()) {
    static constexpr float kCorners[][2] = {{-1.5f, 1.5f}, {-1.5f, -1.5f}, {1.5f, 1.5f}, {1.5f, -1.5f}};
    float rollTime = 0;
    for (size_t i = 0; i < numbers.size(); i++) {
      auto die = draw->diceRotateParent->Copy(), effect = draw->diceEff->Copy();
      copies.push_back(die);
      copies.push_back(effect);
      // There are places for four dice; a fifth would stay where its copy appears. With the place
      // at (10, 1, 20), the first effect lies at (8.5, 0, 21.5) and its die half a unit higher.
      if (i < std::size(kCorners)) {
        const Vector3 corner = place + Vector3(kCorners[i][0], -1, kCorners[i][1]);  // on the ground
        die->SetPosition(corner + Vector3(0, 0.5f, 0));
        effect->SetPosition(corner);
      }
      die->SetActive(true);
      effect->SetActive(true);
      auto roll = die->GetBelow<DiceRotate>(true);
      roll->Play(numbers[i], PlayType::rotate, nullptr, kRoll);
      rollTime = roll->RollTime();
      AWAIT(Seconds(0.5f));
    }
    // Counted from half a second after the last throw, with the roll time of that last die.
    AWAIT(Seconds(rollTime + 2));
  }
  for (auto& copy : copies) Destroy(copy);
  SceneDropingManager::Instance()->DropBoom(items, place);
}

// ---- The wheel

void LuckyRewardItem::Init(int32 ratio, int32 min, int32 max, bool selected) {
  RatioMinVal = min;
  RatioMaxVal = max;
  SetRatio(ratio);
  Select(selected);
  Show(LuckyEffect, false);
}
// Sets the field and its caption in one go, so they can't differ.
void LuckyRewardItem::SetRatio(int32 ratio) { SetTxt(LbNum, "x" + std::to_string(Ratio = ratio)); }
void LuckyRewardItem::Select(bool on) { Show(Selected, on); }
void LuckyRewardItem::SetEffect() { Show(LuckyEffect, true); }
void LuckyRewardItem::Fields(FieldList& f) {
  f("LbNum", LbNum)("Selected", Selected)("LuckyEffect", LuckyEffect, Optional);
}

void LuckyDrawControl::ShowUI2(const google::protobuf::RepeatedPtrField<Proto::Com::InstanceDropItem>& items,
                               Vector3 place, const std::string& ratioWeight) {
  BindButtons();
  dropItems = Copy(items);
  pos = place;
  luckyTime = 0;
  luckyrunning = false;
  // The wheel stands still at first: Update returns at once while this is set.
  isLuckyEnd = true;
  currRatio = 1;
  int32 sum = 0;
  const auto entries = Split(ratioWeight, ';');
  // Entries beyond the wheel's places are dropped, and places beyond the entries keep what they
  // had.
  for (size_t i = 0; i < std::min(rewardItem.size(), entries.size()); i++) {
    const auto parts = Split(entries[i], '$');
    const int32 weight = parts.size() > 1 ? Ex::ParseInt(parts[1]) : 0;
    // Weights become adjoining ranges: "2$50;3$30;5$20" gives 0 to 49, 50 to 79 and 80 to 99. An
    // entry without a weight gets an empty range, which no number can hit.
    rewardItem[i]->Init(Ex::ParseInt(parts[0]), sum, sum + weight, i == 0);
    sum += weight;
  }
  if (!rewardItem.empty()) SetTxt(LbRatio, rewardItem[0]->Ratio);
  for (auto& [thing, x] : {std::pair(BtnReward, 172.0f), std::pair(BtnRefresh, -174.0f), std::pair(Refresh, -174.0f)})
    if (thing) thing->localPosition = {x, thing->localPosition.y, 0};
  for (auto& hidden : {Refresh, RefreshAlready, RewardItemTemplate, goIntegral}) Show(hidden, false);
  for (auto& shown : {BtnRefresh, BtnReward, object}) Show(shown, true);
  Show(LbBtnRefresh, true);
  SetTxt(LbTitle, GetUIText("UILuckDraw_LuckTitle"));
  SetTxt(LbDesc, GetUIText("UILuckDraw_LuckDrawDes"));
  battle_ = true;
}
void LuckyDrawControl::SetIntgral(int32 points) {
  SetTxt(LbIntegral, GetUIText("UILuckDraw_Draw", {std::to_string(points)}));
}

void LuckyDrawControl::Update() {
  static constexpr float kTotalTime = 1;  // s: a spin
  // An empty wheel must leave here, as the index is used below and taken modulo the size.
  if (isLuckyEnd || rewardItem.empty()) return;
  if (!luckyrunning && currentIndex == wanningIndex) {
    isLuckyEnd = true;
    rewardItem[currentIndex]->SetEffect();
    currRatio = rewardItem[currentIndex]->Ratio;
    return Show(Refresh, false);
  }
  // The bar fills over kTotalTime and then stays full, even if the highlight still moves on.
  const bool isSpinning = luckyTime <= kTotalTime;
  if (isSpinning) luckyTime += Time::deltaTime;
  if (RefreshProgress) RefreshProgress->fillAmount = isSpinning ? luckyTime / kTotalTime : 1;
  if (jumpToNextTimeTick < jumpToNextTime) {
    jumpToNextTimeTick += Time::deltaTime;
    return;
  }
  jumpToNextTimeTick = 0;
  rewardItem[currentIndex]->Select(false);
  // From the last place it goes back to the first.
  currentIndex = (currentIndex + 1) % rewardItem.size();
  rewardItem[currentIndex]->Select(true);
  SetTxt(LbRatio, rewardItem[currentIndex]->Ratio);
}

// All are optional, because the dice and the wheel need different parts; code that uses one has to
// allow for its absence.
void LuckyDrawControl::Fields(FieldList& f) {
  f("diceRotate", diceRotate, Optional)("diceRotateParent", diceRotateParent, Optional)("diceEff", diceEff, Optional);
  f("currRatiotext", currRatiotext, Optional)("newPanel", newPanel, Optional)("BtnReward", BtnReward, Optional);
  f("BtnRefresh", BtnRefresh, Optional)("refreshCost", refreshCost, Optional)("goLock", goLock, Optional);
  f("rewardItem", rewardItem, Optional);
  f("LbRatio", LbRatio, Optional)("LbBtnRefresh", LbBtnRefresh, Optional)("LbIntegral", LbIntegral, Optional);
  f("LbTitle", LbTitle, Optional)("LbDesc", LbDesc, Optional)("Refresh", Refresh, Optional);
  f("RefreshAlready", RefreshAlready, Optional)("RewardItemTemplate", RewardItemTemplate, Optional);
  f("goIntegral", goIntegral, Optional)("RefreshProgress", RefreshProgress, Optional);
}
