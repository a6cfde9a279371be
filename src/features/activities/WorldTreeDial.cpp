// A ring of five worlds: the present one stands in its middle, and the two at its ends are only seen while it turns.
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/TimerBehaviour.h"
#include "core/common/Language.h"
#include "core/common/Pictures.h"
#include "data/DataManager.h"
#include "data/data_onhook_level.pb.h"
#include "features/activities/WorldTreeRewardControl.h"
#include "features/activities/WorldTreeRewardScreen.h"
#include "net/NetDataMgr.h"
#include "ui/UISuspendTextMgr.h"

static constexpr float change_angle = 32.16f;  // degrees from one world to the next
static constexpr const char* kSelect = "WorldChangesBtnSelect";
// Places in btnWorldChanges, which has to hold its five slots in this order.
enum { kFirst, kBefore, kPresent, kNext, kLast };

// The time shrinks with the way already turned: half a second from rest, 0.25 at 16.08 degrees and
// 0 at a full step.
static float SecondsFrom(float angle) { return (change_angle - std::abs(angle)) / change_angle * 0.5f; }

// Closes the ring for single steps: 0 becomes 3 and 4 becomes 1.
int32 WorldTreeRewardScreen::DifficultFixed(int32 world) { return world < 1 ? 3 : world > 3 ? 1 : world; }

// A world is open as soon as one of its chapters is. Both answers are remembered, so the chapters
// are gone through once for a world; world 1 is in the list from the start.
bool WorldTreeRewardScreen::DiffWorldUnlock(int32 world) {
  if (auto* known = diffWorldUnlockList.Find(world)) return *known;
  const auto rows = DataManager::Instance()->GetChapterHookDatasByDiff(world);
  return diffWorldUnlockList[world] = std::ranges::any_of(
             rows, [&](auto row) { return AppGlobal::NetData()->IsChapterUnlock(world, row->chapter()); });
}

void WorldTreeRewardScreen::InitDial() {
  auto follow = [this](Handle<DragObject> drag) {
    drag->DragPanel = On<&WorldTreeRewardScreen::OnDragWorldChange>(this);
    drag->PressPanel = On<&WorldTreeRewardScreen::OnPressWorldChange>(this);
  };
  // The area behind and the slots themselves pass on drags alike, so a drag may begin on a world.
  follow(control->btnWorldChangeDrag);
  for (auto& slot : control->btnWorldChanges) {
    follow(slot->btnDrag);
    BindClick(slot, Action<Handle<SceneObject>>(this, [this, slot](auto) { OnClickWorldChange(slot); }));
  }
  // The slots need their worlds and resting pose before the first turn, which starts from them.
  SetWorldChangeBtnDif();
  SetWorldChangeBtnShow(false);
  toWorldChange(AppGlobal::NetData()->LevelDif());
}

// Puts the dial at rest around mWorldTreeType. It runs after each turn as well, so it resets
// whatever the animations and drags have changed.
void WorldTreeRewardScreen::SetWorldChangeBtnDif() {
  constexpr int32 kSteps[] = {1, -1, 0, 1, -1};  // the ends come in from the other side
  constexpr const char* kPictures[] = {"Pic_XY", "Pic_GH", "Pic_ZH"};
  // For world 1 the slots get 2, 3, 1, 2, 3, and for world 3 they get 1, 2, 3, 1, 2. So each end
  // already holds the world that comes into view when the dial turns its way.
  for (size_t i = 0; i < std::size(kSteps); i++) {
    LevelSelectWorldBtn& slot = *control->btnWorldChanges.at(i);
    // Stopped first, as a glow still running could overwrite the values set below.
    slot.toSelectAni->Stop();
    slot.spSelect->color = {1, 1, 1, i == kPresent ? 1.0f : 0.0f};
    slot.object->localScale = Vector3::one * (i == kPresent ? 1 : 0.82f);
    slot.object->localRotation = {};
    slot.difficult = DifficultFixed(static_cast<int32>(mWorldTreeType) + kSteps[i]);
    slot.unlock = DiffWorldUnlock(slot.difficult);
    // Only the third world is kept secret while locked; a locked second one shows its picture
    // under the lock.
    const bool isUnknown = !slot.unlock && slot.difficult == 3;
    Show(slot.spLock, !slot.unlock);
    Show(slot.spUnknown, isUnknown);
    slot.spIcon->color = Color::white;
    if (isUnknown)
      slot.spIcon->spriteName = "";
    else
      CommonUtil::PictureSwitch(slot.spIcon, kPictures[slot.difficult - 1]);
  }
}
void WorldTreeRewardScreen::SetWorldChangeBtnShow(bool show) {
  Show(control->btnWorldChanges.at(kFirst), show);
  Show(control->btnWorldChanges.at(kLast), show);
}

