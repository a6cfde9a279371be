/*
 * Builds a level's triggers from a binary file and opens or closes them when messages ask. LoadXML
 * makes a child for each trigger with its collider, senders and receivers; Start then gathers the
 * children that have colliders into triggerObjs_, where Open and SetOpen look for names.
 * ProcessEvent either switches the named triggers directly or first puts a question about the
 * player, such as what they own, and opens a trigger according to the answer.
 */
#include "level/XoqComplexTrigger.h"

#include "com/com_item.pb.h"
#include "core/TagManager.h"
#include "core/TransformExtension.h"
#include "core/ex/Parse.h"
#include "data/DataFiles.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Random.h"
#include "features/items/RoleBagItemVo.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerEvent.h"
#include "net/NetDataMgr.h"
#include "story/SensibilityEventManager.h"
#include "xml_data/data_XoqComplexTrigger.pb.h"

namespace {

void Place(SceneObject& object, const Data::TriggerTransform& place) {
  object.SetPosition({place.posx(), place.posy(), place.posz()});
  object.SetEulerAngles({place.rotx(), place.roty(), place.rotz()});
  object.localScale = {place.scalex(), place.scaley(), place.scalez()};
}

void AddSender(Handle<SceneObject> trigger, const Data::EventItem& item) {
  auto sender = trigger->Add<XoqTriggerEvent>();
  sender->eventName = item.eventname();
  sender->triggerOn = static_cast<XoqTriggerEventType>(item.eventtype());
  sender->action = static_cast<XoqTriggerActionType>(item.actiontype());
  sender->count = item.count();
  sender->delay = item.delay();
  for (auto& param : item.params())
    if (!param.empty()) sender->actionParams.push_back(param);
}

void LoadTrigger(Handle<SceneObject> set, const Data::TriggerItem& item) {
  auto trigger = SceneObject::Create(item.name(), set);
  Place(*trigger, item.itemtrans());
  XoqGameComplexUtil::AddCollider(trigger, item.collidertype());
  trigger->SetActive(item.active());
  for (auto& event : item.events()) AddSender(trigger, event);
  for (auto& channel : item.recievers()) XoqGameComplexUtil::AddTriggerReciever(trigger, channel);
}

bool OwnsAll(const std::string& ids) {
  for (auto& id : Split(ids, ','))
    if (!Store()->IsHaveItemOrEquip(Ex::ParseInt(id))) return false;
  return true;
}

bool HasStrengthened(int32 equipId, int32 level) {
  // One piece of that kind with the level or a higher one is enough. A piece without growth data
  // doesn't count, even when the level asked for is 0.
  for (auto& [uid, piece] : Store()->RoleBagEquips)
    if (piece->eData->id() == equipId && piece->eInfo->has_equip_grow_info() &&
        piece->eInfo->equip_grow_info().streng_level() >= level)
      return true;
  return false;
}

}  // namespace

void XoqComplexTrigger::Awake() {
  XoqGameComplexUtil::AddTriggerReciever(object, ConstComplexEvent::AllTriggersEvents);
}

void XoqComplexTrigger::LoadXML(const std::string& path) {
  xmlPath = path;
  const auto data = CommonUtil::LoadBin<Data::TriggerData>(path);
  Place(*object, data->triggertrans());
  // Children of an earlier load go first, so names from the old file can't be found beside the new
  // ones.
  TransformExtension::DestroyImmediateAllChild(object);
  for (auto& item : data->triggeritems()) Guard("trigger of a level", [&] { LoadTrigger(object, item); });
}

void XoqComplexTrigger::Start() {
  for (SceneObject* trigger : object->Children()) {
    auto collider = trigger->Get<Collider>();
    // A child without a collider stays out of the list, so messages can't open or close it by
    // name, though RepositionTrigger still finds it among the children.
    if (!collider) continue;
    // Makes it a zone that reports who enters instead of a wall, while the lines below keep it out
    // of raycasts and out of sight.
    collider->isTrigger = true;
    trigger->layer = TagManager::IgnoreRaycastLayer;
    if (auto renderer = trigger->Get<MeshRenderer>()) renderer->SetEnabled(false);
    triggerObjs_.push_back(collider);
  }
}

