// The three difficulties are three worlds. A wheel of five buttons shows the present one in its middle; the two at its
// ends are only seen while it turns.
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExFunctionOpen.h"
#include "core/TimerBehaviour.h"
#include "core/common/Language.h"
#include "core/common/Pictures.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_onhook_level.pb.h"
#include "engine/timeline/TimelineDirector.h"
#include "features/chapters/worldmap/LevelSelectControl.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/chapters/worldmap/WorldMapAudioManager.h"
#include "features/chapters/worldmap/WorldmapControl.h"
#include "features/guide/GuideTypes.h"
#include "net/NetDataMgr.h"
#include "ui/TittleBar.h"
#include "ui/UISuspendTextMgr.h"

static constexpr float change_angle = 32.16f;  // degrees from one button to the next
static constexpr float kWholeTurn = 0.5f;      // s for one button
static constexpr const char* kSelect = "WorldChangesBtnSelect";
enum { kFirst, kBefore, kPresent, kNext, kLast };

static int32 Difficulty() { return AppGlobal::NetData()->LevelDif(); }
static std::string NameOfWorld() {
  return CommonUtil::GetUIText(
      "UIStoryLevel_LbWorld", {DataManager::GetLanguageText("LevelWorldPrefix" + std::to_string(Difficulty()))});
}
static float SecondsFrom(float angle) { return (change_angle - std::abs(angle)) / change_angle * kWholeTurn; }

int32 LevelSelectPanel::DifficultFixed(int32 difficulty) { return difficulty < 1 ? 3 : difficulty > 3 ? 1 : difficulty; }

bool LevelSelectPanel::DiffWorldUnlock(int32 difficulty) {
  if (auto* known = diffWorldUnlockList.Find(difficulty)) return *known;
  const auto rows = DataManager::Instance()->GetChapterHookDatasByDiff(difficulty);
  return diffWorldUnlockList[difficulty] = std::ranges::any_of(
             rows, [&](auto row) { return AppGlobal::NetData()->IsChapterUnlock(difficulty, row->chapter()); });
}

// ---- The wheel

void LevelSelectPanel::CheckWorldChange() {
  Show(control->worldChangeBtnPanel, ExFunctionOpen::CheckFunctionOpen(FunctionType::WorldChange, "", false) &&
                                         (DiffWorldUnlock(2) || DiffWorldUnlock(3)));
}

void LevelSelectPanel::InitWorldChange() {
  SetWorldChangeBtnDif();
  SetWorldChangeBtnShow(false);
  isChange = false;
  control->lbWorldName->SetText(NameOfWorld());
  wmc()->ShowWorld();
}

void LevelSelectPanel::SetWorldChangeBtnDif() {
  constexpr int32 kSteps[] = {1, -1, 0, 1, -1};  // the ends come in from the other side
  constexpr const char* kPictures[] = {"Pic_XY", "Pic_GH", "Pic_ZH"};
  for (size_t i = 0; i < std::size(kSteps); i++) {
    LevelSelectWorldBtn& world = *control->btnWorldChanges.at(i);
    const bool isPresent = i == kPresent, isEnd = i == kFirst || i == kLast;
    world.toSelectAni->Stop();
    world.spSelect->color = {1, 1, 1, isPresent ? 1.0f : 0.0f};
    world.object->localScale = Vector3::one * (isPresent ? 1 : 0.82f);
    world.object->localRotation = {};
    world.difficult = DifficultFixed(Difficulty() + kSteps[i]);
    world.unlock = DiffWorldUnlock(world.difficult);
    world.object->name = isEnd ? "btnworld" : "btnworld" + std::to_string(world.difficult);
    const bool isUnknown = !world.unlock && world.difficult == 3;
    Show(world.spLock, !world.unlock);
    Show(world.spUnknown, isUnknown);
    world.spIcon->color = Color::white;
    if (isUnknown)
      world.spIcon->spriteName = "";
    else
      CommonUtil::PictureSwitch(world.spIcon, kPictures[world.difficult - 1]);
  }
}

