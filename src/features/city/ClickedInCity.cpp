/*
 * Turns a click on the city into a walk to an NPC or, at the book, into a visit to the levels.
 * OnClick measures the NPCs and the book on the screen with WasClicked, gathers the hits by their
 * distance and follows the nearest. While the player is being led or the joystick is off, clicks
 * are ignored, except at the book when the guide points there.
 */
#include "features/city/ClickedInCity.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entity/player/EntityPlayerNPC.h"
#include "battle/unit/UnitNpcInfo.h"
#include "core/TagManager.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/ui/EventCamera.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/city/NpcCtrl.h"
#include "features/guide/GuideMgr.h"
#include "features/quests/QuestTrackScreen.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"
#include "ui/ScreenKeys.h"

// How far something upright that stands there is, if it was clicked. Right before the eye it isn't seen.
static std::optional<float> WasClicked(const SceneObject& thing, float height) {
  constexpr float kHalfWidth = 0.3f;  // of its height
  const auto camera = AppGlobal::MCamera();
  const Vector3 foot = camera->WorldToScreenPoint(thing.Position());
  const Vector3 head = camera->WorldToScreenPoint(thing.Position() + Vector3::up * height);
  const Vector2 click = EventCamera::LastEventPosition();
  const float hero = camera->WorldToScreenPoint(AppGlobal::m_MainPlayer->m_EntityGo->Position()).z;
  // With the foot at a height of 100 pixels and the head at 300, the click must lie between them
  // and less than 60 pixels to the side. Whatever is nearer than half the hero's distance doesn't
  // count.
  const bool isThere = foot.z > hero / 2 && click.y > foot.y && click.y < head.y &&
                       std::abs(click.x - foot.x) < kHalfWidth * (head.y - foot.y);
  if (!thing.ActiveInHierarchy() || !isThere) return std::nullopt;
  const Vector3 eye = camera->object->Position(), face = thing.Position() + Vector3::up * height;
  // The line goes to the top, not the foot, so somebody behind a low wall can still be clicked.
  if (Physics::Linecast(eye, face, TagManager::CameraDecLayerMask)) return std::nullopt;  // behind a house
  return foot.z;
}

void ClickedInCity::OnClick() {
  constexpr int32 kBook = 0;
  constexpr float kBookHeight = 1.4f;               // m
  if (EventCamera::CurrentTouch().id < -1) return;  // another button of the mouse
  if (!AppGlobal::MCamera() || !AppGlobal::m_MainPlayer || IsCityHidden()) return;
  // A map sorts by its key, so begin() is the nearest hit; of two at exactly the same distance the
  // later one stays.
  std::map<float, int32> clicked;  // the nearest first
  for (auto& [id, place] : NpcCtrl::npcidToGroupID)
    if (auto npc = AppGlobal::ActiveGameWrold->GetNpcByID(id).As<EntityPlayerNPC>(); npc && npc->CurNpcCtrl)
      if (auto far = WasClicked(*npc->CurNpcCtrl->object, npc->NpcInfo->Height())) clicked[*far] = id;
  if (auto city = MainCityTimeLineCtrl::Instance; city && city->Book_obj)
    if (auto stand = city->Book_obj->Find("stand"))
      if (auto far = WasClicked(*stand, kBookHeight)) clicked[*far] = kBook;
  if (clicked.empty()) return;
  const int32 id = clicked.begin()->second;
  const auto book = GameUIRoots::Get<MainCityScreen>()->control->btnInteract->object;
  // The guide marks the button for interaction, not the book itself, so that button stands for the
  // book here.
  const bool isLedThere = id == kBook && GuideMgr::Instance->Target() == book;
  if (!isLedThere && (ScreenKeys::IsLed() || !GameUIRoots::JoystickIsEnable())) return;
  id == kBook ? QuestTrackScreen::GoToLevels() : NpcCtrl::MoveToNPC(id, nullptr, true);
}
