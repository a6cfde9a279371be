// The ring of pools, what stands on the stage for the chosen one, and what is heard there.
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "cs/cs_draw.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_soulcore.pb.h"
#include "engine/render/Camera.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/draws/CardPoolItem.h"
#include "features/draws/DrawCardPanel.h"
#include "features/draws/DrawCardPanelControl.h"
#include "features/items/ItemShowCompent.h"
#include "features/settings/GameSystemSetting.h"
#include "features/soulcores/growth/SoulCoreUpItem.h"
#include "fx/post/DepthAndColorRT.h"
#include "fx/scene/MainCameraFixResolution.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/widgets/lists/CustomScrollView.h"

using enum UISoundID;

// Places on the ring, numbered 0 to 4 with 2 in the middle. Both the filling of the slots and the
// test for a turn past the end count on it.
constexpr int32 kPlaces = 5;

// ---- The ring

void DrawCardPanel::InitCarousel() {
  constexpr float kWidth = 500, kHeight = 111.11111f, kRise = 18;
  auto ring = control->customScroll;
  ring->posXCurveFactor = kWidth;
  ring->posYCurveFactor = kHeight;
  // Moves the ring left by half its width, to -250, and down to 18 - 111.11 = -93.11.
  ring->object->localPosition = {-kWidth / 2, kRise - kHeight, 0};
  ring->Init();
  ring->sortByPosition = true;
  ring->SetCardPosFormat();
}

void DrawCardPanel::OnMsg_CustomItem_Center(const Message<UIMsg>& message) {
  // Leaves lastIndex at -1, so that the first message after the pools have come still makes the
  // first choice.
  if (pools.empty()) return;
  // The wish is used up by one message, whether or not a pool has this core. Without one,
  // midNumber stays.
  if (const int32 core = std::exchange(defaultUpId, 0)) {
    auto pool = std::ranges::find_if(pools, [&](auto& pool) { return pool->upid() == core; });
    if (pool != pools.end()) midNumber = static_cast<int32>(pool - pools.begin());
  }
  nowCount = message.data.Or(0);
  // The first message is no turn: it only notes where the ring stands and chooses midNumber.
  // SetItemShow then finds both indexes equal and just fills the slots.
  if (lastIndex == -1) {
    lastIndex = nowCount;
    ResetMidNum(midNumber);
  }
  SetItemShow();
}

// Whatever the length of a turn, it goes on by one pool.
void DrawCardPanel::SetItemShow() {
  if (nowCount == lastIndex) return FillSlots();
  // A falling index means forward, as from 3 to 2, and so does the step from 0 round to 4. From 4
  // to 0 the index falls too, but that is the step back over the same seam.
  const bool isForward = (lastIndex == 0 && nowCount == kPlaces - 1) ||
                         (nowCount < lastIndex && !(lastIndex == kPlaces - 1 && nowCount == 0));
  lastIndex = nowCount;
  const auto count = static_cast<int32>(pools.size());
  // Adding count keeps the number from going below zero: with 3 pools, back from 0 gives (0 - 1 +
  // 3) % 3 = 2. There must be at least one pool, which OnMsg_CustomItem_Center checks.
  ResetMidNum((midNumber + (isForward ? 1 : -1) + count) % count);
}

void DrawCardPanel::ResetMidNum(int32 i) {
  // A number outside the list changes nothing, so the present choice stays.
  if (i < 0 || static_cast<size_t>(i) >= pools.size()) return;
  midNumber = i;
  FillSlots();
  ChangeSelectPool(pools[static_cast<size_t>(i)]);
}

// From left to right, around the one in the middle.
void DrawCardPanel::FillSlots() {
  auto cards = control->customScroll->scrollViewItems;
  // Sorted by where they stand now, since turning the ring moves the cards.
  std::ranges::stable_sort(cards, {}, [](auto& card) { return card->object->Position().x; });
  const auto count = static_cast<int32>(pools.size());
  for (int32 k = 0; k < static_cast<int32>(cards.size()) && count > 0; k++) {
    // The remainder is taken twice because % keeps the minus sign. With 3 pools and number 0 in
    // the middle, the five cards get 1, 2, 0, 1, 2, so a short list repeats around the ring.
    const int32 place = ((midNumber + k - kPlaces / 2) % count + count) % count;
    auto& pool = *pools[static_cast<size_t>(place)];
    // Stands in for the core when a pool names none; for kinds other than 1 and 2 it is 0.
    const int32 common = pool.pooltype() == 1 ? 220020 : pool.pooltype() == 2 ? 240040 : 0;
    cards[static_cast<size_t>(k)]->object->Get<CardPoolItem>()->Init(pool.cardpoolid(),
                                                                     pool.upid() != 0 ? pool.upid() : common);
  }
}