void LevelSelectPanel::SetWorldChangeBtnShow(bool show) {
  Show(control->btnWorldChanges.at(kFirst), show);
  Show(control->btnWorldChanges.at(kLast), show);
}

void LevelSelectPanel::OnClickWorldChange(Handle<LevelSelectWorldBtn> world) {
  if (isChange || wmc()->moveCamera) return;
  if (world->unlock) {
    if (world->difficult != Difficulty()) toWorldChange(world->difficult, nullptr);
    return;
  }
  SoundManager::PlayUISound(UISoundID::NoClick);
  if (world->difficult == 3)
    UISuspendTextMgr::PushCommonTipText(CommonUtil::GetPushText("UIStoryLevel_WorldLocked"), false);
  if (world->difficult == 2)
    UISuspendTextMgr::PushCommonTipText(CommonUtil::GetPushText("UIStoryLevel_Prefix2Condition"), false);
}

// ---- Into another world

void LevelSelectPanel::toWorldChange(int32 difficulty, Action<> next) {
  WorldChange(difficulty, difficulty == DifficultFixed(Difficulty() + 1), std::move(next));
}

void LevelSelectPanel::WorldChange(int32 difficulty, bool direction, Action<> next) {
  AppGlobal::NetData()->SetLevelDif(difficulty);
  control->StopAllRoutines();
  afterChange_ = std::move(next);
  control->StartRoutine(WorldChangeBtnAni(direction));
  auto map = wmc();
  if (!map->isChapterMap) {
    control->StartRoutine(WorldChangeAni());
    return;
  }
  map->StopRoutine(std::exchange(map->moveCamera, nullptr));
  TittleBar::PopCloseNoClick();
  map->LeaveChapterMap(true);
  map->MoveToAll(true, false, false, nullptr);
}

void LevelSelectPanel::TurnButtons(float from, float to, float seconds) {
  for (auto& world : control->btnWorldChanges) world->toRotaAni->PlayFrom({0, 0, -from}, {0, 0, -to}, seconds);
}

Routine LevelSelectPanel::WorldChangeBtnAni(bool direction) {
  SoundManager::PlayUISound(UISoundID::WordTreeSwitch);
  SetWorldChangeBtnShow(true);
  auto& worlds = control->btnWorldChanges;
  auto& wheel = *control->worldBtnsRotation;
  float angle = wheel.object->LocalEulerAngles().z;
  if (angle > change_angle) angle -= 360;
  const float seconds = SecondsFrom(angle), target = direction ? -change_angle : change_angle;
  auto fade = [&](int slot, float to) {
    worlds[static_cast<size_t>(slot)]->toShowAni->PlayFrom(worlds[static_cast<size_t>(slot)]->spIcon->color.a, to,
                                                            seconds);
  };
  auto select = [&](int slot, bool on) {
    Animation& glow = *worlds[static_cast<size_t>(slot)]->toSelectAni;
    auto state = glow.State(kSelect);
    if (!state || seconds <= 0) return;
    state->speed = (on ? 1 : -1) / seconds;
    state->time = on ? 0 : state->length;
    glow.Play(kSelect);
  };
  fade(direction ? kBefore : kFirst, direction ? 0 : 1);
  fade(direction ? kLast : kNext, direction ? 1 : 0);
  select(kPresent, false);
  select(direction ? kNext : kBefore, true);
  TurnButtons(angle, target, seconds);
  wheel.PlayFrom({0, 0, angle}, {0, 0, target}, seconds);
  AWAIT(Seconds(seconds));
  wheel.SetEnabled(false);
  wheel.object->localRotation = {};
  SetWorldChangeBtnDif();
  SetWorldChangeBtnShow(false);
}

