/*
 * Lets the player pick up what lies in the scene and shows a banner for each thing. During the
 * fight CountDown just switches the button; once Show has found the result screen, it runs
 * endTime_ down and then picks the rest by itself. PickAllItem starts PickAll, which takes drops
 * out of the list shared with SceneDropingManager and passes them to AddBanner. HideBanner removes
 * each banner again, and the last one to go calls Finish, which closes the panel. Trials have a
 * window of their own in TrialWindow, and their gifts come in through TTOBPickItem.
 */
#include "features/chapters/results/PickDropItemPanel.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/scene/Drop.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/RoleLevel.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_warrior_trial_buff.pb.h"
#include "data/rows/Icons.h"
#include "engine/scene/Time.h"
#include "engine/ui/Tween.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/fight/TTOBFightUIScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/OldCacheRoleInfo.h"
#include "player/input/CustomInputManager.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"
#include "ui/KeyPanels.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

using namespace Proto::CS;

namespace {

constexpr float kSlide = 0.1f, kStay = 3;        // of a banner, s
constexpr float kWindow = 10, kTrialWindow = 7;  // for picking by hand, s
constexpr float kBannerHeight = 36;

// The scene's own list, not a copy: what is erased here is gone for everyone who reads it.
std::vector<Handle<Drop>>& Drops() { return SceneDropingManager::Instance()->drop3D; }

// The gifts of a trial fly to the hero a second after they have fallen.
bool ComesByItself(const Handle<Drop>& drop) { return drop && drop->TTOBType != TTOBItemType::None; }

// Each drop brings its own distance; one that no longer exists is not near.
bool IsNear(Handle<Drop> drop) {
  return drop && Vector3::Distance(drop->object->Position(), AppGlobal::m_MainPlayer->GetPos()) < drop->showDist;
}

// Not while a menu or a choice lies over the fight, nor while the level shows the way on, a film or quick presses.
// Against a boss, what lies far away can wait.
bool CanPick() {
  if (!FightUICommonControl::EnableUI || !CustomInputManager::Instance()->Hears(InputEventId::ItemPick)) return false;
  if (LuckyDrawControl::IsOpen()) return false;  // the same key takes what they gave
  if (BattleLogicManager::Instance()->isInBossFight) return std::ranges::any_of(Drops(), IsNear);
  // Also false when nothing lies there, as all_of holds for an empty list.
  return !std::ranges::all_of(Drops(), ComesByItself);
}

}  // namespace

// ---- Its life

void PickDropItemPanel::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnPickAllItem, On<&PickDropItemPanel::PickAllItem>(this));
  for (auto& part : {control->btnPickOneItem, control->downObj, control->upObj, control->label}) part->SetActive(false);
  control->pickItemPrefab->object->SetActive(false);
  CustomInputManager::Instance()->OnChange.Add(On<&PickDropItemPanel::ShowKeyTip>(this));
  ShowKeyTip();
  ShowPickAllBtn(CanPick());
  // This routine keeps the button up to date from frame to frame; levels of type IT_Active go
  // without it.
  if (DataManager::Instance()->GetCurrentInstType() != IT_Active) control->StartRoutine(CountDown());
}

void PickDropItemPanel::Show(Shared<InstanceLeaveRes> reply) {
  // From now on CountDown sees the result screen and changes from switching the button to running
  // the clock.
  if (!resultScreen_) resultScreen_ = GameUIRoots::Get<InstanceResultScreen>();
  if (resultScreen_) resultScreen_->EnableJoystick(true);  // to run to them
  // With banners still up, the last of them finishes instead.
  if (Drops().empty() && banners_.empty()) return Finish();
  auto store = Store();
  auto before = store->OldCacheRoleInfo();
  // Shown if neither the level nor the peak level has changed.
  if (before->BeforeLv == store->RoleBaseInfo->level() && before->BeforeTopLv == store->RoleBaseInfo->top_level())
    ShowExperience(reply->exp());
}

void PickDropItemPanel::Finish() {
  // Still in the fight: the last banner calls this then too, and the panel has to stay open.
  if (!resultScreen_) return;
  resultScreen_->ShowBanner();
  Drops().clear();
  OnClose();
}

Routine PickDropItemPanel::CountDown() {
  while (AppGlobal::m_MainPlayer) {
    AWAIT(NextFrame());
    if (!resultScreen_) {
      ShowPickAllBtn(CanPick());
      continue;
    }
    // The time is up, but what falls later is still fetched without a click.
    if (endTime_ <= 0) {
      if (!Drops().empty()) PickAllItem();  // they have fallen since
      continue;
    }
    const bool isDead = AppGlobal::m_MainPlayer->roleInfo->IsDie;  // by the last blow that he got: he can't run to them
    // Stops at exactly 0, which the comparisons below rely on; for a dead hero it gets there at
    // once.
    endTime_ = isDead ? 0 : std::max(0.0f, endTime_ - Time::deltaTime);
    if (endTime_ == 0) PickAllItem();
    control->downObj->SetActive(endTime_ != 0);
    ShowTime();
  }
}

