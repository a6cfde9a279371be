/*
 * Places invasion points and makes them vanish again. CreateInvadesByType loads the template of a
 * type, copies it below "Portal", fills in its InvadesPointCtrl and hands the copy to the
 * callback. From Start on the point obeys messages: hiding lets it dissolve and destroys it after
 * a delay, opening plays an effect that ends in its destruction. Messages for a single point are
 * matched by the object's name.
 */
#include "features/chapters/InvadesPointCtrl.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "app/GameRunner.h"
#include "battle/flow/BattleSceneManager.h"
#include "content/ResourceManager.h"
#include "core/common/SceneSearch.h"
#include "core/events/MSG_Invades.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "fx/EffectManager.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<MSG_Invades>;
static constexpr const char* kDissolve = "_DissolveProgress";

void InvadesPointCtrl::Fields(FieldList& f) {
  f("HideEffObject", HideEffObject, Optional)("animator", animator, Optional);
}

void InvadesPointCtrl::CreateInvadesByType(const InvadesPoint& point) {
  static const Map<int32, std::string> templates = {{1, "arts/effect/3d_prefeb/$common/Bell_common_eff"},
                                                    {2, "arts/effect/3d_prefeb/$common/Tomb_Common_eff"},
                                                    {3, "arts/effect/3d_prefeb/$invades/Point_Invades_eff"},
                                                    {4, "arts/effect/3d_prefeb/$common/Tomb_Common_eff"}};
  auto* path = templates.Find(point.type);
  if (!path) return Console::Error("No invasion point is of the type " + std::to_string(point.type));
  // The point is captured by value, because loading may end after the caller's own struct has
  // gone.
  auto put = [point](Shared<ResLoadParams>, Handle<Object> loaded) {
    auto asset = loaded.As<SceneObject>();
    if (!asset) return;
    // Only a grave can be of the abyss, and it stands twice as large: a scale of 1.5 becomes 3.
    const bool isAbyss = point.isAbyss && point.type == 2;
    auto parent = CommonUtil::Find("Portal");
    auto place = asset->Copy(parent ? parent : SceneObject::Create("Portal"));
    // Start subscribes under this name, so it has to be set before that runs.
    place->name = point.name;
    place->SetPosition(point.position);
    place->localScale = Vector3::one * (point.scale * (isAbyss ? 2 : 1));
    place->SetActive(true);
    if (auto control = place->Get<InvadesPointCtrl>()) {
      control->type = point.type;
      control->refreshid = point.refreshId;
      control->MonsterRefreshID = point.monsterRefreshId;
      control->TriggerName = point.triggerName;
      control->isAbyssGrave = isAbyss;
    } else {
      Console::Error("The template of an invasion point has no InvadesPointCtrl: " + place->name);
    }
    // Called last, so the callback finds the fields filled in; it also runs when the template had
    // no control.
    point.created(place);
  };
  ResourceManager::Instance()->LoadResource(*path, {BattleSceneManager::Instance(), put});
}

void InvadesPointCtrl::Start() {
  for (auto& renderer : object->GetAllBelow<Renderer>(true))
    for (auto& material : renderer->OwnMaterials())
      if (material && material->HasProperty(kDissolve)) materials_.push_back(material);
  // process_ begins at -1, so this 0 counts as a change and reaches the materials gathered above.
  SetProcess(0);
  Bus::AddListener(MSG_Invades::Msg_HideAllInvades, On<&InvadesPointCtrl::OnHide>(this));
  Bus::AddListener(MSG_Invades::Msg_HideOneInvades, object->name, On<&InvadesPointCtrl::OnHide>(this), true);
  Bus::AddListener(MSG_Invades::Msg_OpenInvades, object->name, On<&InvadesPointCtrl::OnOpen>(this), true);
}

void InvadesPointCtrl::SetProcess(int32 percent) {
  percent = std::clamp(percent, 0, 100);
  // An unchanged value writes nothing. Otherwise 25 gives the materials 0.25, and 150 is first cut
  // to 100 and gives 1.
  if (std::exchange(process_, percent) == percent) return;
  for (auto& material : materials_)
    if (material) material->SetFloat(kDissolve, static_cast<float>(percent) / 100);
}

void InvadesPointCtrl::OnHide(const Message<MSG_Invades>&) {
  Show(HideEffObject, false);
  if (trigger) trigger->SetEnabled(false);
  if (animator) animator->SetEnabled(true);
  // The delay gives the animator, switched on just above, time to play.
  AppGlobal::mGameRunner->DelayInvoke(1, Action<>(object, [place = object] { Destroy(place); }));
  XoqEventManager::SendToLevel("AllTriggersEvents", XoqTriggerActionType::CloseTrigger);
}

void InvadesPointCtrl::OnOpen(const Message<MSG_Invades>&) {
  constexpr int32 kBell = 1, kBellEffect = 102366, kEffect = 102365;
  constexpr float kLife = 4;
  // The object is destroyed in the effect's callback and not here. A bell has an effect of its
  // own, the other types share one.
  EffectManager::Instance()->PlayEffectTransform(
      object, type == kBell ? kBellEffect : kEffect, Vector3::zero, kLife, false,
      Action<Handle<EffectPrefabCtrl>>(this, [this](Handle<EffectPrefabCtrl>) { Destroy(object); }));
}
