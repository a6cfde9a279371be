// Chests that the hero stands at, and the treasure of the level.
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "engine/scene/Time.h"
#include "ui/SmallWords.h"
#include "ui/fight/Parts.h"

using namespace fight;

// ---- Chests

void FightUICommonPanel::AddChestInteraction(Action<> openChest, bool showFinger) {
  // A chest that is added again keeps its single entry and its place in the order, which decides
  // what onClickChest opens.
  if (!Has(ChestList, openChest)) ChestList.push_back(openChest);
  control->PickCollition->SetActive(true);
  if (!QuickKeyBoard.empty()) QuickKeyBoard['f'] = control->PickCollition;
  // The finger is made when it is first asked for; after that the same one is only shown or
  // hidden.
  if (hook)
    hook->SetActive(showFinger);
  else if (showFinger)
    AddFinger(control->PickCollition, &FightUICommonPanel::hook);
}

void FightUICommonPanel::RemoveChestInteraction(const Action<>& openChest) {
  // An action that isn't listed changes nothing here. The button stays as long as another chest is
  // left.
  std::erase(ChestList, openChest);
  if (ChestList.empty()) control->PickCollition->SetActive(false);
}

void FightUICommonPanel::onClickChest() {
  if (ChestList.empty()) return;
  // The chest added last opens first. The action is copied because its entry may be erased during
  // the call, which would leave a reference to it dangling.
  auto open = ChestList.back();  // it takes itself off the list
  open();
}

static std::string Of(int32 count, int32 all) {
  return "[ffdeae]" + std::to_string(count) + "[-][c4a569]/" + std::to_string(all) + "[-]";
}

void FightUICommonPanel::UpdateTreasureCount() {
  // Only opened is a reference, so the limit below is written back to the shared counter: 6 opened
  // of 5 becomes 5 there, too. The total is a plain copy.
  int32 &opened = SceneDropingManager::treasureOpenCount, all = SceneDropingManager::treasureInInstance;
  opened = std::min(opened, all);
  SetTxt(control->lbInstanceTreasureCount, Of(opened, all));
  if (AppGlobal::isEnterBossBattle(false)) return;  // it stays as it was when the panel opened
  ::Show(control->lbInstanceTreasureCount, all > 0);
  ::Show(control->LBtreasure, all > 0);
}

// ---- The gauge, from 0 to 10

void FightUICommonPanel::LoadEffectBoxNum(Action<> complete) {
  using Effect = Handle<SceneObject> FightUICommonPanel::*;
  static constexpr std::pair<const char*, Effect> kEffects[] = {{"up", &FightUICommonPanel::BoxNumEffectUp},
                                                                {"down", &FightUICommonPanel::BoxNumEffectDown},
                                                                {"fly", &FightUICommonPanel::BoxNumEffectFly},
                                                                {"full", &FightUICommonPanel::BoxNumEffectFull}};
  for (auto [name, effect] : kEffects)
    LoadTemplate("arts/effect/3d_prefeb/$common/luxury_level_" + std::string(name) + ".prefab", this,
                 [this, effect = effect, complete](Handle<SceneObject> asset) {
                   this->*effect = asset->Copy(control->treasureObj);
                   (this->*effect)->SetActive(false);
                   // Each template fills its own member as it arrives, but complete is called for
                   // "full" alone, so the caller hears of it once.
                   if (effect == &FightUICommonPanel::BoxNumEffectFull) complete();
                 });
}

void FightUICommonPanel::ShowForASecond(Handle<SceneObject> effect) {
  ::Show(effect, true);
  control->Invoke(Action<>(effect, [effect] { effect->SetActive(false); }), 1);
}

// num is the new level of the gauge and up the change that led to it: positive sends the flying
// chest, negative plays the "down" effect, and 0 just writes the number.
void FightUICommonPanel::SetTreasure(bool active, int32 num, int32 up) {
  if (isInGuide || HideTreasureObj) return;
  const bool isFull = num == BattleSceneManager::treasureNumMax;
  control->treasureObj->SetActive(active);
  control->treasureBg->SetActive(!isFull);
  control->treasureBgComplect->SetActive(isFull);
  ::Show(BoxNumEffectFull, isFull);
  // The cast keeps this from being a division of integers: with a maximum of 10, 7 gives 0.7 and
  // not 0.
  control->treasureSlider->fillAmount = static_cast<float>(num) / BattleSceneManager::treasureNumMax;

  // Reading the number late matters when it changes again during the flight; num would be out of
  // date by then.
  auto showNumber = [this] {  // as it is by then
    control->treasureNum->SetText(std::to_string(BattleSceneManager::Instance()->TreasureNum()));
  };
  if (up < 1 || !BoxNumEffectFly) {
    showNumber();
    if (up < 0) ShowForASecond(BoxNumEffectDown);
    return;
  }
  // A chest flies to the counter first, which changes when it arrives.
  BoxNumEffectFly->localPosition = {638, -275, 0};
  // The effect is a child of treasureObj, so its flight to zero ends at that object's own origin.
  BoxNumEffectFly->SetActive(true);
  PositionTween::Begin(BoxNumEffectFly, 0.8f, Vector3::zero)->onFinished.Set(Action<>(this, [this, showNumber] {
    showNumber();
    BoxNumEffectFly->SetActive(false);
    ShowForASecond(BoxNumEffectUp);
  }));
}

void FightUICommonPanel::ResultEffect(int32 delNum, float time, Action<> onComplete) {
  if (!BoxNumEffectFly) return;
  // A copy flies, since it is destroyed on arrival and SetTreasure still needs BoxNumEffectFly.
  // The number changes at the start here, not at the end.
  auto effect = AddChild(control->treasureObj, BoxNumEffectFly);
  control->treasureNum->SetText(std::to_string(delNum));
  PositionTween::Begin(effect, time, {236.5f, -260, 0})->onFinished.Set(Action<>(effect, [effect, onComplete] {
    Destroy(effect);
    onComplete();
  }));
}

void FightUICommonPanel::OnClickBtnTreasureHelp() {
  if (!control->tAllStateRoot[0]->ActiveInHierarchy() || !GameUIRoots::CanEscape || IsBattlePaused() ||
      AppGlobal::isInPvp)
    return;
  Click();
  GameUIRoots::ShowHelperDialog("2", Action<>(this, [this] { menu_ = false; }));
  // menu_ stays set until the dialog runs the action given above.
  menu_ = true;
}
