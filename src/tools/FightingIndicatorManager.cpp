/*
 * Keeps an arrow for each registered entity and shows it at the border of the screen while that
 * entity is out of the camera's view. Start makes the root and asks for the template; until both
 * are there, Update leaves the entries waiting without an arrow. After that it drops the dead,
 * makes missing arrows and places the visible ones by the angle between the camera's right and the
 * way from the player to the entity.
 */
#include "tools/FightingIndicatorManager.h"

#include <cmath>

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitRoleInfo.h"
#include "content/ResourceManager.h"
#include "core/common/Geometry.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonControl.h"

static constexpr const char* kRoot = "IndicatorRoot";

void FightingIndicatorManager::Start() {
  if (auto top = GameUIRoots::Instance) {
    if (auto old = top->fixedLayout0->Find(kRoot)) Destroy(old);
    indicatorRoot = SceneObject::Create(kRoot, top->fixedLayout0);
    indicatorRoot->ResetLocalPose();
    indicatorRoot->localScale = Vector3::one * 0.93f;  // arrows are as wide as the rest
    indicatorRoot->layer = top->object->layer;
  }
  ResourceManager::Instance()->LoadResourceFromPreload(
      "arts/Prefab_Preload/$Other/fightingIndicator.prefab",
      Action<Shared<ResLoadParams>, Handle<Object>>(
          this, [this](auto, Handle<Object> loaded) { indicatorTemplate = loaded.As<SceneObject>(); }));
}

void FightingIndicatorManager::AddEntityIndicator(Handle<EntityBase> eb) { indicators.push_back({nullptr, eb}); }

void FightingIndicatorManager::Update() {
  if (!AppGlobal::m_MainPlayer || !AppGlobal::m_MainPlayer->m_EntityGo || !indicatorTemplate || !indicatorRoot) return;
  // The loop below uses eb without a test and relies on this having removed the entries whose
  // entity is gone.
  std::erase_if(indicators, [](auto& one) {
    if (one.eb && !one.eb->GetUnitInfo()->IsDie) return false;
    if (one.go) Destroy(one.go);
    return true;
  });
  // Neither over films and grips nor over his defeat.
  const bool isWanted = FightUICommonControl::EnableUI && !AppGlobal::m_MainPlayer->roleInfo->IsDie;
  constexpr double kSteady = 0.3;  // s: a blow that shakes the view doesn't let it blink
  constexpr float kWide = 16.0f / 9;
  // Stretches the border on screens narrower than 16:9: 1024 by 768 gives 1.33, so the upper edge
  // moves from 320 to about 427. Wider screens keep 1.
  const float high = std::max(1.0f, kWide * static_cast<float>(Display::height) / static_cast<float>(Display::width));
  for (auto& [go, eb, until] : indicators) {
    if (!go) {
      go = AddChild(indicatorRoot, indicatorTemplate);
      go->SetActive(false);
    }
    const bool isThere = static_cast<bool>(eb->m_EntityGo);
    // Each frame out of view moves the limit on: last outside at 10.0 s, the arrow stays until
    // 10.3 s.
    if (isThere && !CommonUtil::IsInCameraViewField(eb->GetPos() + Vector3::up * 2)) until = Time::time + kSteady;
    const bool isShown = isThere && Time::time < until && isWanted;
    if (go->ActiveSelf() != isShown) go->SetActive(isShown);
    if (!isShown) continue;
    const Vector3 toEnemy = (eb->GetPos() - AppGlobal::m_MainPlayer->GetPos()).Normalized();
    const float angle = CommonUtil::GetVectorAngle(toEnemy, AppGlobal::MainCamera()->Right());
    go->SetLocalEulerAngles({0, 0, angle});
    const Vector2 place = BorderPoint(angle);
    go->localPosition = {place.x, place.y * high, 0};
    Show(go->Find("strikes"), BattleLogicManager::IsInAttack(eb, ""));
  }
}

Vector2 FightingIndicatorManager::BorderPoint(float angle) {
  // The corner angles of the frame: atan(320 / 568) is about 29.4 degrees, and the other is 180
  // less that. Up to the first the point lies on the right edge, beyond the second on the left
  // one, between them on the top or bottom: 0 gives (568, 0), 45 gives (320, 320).
  constexpr float kWidth = 568, kHeight = 320, kCorner = 29.396055f, kOther = 150.60394f;
  auto tangent = [](float degrees) { return std::tan(degrees * 3.14159265f / 180); };
  const float size = std::abs(angle);
  // NaN fails the comparisons below and would end up in x.
  if (std::isnan(angle)) return {};
  if (size <= kCorner) return {kWidth, kWidth * tangent(angle)};
  if (size > kOther || angle == -kOther) return {-kWidth, -kWidth * tangent(angle)};
  const float y = angle > 0 ? kHeight : -kHeight;
  return {size == 90 ? 0 : y / tangent(angle), y};
}

void FightingIndicatorManager::OnDestroy() {
  auto top = GameUIRoots::Instance;
  if (!top || !top->fixedLayout0) return;
  if (auto root = top->fixedLayout0->Find(kRoot)) Destroy(root);
}