void PickDropItemPanel::ShowTime() {
  // The bar is a share of the ten seconds: 2.5 s left give 0.25. A trial's seven seconds therefore
  // start at 0.7.
  control->timeSlider->localScale = {endTime_ / kWindow, 1, 1};
  char seconds[16];
  std::snprintf(seconds, sizeof seconds, "%.2f", endTime_);
  control->countDownTime->SetText(GetUIText("UIPickPanel_LeftTime", {seconds}));
}

// What the level has taught the hero.
void PickDropItemPanel::ShowExperience(int32 won) {
  auto data = DataManager::Instance();
  const auto own = RoleLevel::Own();
  // Looked up for peak levels alone; without it the number gets no colour in front.
  auto band = own.isPeak ? data->GetHardmodeExlevelByTopLevel(own.level) : nullptr;
  control->lbLevelTitle->SetText(GetUIText(own.isPeak ? "UILevelUp_ExLv" : "UIPickPanel_LevelSprite"));
  control->playerExp->SetText(own.ExpText());
  control->playerLevel->SetText((band ? data->GetHardModeTextColor(band->hardmode_id()) : "") +
                                std::to_string(own.level));
  control->levelEXP->SetText("+" + std::to_string(won));
  control->expSlider->fillAmount = own.ExpShare();
  SoundManager::PlayUISound(UISoundID::LevelUp);
  control->upObj->SetActive(true);
}

// ---- Picking

void PickDropItemPanel::ShowPickAllBtn(bool show) {
  control->btnPickAllItem->SetActive(show);
  control->KeyBoard->object->SetActive(show);
}
void PickDropItemPanel::ShowKeyTip() { ShowKey(control->KeyBoard, InputEventId::ItemPick); }
// True shows the effect, despite the name.
void PickDropItemPanel::HideEff(bool show) { control->pickAllEff->SetActive(show); }

// What a banner shows, copied from the drop so that it no longer needs it.
struct PickDropItemPanel::Banner {
  std::pair<std::string, std::string> icon;  // atlas, sprite
  bool isItem = true;
  int32 quality = 0, count = 0;
  std::string name;
};

void PickDropItemPanel::PickAllItem() {
  isGetDis = false;
  ShowPickAllBtn(false);
  // Hiding this also ends a trial's window, as TrialWindow runs on only while it is visible.
  control->downObj->SetActive(false);
  control->StartRoutine(PickAll());
}

Routine PickDropItemPanel::PickAll() {
  auto& lying = Drops();
  // Gifts of a trial go to the back and stay in the list, the others keep their order: a, gift, b
  // becomes a, b, gift, and a and b are picked.
  const auto gifts = std::ranges::stable_partition(lying, std::not_fn(ComesByItself)).begin();
  // Copied, because the loop below waits between picks and new drops may join the shared list
  // meanwhile.
  const std::vector<Handle<Drop>> drops(lying.begin(), gifts);
  lying.erase(lying.begin(), gifts);  // those of another call are its own
  for (auto& drop : drops) {
    if (!drop) continue;
    // Everything needed later is read before PickItem; after it the drop isn't touched any more.
    const Banner banner{drop->IconRes(), drop->IsItem(), drop->Quality(), drop->count, drop->Name()};
    const bool isMaterial = drop->IsItem() && drop->Id() == kHandbookPage;
    drop->PickItem();
    AddBanner(banner);
    if (isMaterial) MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_HandbookCollectMaterial, -1);
    // Gives each banner the time to slide in before the next one pushes it down.
    AWAIT(Seconds(kSlide));
  }
}

// ---- Banners: the newest on top

// Below the first one's place there is room for some: further ones lift the column.
void PickDropItemPanel::Lift(float height) {
  control->pickItemGrid->Parent()->localPosition.y += height;
  // Keeps the sum of all moves, so that HideBanner can take them back in one step.
  lifted_ += height;
}

void PickDropItemPanel::AddBanner(const Banner& banner) {
  const bool isTrial = GameUIRoots::Get<TTOBFightUIScreen>() != nullptr;
  constexpr float kCard = 44;  // so far down a partner's blessings reach there
  if (isTrial && banners_.empty()) Lift(-kCard);
  // Three banners fit, five in a trial. The fourth usually needs 36 × (3 + 1 - 3) = 36. In a
  // trial, which starts at -44, the fourth needs -36 and lifts by 8, the fifth needs 0 and lifts
  // by 36.
  const float needed = kBannerHeight * (static_cast<float>(banners_.size()) + 1 - (isTrial ? 5 : 3));
  if (lifted_ < needed) Lift(needed - lifted_);
  control->label->SetActive(true);
  auto grid = control->pickItemGrid;
  for (size_t i = 0; i < grid->ChildCount(); i++) {
    auto other = grid->Child(i);
    auto slide = other->Get<PositionTween>();  // may still run, and would lead it back
    // Both ends of the slide move along with the position, or a running tween would undo the
    // shift.
    for (float* y : {&other->localPosition.y, &slide->from.y, &slide->to.y}) *y -= kBannerHeight;
  }
  auto item = AddChild(grid, control->pickItemPrefab);
  if (banner.isItem)
    item->UpdateIconSprite(banner.icon.first, banner.icon.second);
  else
    item->UpdateEquipSprite(banner.icon.first, banner.icon.second);
  item->InitItem(banner.quality, banner.name, banner.count);
  item->object->localPosition = {200, 0, 0};
  PositionTween::Begin(item->object, kSlide, Vector3::zero);
  item->object->GetOrAdd<AlphaTween>()->PlayFrom(0, 1, kSlide);
  // At the back, while HideBanner takes from the front: all banners stay equally long, so the
  // oldest goes first.
  banners_.push_back(item);
  control->StartRoutine(HideBanner(item));
}