void DrawCardPanel::Centre(const std::function<bool(const Proto::CS::DrawCardPoolInfo&)>& isWanted) {
  auto pool = std::ranges::find_if(pools, [&](auto& pool) { return isWanted(*pool); });
  // The first match wins; without one the choice stays as it is.
  if (pool != pools.end()) ResetMidNum(static_cast<int32>(pool - pools.begin()));
}
void DrawCardPanel::ShowPool(int32 type) {
  // Any type but 0 looks for kind 1, so the number itself is not compared with the kind.
  Centre([=](auto& pool) { return (pool.pooltype() == 1) == (type != 0); });
}
void DrawCardPanel::ChangeSelectPool(const std::string& poolName) {
  Centre([&](auto& pool) { return pool.poolnmae() == poolName; });
}
void DrawCardPanel::ChangeSelectPoolForPopScreen(const std::string& poolName) {
  // Compares the translated text, so the name must be in the language now in use.
  Centre([&](auto& pool) { return GetUIText(pool.poolnmae()) == poolName; });
}
void DrawCardPanel::CustomScrollReflash() { control->customScroll->RefreashScrollView(); }
void DrawCardPanel::CustomScrollDisplay(bool display) { Show(control->customScroll, display); }

// ---- Sparks on the two bars

void DrawCardPanel::SetProcessEffPosition() {
  auto& c = *control;
  const float pity = c.sprPoolProcess->fillAmount;
  Show(c.Process_Eff, pity != 0 && pity != 1);
  // The spark runs from -24 to 240 and rises in an arch, 46 high at the ends and 63 in the middle.
  // At 0.25 it is at 42, with a height of 54.5.
  c.Process_Eff->localPosition = {pity * 264 - 24, Maths::Lerp(46, 63, pity < 0.5f ? 2 * pity : 2 * (1 - pity)), 0};

  static constexpr Vector2 kRing[] = {{0, 37}, {27, 27}, {36, 0}, {26, -26}, {0, -37}, {-28, -28}, {-36, 0}, {-26, 26}};
  const float total = c.sprTotalProcess->fillAmount;
  const bool isUnderway = total != 0 && total != 1;
  Show(c.FanLi_Eff, isUnderway);
  Show(c.Teature_Eff, total == 1);
  // A full ring must not go on: its corner would be 8, past the end of kRing.
  if (!isUnderway) return;
  const float place = total * 8;
  const auto corner = static_cast<size_t>(place);
  // Goes straight from one corner to the next. At 0.3 the place is 2.4, so the spark is 0.4 of the
  // way from {36, 0} to {26, -26}, at {32, -10.4}. The last eighth leads back to corner 0.
  c.FanLi_Eff->localPosition =
      Vector3(Vector2::Lerp(kRing[corner], kRing[(corner + 1) % 8], place - static_cast<float>(corner)));
}

// ---- The stage

void DrawCardPanel::SetCenterEff() {
  auto& c = *control;
  const int32 type = selectPool()->pooltype(), core = selectPool()->upid();
  const bool isCommon = type == 1 || type == 2;
  if (auto stage = MainCityTimeLineCtrl::Instance) {
    Show(stage->WhiteHoleShow, type == 1);
    Show(stage->BlackHoleShow, type == 2);
  }
  Show(c.sprMask, type == 2);
  // Only hidden here; for the other kinds it is left as it was.
  if (isCommon) Show(c.sprRoleCore, false);
  const bool hasFigure = !isCommon && core != 0;
  Show(c.spineParent, hasFigure);
  Show(c.btnSpine, hasFigure);
  if (hasFigure) c.spineParent->LoadSpine(core, 1);
}