void WorldTreeRewardScreen::OnClickWorldChange(Handle<LevelSelectWorldBtn> slot) {
  // A tap on the present world does nothing. World 1 is never locked, so only 2 and 3 have a text
  // below.
  if (slot->unlock) {
    if (slot->difficult != static_cast<int32>(mWorldTreeType)) toWorldChange(slot->difficult);
    return;
  }
  SoundManager::PlayUISound(UISoundID::NoClick);
  auto tell = [](const char* key) { UISuspendTextMgr::PushCommonTipText(CommonUtil::GetPushText(key), false); };
  if (slot->difficult == 3) tell("UIStoryLevel_WorldLocked");
  if (slot->difficult == 2) tell("UIStoryLevel_Prefix2Condition");
}

// ---- Turning

float WorldTreeRewardScreen::DialAngle() const {
  const float angle = control->worldBtnsRotation->object->LocalEulerAngles().z;
  // Angles are read from 0 to 360, while the dial turns at most one step either way. A larger
  // value is thus a negative turn: 350 becomes -10.
  return angle > change_angle ? angle - 360 : angle;
}
void WorldTreeRewardScreen::TurnSlots(float from, float to, float seconds) {
  // The slots turn against the ring by the same amount, which keeps their pictures upright.
  for (auto& slot : control->btnWorldChanges) slot->toRotaAni->PlayFrom({0, 0, -from}, {0, 0, -to}, seconds);
  control->worldBtnsRotation->PlayFrom({0, 0, from}, {0, 0, to}, seconds);
}
void WorldTreeRewardScreen::Fade(int32 slot, float to, float seconds) {
  auto& world = *control->btnWorldChanges.at(static_cast<size_t>(slot));
  // Starts from the present alpha, so that a fade begun by dragging goes on without a jump.
  world.toShowAni->PlayFrom(world.spIcon->color.a, to, seconds);
}

void WorldTreeRewardScreen::toWorldChange(int32 world) {
  // Forward if the world is the next one round the ring: from 3 to 1 is forward, from 1 to 3 is
  // back.
  WorldChange(world, world == DifficultFixed(static_cast<int32>(mWorldTreeType) + 1));
}
void WorldTreeRewardScreen::WorldChange(int32 world, bool forward) {
  // A turn still under way must not go on, or its end would reset the slots in the middle of the
  // new one.
  control->StopAllRoutines();
  // The direction is handed over because the routine cannot get it from mWorldTreeType, which has
  // to be the new world when the turn ends and the slots are filled again.
  control->StartRoutine(WorldChangeBtnAni(forward));
  switchWorldTree(world);
}