void XoqComplexTrigger::RepositionTrigger(const std::string& triggerName, Vector3 position) {
  for (SceneObject* trigger : object->Children())
    if (trigger->name == triggerName) return trigger->SetPosition(position);
}

void XoqComplexTrigger::Open(const std::string& name) {
  // Opens the first match only, whereas SetOpen switches each trigger whose name is in its list.
  // The handle is checked first because a trigger may have been destroyed since Start gathered it.
  for (auto& trigger : triggerObjs_)
    if (trigger && trigger->object->name == name) return trigger->object->SetActive(true);
}

void XoqComplexTrigger::SetOpen(const std::vector<std::string>& names, bool isOpen) {
  for (auto& trigger : triggerObjs_)
    if (trigger && Has(names, trigger->object->name)) trigger->object->SetActive(isOpen);
}

void XoqComplexTrigger::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) {
  // What follows from a question: one trigger opens if it is answered with yes, otherwise the next one, if there is
  // one.
  auto openOneOf = [&](bool isYes, size_t first) {
    // With args "17", "A", "B" and first 1, yes opens A and no opens B. If B is left out, no
    // points past the end and nothing opens.
    const size_t chosen = first + (isYes ? 0 : 1);
    if (chosen >= args.size()) return;
    if (action == XoqTriggerActionType::CheckOpenTrigger) {
      // Goes by the name chosen, before Open looks for it, so the progress counts even if no
      // trigger of that name is in the list.
      if (args[chosen] == "SHL_Ending") AchievementMangaer::UpdateProgressByType(ACHIEVEMENTKEY::SHL_Ending, 1, true);
      if (args[chosen] == "EST_Ending") AchievementMangaer::UpdateProgressByType(ACHIEVEMENTKEY::EST_Ending, 1, true);
    }
    Open(args[chosen]);
  };

  switch (action) {
    case XoqTriggerActionType::OpenTrigger:
    case XoqTriggerActionType::CloseTrigger: return SetOpen(args, action == XoqTriggerActionType::OpenTrigger);
    case XoqTriggerActionType::CheckOpenTrigger:
      if (args.size() >= 2)
        openOneOf(SensibilityEventManager::Instance()->CheckSensibilityCds(Ex::ParseInt(args[0])), 1);
      return;
    case XoqTriggerActionType::CheckJobOpenTrigger:
      // Unlike the other questions this one has no trigger for no: yes opens all the names after
      // the id, and no does nothing.
      if (args.size() >= 2 && SensibilityEventManager::Instance()->CheckRole_JobCds(Ex::ParseInt(args[0])))
        SetOpen({args.begin() + 1, args.end()}, true);
      return;
    case XoqTriggerActionType::CheckEquipOrItemOpenTrigger:
      // The first argument is itself a list of ids parted by commas; the triggers for yes and no
      // follow it.
      if (args.size() >= 2) openOneOf(OwnsAll(args[0]), 1);
      return;
    case XoqTriggerActionType::CheckEquipLevelOpenTrigger:
      // The question takes two arguments here, equipment and level, so the trigger for yes is at 2
      // and the one for no at 3.
      if (args.size() >= 3) openOneOf(HasStrengthened(Ex::ParseInt(args[0]), Ex::ParseInt(args[1])), 2);
      return;
    case XoqTriggerActionType::OpenOneTrigger:
      // Without names there would be nothing to draw from, hence the check first.
      if (!args.empty()) Open(args[static_cast<size_t>(Random::Range(0, static_cast<int32>(args.size())))]);
      return;
    default: return;
  }
}