// The cores that the pool is about, the best last. One alone stands in the middle.
void DrawCardPanel::UpdateUpPreview() {
  auto& c = *control;
  auto tables = DataManager::Instance();
  std::vector<Ptr<Data::Soulcore>> cores;
  for (int32 id : selectPool()->soulcore_ids())
    if (auto core = tables->GetSoulcoreInfo(id)) cores.push_back(core);
  // Cores of equal quality keep the order in which the pool lists them.
  std::ranges::stable_sort(cores, {}, [](auto& core) { return core->quality(); });
  for (auto& icon : c.upSoulCoreList) Show(icon, false);
  // A single core takes the third icon, two or more start at the first. Cores for which no icon is
  // left are not shown.
  const size_t first = cores.size() == 1 ? 2 : 0;
  for (size_t i = 0; i < cores.size() && first + i < c.upSoulCoreList.size(); i++) {
    auto icon = c.upSoulCoreList[first + i];
    icon->SetItemIcon(cores[i]->id(), 1);
    Show(icon, true);
    // The id is copied into the handler, which is called long after cores has gone.
    BindClick(icon->btnIcon, {this, [this, id = cores[i]->id()] {
                                SoundManager::PlayUISound(SoulCoreDetail);
                                Preview(id);
                              }});
  }
  c.gridSoulCoreList->Reposition();
  const int32 yoke = selectPool()->yoke_id();
  // A yoke counts only if the tables have cores for it; otherwise the label takes the place of the
  // button.
  const bool hasYoke = yoke != 0 && !tables->GetSoulcoreListByYoke(yoke).empty();
  Show(c.btnYokePreview, hasYoke);
  Show(c.noPreviewYoke, !hasYoke);
}

void DrawCardPanel::ShowCamera(bool isShow) {
  auto main = AppGlobal::MainCamera();
  auto fix = main ? main->Get<MainCameraFixResolution>() : nullptr;
  // Each way, the camera that steps back gives up its render target: the main one here, the
  // stage's own below.
  if (isShow && fix) fix->DisableRt();
  auto stage = MainCityTimeLineCtrl::Instance;
  if (auto camera = stage ? stage->DrawCamera : nullptr) {
    camera->SetEnabled(isShow);
    auto target = camera->object->GetOrAdd<MainCameraFixResolution>();
    if (DepthAndColorRT::IsInUse()) camera->object->GetOrAdd<DepthAndColorRT>();
    if (!isShow) target->DisableRt();
  }
  auto setting = AppGlobal::GameSetting();
  // Applied even when there is no stage, and after the stage's camera has been switched off.
  if (!isShow) setting->applyScreenResolutionSettingByHeight(setting->GetSetting(GameSystemSetting::Resolution));
}

// ---- Sounds

void DrawCardPanel::StartSound(bool start) {
  if (start) {
    SoundManager::AddSoundListener(mPanelRoot);
    music_.emplace(DrawCardLoop1);
    SoundManager::PlayUISound(DrawCardLoop2);
  } else {
    SoundManager::AddSoundListenerToHero();
    // Letting go of music_ ends the first loop, while the second has to be stopped by name. The
    // sound of the pool is stopped here too, though starting does not begin it.
    music_.reset();
    SoundManager::StopUISound(DrawCardLoop2);
    StartPoolSound(false);
  }
}

void DrawCardPanel::StartPoolSound(bool start) {
  // Goes by the pool chosen at this moment. To silence a pool, call it before another one is
  // chosen, or the sound of the new kind is stopped instead.
  const int32 type = selectPool() ? selectPool()->pooltype() : 0;
  if (type != 1 && type != 2) return;
  const UISoundID sound = type == 1 ? GrayMagicBall : FireMagicBall;
  start ? SoundManager::PlayUISound(sound) : SoundManager::StopUISound(sound);
}

// ---- The first draw

void DrawCardPanel::ShowOneDrawGuide(bool show) {
  auto& c = *control;
  // Puts back what an earlier call has moved before anything else. Otherwise a second call with
  // true would note guidePanel as the parent to return to.
  for (auto& [part, parent] : std::exchange(guideParents_, {}))
    if (part && parent) part->SetParent(parent);
  inGuide = show;
  if (show)
    for (auto& part : {c.btnOne, c.goTicketBase}) {
      // The parent must be noted before the move, which replaces it.
      guideParents_.emplace_back(part, part->Parent());
      part->SetParent(c.guidePanel);
    }
  for (auto& other : {c.btnTen, c.btnAdd, c.btnDel}) Show(other, !show);
  c.inputDrawConst->SetEnabled(!show);
  Show(c.goUpHandEff, show);
  Show(c.guidePanel, show);
  RefreshFingerEff();
}
