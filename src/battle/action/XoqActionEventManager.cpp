/*
 * Reads action files from XML and keeps the parsed result by file name as a template. LoadData
 * fills the dictionary of models, LoadActionItemData that of shared actions; both leave a name
 * that is already there alone. The Get methods hand out clones, because an event in play remembers
 * who acts, and they find nothing unless the matching Load came first.
 */
#include "battle/action/XoqActionEventManager.h"

#include "battle/action/ActionAttributes.h"
#include "battle/action/ActionEventReader.h"
#include "battle/action/PlayEventData.h"
#include "core/Logger.h"
#include "core/common/Parsing.h"
#include "data/DataFiles.h"

static void ReadPoints(const XmlNode& root, RoleActionData& data) {
  for (auto& element : root.Child("virtualPoint").Children()) {
    auto& point = data.virtualPointsData.emplace_back();
    ActionAttributes{element}
        .Get("name", point.name)
        .Get("parentTransformName", point.parentTransformName)
        .Get("deltaPos", point.deltaPos);
  }
  for (auto& element : root.Child("getHitArea").Children()) {
    auto& area = data.getHitAreasData.emplace_back();
    ActionAttributes{element}
        .Get("name", area.name)
        .Get("parentTransformName", area.parentTransformName)
        .Get("deltaPos", area.deltaPos)
        .Get("radius", area.radius);
  }
  // Stays last: a file without colliders leaves the whole function here.
  const XmlNode colliders = root.Child("colliderArea");
  if (!colliders) return;
  for (auto& element : colliders.Children()) {
    auto& area = data.colliderAreaData.emplace_back();
    ActionAttributes{element}
        .Get("name", area.name)
        .Get("parentTransformName", area.parentTransformName)
        .Get("deltaPos", area.deltaPos)
        .Get("radius", area.radius)
        .OrEmpty("areaType", area.areaType)
        .OrEmpty("area", area.area)
        .OrEmpty("angle", area.angle);
    area.IsDefaultCol = CommonUtil::Parse<bool>(element.Attribute("isDefaultCol", ""));
  }
}

// Builds the list of effects, each id followed by a comma. The cast is unchecked and rests on the
// test of eventType.
static void Preload(const ActionEventDataBase& event, std::string& effectIds) {
  if (event.eventType != ActionEventType::PLAY_EFFECT) return;
  const std::string id = std::to_string(static_cast<const ActionPlayEffectEventData&>(event).effectID);
  if (effectIds.find(id) == std::string::npos) effectIds += id + ",";
}

void XoqActionEventManager::LoadData(const std::string& fileName, const std::string& path) {
  // The name alone decides: a new path is ignored until ClearRoleActionData drops the entry.
  if (roleActionDataDic.contains(fileName)) return;
  XmlDocument document;
  CommonUtil::LoadXml(document, path);
  const XmlNode root = document.Root("actionEditor");
  if (!root) {
    Logger::Error(LoggerChannel::EDITOR_CHANNEL, "Action data can't be read: " + path);
    return;
  }
  RoleActionData data;
  // Replaces the default of 0.5 in any case; a value that can't be read counts as 0.
  data.beHittedRadius = XoqActionUtil::Parse<float>(root.Attribute("beHittedRadius", ""));
  ReadPoints(root, data);
  for (auto& action : root.Child("events").Children()) {
    auto events = MakeShared<ActionEventList>();
    for (auto& element : action.Children("actionEventItem")) {
      events->push_back(ReadActionEvent(element));
      Preload(*events->back(), data.preloadEffectids);
    }
    // Of two actions with one name the later wins, though the effects of both stay in the preload
    // list.
    data.ActionEvents[action.Attribute("name", "")] = events;
  }
  // Stored only when complete, so a file given up halfway leaves no entry and is read again at the
  // next call.
  roleActionDataDic[fileName] = std::move(data);
  Logger::Debug(LoggerChannel::EDITOR_CHANNEL, "Action data are loaded");
}

void XoqActionEventManager::LoadActionItemData(const std::string& fileName, const std::string& path) {
  if (roleActionItemDataDic_.contains(fileName)) return;
  XmlDocument document;
  CommonUtil::LoadXml(document, path);
  ActionEventList events;
  // These events belong to no action yet; LoadActionItem names it when it takes its copies. Their
  // effects don't enter preloadEffectids.
  for (auto& element : document.Root("ActionItem").Child("events").Children())
    events.push_back(ReadActionEvent(element));
  roleActionItemDataDic_[fileName] = std::move(events);
}

RoleActionData XoqActionEventManager::GetRoleActionData(const std::string& fileName) {
  const RoleActionData* data = roleActionDataDic.Find(fileName);
  return data ? data->Clone() : RoleActionData();
}

void XoqActionEventManager::GetActionItemData(const std::string& fileName, ActionEventList& result) {
  const ActionEventList* events = roleActionItemDataDic_.Find(fileName);
  if (!events) return;
  for (auto& event : *events) result.push_back(event->Clone());
}