Routine PickDropItemPanel::HideBanner(Handle<PickItemInfo> banner) {
  AWAIT(Seconds(kSlide + kStay));
  PositionTween::Begin(banner->object, kSlide, {-200, banner->object->localPosition.y, 0});
  AlphaTween::Begin(banner->object, kSlide, 0);
  AWAIT(Seconds(kSlide));
  // Merely hidden for now; the whole column is destroyed when the last banner has gone.
  banner->object->SetActive(false);
  banners_.pop_front();
  if (!banners_.empty()) co_return;
  TransformExtension::DestroyAllChild(control->pickItemGrid);
  control->label->SetActive(false);
  Lift(-lifted_);
  // If something still lies there, the panel stays for it.
  if (Drops().empty()) Finish();
}

void PickItemInfo::InitItem(int32 quality, const std::string& name, int32 num) {
  struct Look {
    const char* gem;
    uint32 color;
  };
  static const Map<int32, Look> looks = {
      {2, {"Pic_huode_Icon_Lan", 0x70b7c6}},   {3, {"Pic_huode_Icon_Zi", 0xc169ef}},
      {4, {"Pic_huode_Icon_Cheng", 0xf99432}}, {5, {"Pic_huode_Icon_Lv", 0x2ebd60}},
      {6, {"Pic_huode_Icon_Hong", 0xe82f21}},  {7, {"Pic_huode_Icon_Huang", 0xf99432}}};
  constexpr int32 kRed = 6;
  // Qualities outside the table, such as 1, get the white gem and a grey name.
  const Look look = looks.Or(quality, {"Pic_huode_Icon_Bai", 0xc2c3bb});
  itemQuality->spriteName = quality == kRed ? "Pic_huode_BG_Hong" : "Pic_huode_BG";
  qualityGem->spriteName = look.gem;
  // Takes one byte of the colour as a share of 255: for 0x70b7c6, a shift of 16 gives 112 / 255,
  // about 0.44 of red.
  auto part = [&](int shift) { return static_cast<float>(look.color >> shift & 0xFF) / 255; };
  itemName->color = {part(16), part(8), part(0), 1};
  if (quality == kRed) itemName->effect = LabelEffect::Outline;
  itemName->SetText(GetUIText(name) + "×" + std::to_string(num));
  itemName->object->SetActive(true);
  // The count already stands behind the name.
  itemNum->object->SetActive(false);
}

// ---- Trials

void PickDropItemPanel::TTOBShowDropPick(Action<> callBack) {
  if (auto trial = GameUIRoots::Get<TTOBFightUIScreen>()) trial->SetActive(false);
  // Set before the routine starts, as its loop wouldn't run at all with no time left.
  endTime_ = kTrialWindow;
  control->downObj->SetActive(true);
  control->StartRoutine(TrialWindow(std::move(callBack)));
}

Routine PickDropItemPanel::TrialWindow(Action<> callBack) {
  // Held until the routine ends, so the fight's buttons are still hidden while callBack runs.
  const Held<HideFightButtons> buttons(true);
  // Made transparent and not switched off, since the loop below ends as soon as this is inactive.
  SetAlpha(control->downObj, 0);  // until something lies there
  while (endTime_ > 0 && control->downObj->ActiveInHierarchy()) {
    ShowPickAllBtn(CanPick());
    if (CanPick()) SetAlpha(control->downObj, 1);
    endTime_ = std::max(0.0f, endTime_ - Time::deltaTime);
    ShowTime();
    if (endTime_ == 0) PickAllItem();
    AWAIT(NextFrame());
  }
  // Comes after a click as well as after the time has run out, and doesn't wait for PickAll, which
  // may still be busy with several drops.
  callBack();
}

void PickDropItemPanel::TTOBPickItem(Handle<Drop> drop) {
  auto found = std::ranges::find(Drops(), drop);
  // No longer in the list, so it gets no banner.
  if (found == Drops().end()) return;
  // The look of a gift that is no buff, and of a buff about which the store knows nothing.
  Banner banner{{"Kyv2IconItem", "Item_W_007"}, true, 1, drop->count, GetUIText("双生结晶")};
  if (drop->TTOBType == TTOBItemType::Buff)
    if (auto buff = Store()->TTOBBuffDrop)
      banner = {{IconRes(*buff).atlas, IconRes(*buff).sprite}, true, buff->rare(), drop->count, buff->name()};
  AddBanner(banner);
  // The place found above is still valid, as AddBanner doesn't change this list.
  Drops().erase(found);
}

SCREEN(PickDropItemPanel);