Routine LevelSelectPanel::WorldChangeAni() {
  isChange = true;
  control->lbWorldName->SetText(NameOfWorld());
  auto map = wmc();
  map->ShowInfo(false, false);
  map->SetTimeLineActivity(true);
  map->audioManager->AudioStop();
  SoundManager::PlayUISound(UISoundID::WordTreeTransform);
  Show(control->btnGo, false);
  Show(control->ChapterTab, false);
  AWAIT(Seconds(map->timeLine->Duration()));
  map->UpdateChapter();
  map->ShowInfo(true, false);
  AppGlobal::NetData()->TriggerGuideEnd(GuideEndType::GuideEndType_EndWorldMap, 0.5f);
  map->SetTimeLineActivity(false);
  map->audioManager->ResetEvent();
  map->audioManager->AudioPlay();
  Show(control->btnGo, true);
  isChange = false;
  Show(control->ChapterTab, true);
  UpdateChapterTab();
  std::exchange(afterChange_, nullptr)();
}

// ---- By hand

void LevelSelectPanel::OnDragWorldChange(Vector2 delta) {
  if (delta.y == 0 || isChange) return;
  constexpr float kMost = 2 * change_angle, kShare = -0.3f;
  const bool up = delta.y > 0;
  SceneObject& wheel = *control->worldBtnsRotation->object;
  float angle = wheel.LocalEulerAngles().z;
  if (up && angle != 0) angle -= 360;
  angle += change_angle * (Maths::Clamp(delta.y, -kMost, kMost) / kMost) * kShare;
  const float limit = DiffWorldUnlock(2) && DiffWorldUnlock(3) ? change_angle : change_angle / 2;
  angle = Maths::Clamp(angle, -limit, limit);

  auto& worlds = control->btnWorldChanges;
  auto in = worlds.at(up ? kLast : kFirst), out = worlds.at(up ? kBefore : kNext);
  const float share = std::abs(angle) / change_angle;
  Show(in, true);
  in->spIcon->color.a = share;
  out->spIcon->color.a = 1 - share;
  wheel.SetLocalEulerAngles({0, 0, angle});
  for (auto& world : worlds) world->object->SetLocalEulerAngles({0, 0, -angle});

  // A long pull counts by itself.
  for (bool isFar : {std::abs(delta.y) >= kMost, std::abs(angle) >= change_angle}) {
    const int32 target = DifficultFixed(Difficulty() + (up ? 1 : -1));
    if (isFar && DiffWorldUnlock(target)) WorldChange(target, up, nullptr);
  }
}

void LevelSelectPanel::OnPressWorldChange(bool pressed) {
  if (pressed || isChange) return;
  constexpr float kEnough = 22.5f;
  const float turned = control->worldBtnsRotation->object->LocalEulerAngles().z;
  const bool toNext = turned > change_angle;
  const float angle = toNext ? turned - 360 : turned;
  const int32 target = DifficultFixed(Difficulty() + (toNext ? 1 : -1));
  if (std::abs(angle) >= kEnough && DiffWorldUnlock(target)) return WorldChange(target, toNext, nullptr);

  const float seconds = SecondsFrom(angle);
  auto& worlds = control->btnWorldChanges;
  auto fade = [&](int slot, float to) {
    auto& world = worlds.at(static_cast<size_t>(slot));
    world->toShowAni->PlayFrom(world->spIcon->color.a, to, seconds);
  };
  fade(toNext ? kBefore : kFirst, toNext ? 1 : 0);
  fade(toNext ? kLast : kNext, toNext ? 0 : 1);
  control->worldBtnsRotation->PlayFrom({0, 0, angle}, {}, seconds);
  TurnButtons(angle, 0, seconds);
  TimerBehaviour::Instance()->StartTimer(seconds, 0, 0, nullptr,
                                         Action<>(this, [this] { SetWorldChangeBtnShow(false); }), true,
                                         "TimerBehavior");
}