Routine WorldTreeRewardScreen::WorldChangeBtnAni(bool forward) {
  SoundManager::PlayUISound(UISoundID::WordTreeSwitch);
  SetWorldChangeBtnShow(true);
  // A drag may have turned the dial part of the way, so the animation covers only the rest.
  const float angle = DialAngle(), seconds = SecondsFrom(angle);
  auto select = [&](size_t slot, bool on) {
    Animation& glow = *control->btnWorldChanges.at(slot)->toSelectAni;
    auto state = glow.State(kSelect);
    // At a full step no time is left, and the speed below would divide by zero.
    if (!state || seconds <= 0) return;
    // A clip of one second is fitted to the turn: 0.25 seconds left gives speed 4. Negative speed
    // plays it from its end, which takes the glow away.
    state->speed = (on ? 1 : -1) / seconds;
    state->time = on ? 0 : state->length;
    glow.Play(kSelect);
  };
  // Going forward, the slot before leaves and the last one comes in; going back, the next one
  // leaves and the first comes in.
  Fade(forward ? kBefore : kFirst, forward ? 0 : 1, seconds);
  Fade(forward ? kLast : kNext, forward ? 1 : 0, seconds);
  select(kPresent, false);
  select(forward ? kNext : kBefore, true);
  TurnSlots(angle, forward ? -change_angle : change_angle, seconds);
  AWAIT(Seconds(seconds));
  // The ring jumps back to zero and the slots take new worlds in the same step. The new world
  // moves from the side slot to the middle one, so the jump is not seen. The animation is switched
  // off first, so that it cannot turn the ring again.
  control->worldBtnsRotation->SetEnabled(false);
  control->worldBtnsRotation->object->localRotation = {};
  SetWorldChangeBtnDif();
  SetWorldChangeBtnShow(false);
}

// ---- By hand

void WorldTreeRewardScreen::OnDragWorldChange(Vector2 delta) {
  if (delta.y == 0) return;
  constexpr float kMost = 2 * change_angle, kShare = 0.15f;
  const bool up = delta.y > 0;
  // With a world still locked the dial gives way only 16.08 degrees. That is less than
  // OnPressWorldChange asks for, so letting go swings it back.
  const float limit = DiffWorldUnlock(2) && DiffWorldUnlock(3) ? change_angle : change_angle / 2;
  // Dragging up lowers the angle, towards the next world. A delta of 20 turns it by 3 degrees, and
  // one call by 9.6 at most.
  const float angle = Maths::Clamp(DialAngle() - kShare * Maths::Clamp(delta.y, -kMost, kMost), -limit, limit);

  auto in = control->btnWorldChanges.at(up ? kLast : kFirst), out = control->btnWorldChanges.at(up ? kBefore : kNext);
  Show(in, true);
  // The two trade places as the dial turns: at 8.04 degrees the incoming one has alpha 0.25 and
  // the outgoing one 0.75.
  in->spIcon->color.a = std::abs(angle) / change_angle;
  out->spIcon->color.a = 1 - std::abs(angle) / change_angle;
  control->worldBtnsRotation->object->SetLocalEulerAngles({0, 0, angle});
  for (auto& slot : control->btnWorldChanges) slot->object->SetLocalEulerAngles({0, 0, -angle});

  for (bool isFar : {std::abs(delta.y) >= kMost, std::abs(angle) >= change_angle}) {
    const int32 target = DifficultFixed(static_cast<int32>(mWorldTreeType) + (up ? 1 : -1));
    if (isFar && DiffWorldUnlock(target)) WorldChange(target, up);
  }
}

void WorldTreeRewardScreen::OnPressWorldChange(bool pressed) {
  // Only letting go decides; the drag itself has moved the dial so far.
  if (pressed) return;
  constexpr float kEnough = 22.5f;
  const float angle = DialAngle();
  const bool toNext = angle < 0;
  const int32 target = DifficultFixed(static_cast<int32>(mWorldTreeType) + (toNext ? 1 : -1));
  // About 70 percent of a step is enough to go on to an open world. Anything less, or a locked
  // world, falls through to the swing back.
  if (std::abs(angle) >= kEnough && DiffWorldUnlock(target)) return WorldChange(target, toNext);

  const float seconds = SecondsFrom(angle);
  Fade(toNext ? kBefore : kFirst, toNext ? 1 : 0, seconds);
  Fade(toNext ? kLast : kNext, toNext ? 0 : 1, seconds);
  TurnSlots(angle, 0, seconds);
  // The end slots are still visible during the swing back, so they are hidden when it is over. The
  // timer does not belong to the control, which may be gone by then.
  TimerBehaviour::Instance()->StartTimer(seconds, 0, 0, nullptr,
                                         Action<>(this,
                                                  [this] {
                                                    if (control) SetWorldChangeBtnShow(false);
                                                  }),
                                         true, "TimerBehavior");
}
