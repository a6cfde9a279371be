/*
 * Turns a level's script file into objects that wait for messages and answer them. LoadXML makes
 * one child for each item, and below it one inactive object for each triggerEvent node, holding
 * the senders written there. When a message of the item's kind arrives,
 * XoqComplexLevelTriggerParse compares its arguments with the item's Params or group names and
 * switches the fitting groups on, which sets their senders going. The item thus holds the
 * condition and its groups hold the answer.
 */
#include "level/XoqComplexLevelController.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/Logger.h"
#include "core/TransformExtension.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/rows/Levels.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerEvent.h"
#include "net/NetDataMgr.h"

using namespace XoqGameComplexUtil;

void XoqComplexLevelController::Awake() {
  for (auto* channel :
       {ConstComplexEvent::LevelEvents, ConstComplexEvent::HeroEvents, ConstComplexEvent::LevelControllerEvents,
        ConstComplexEvent::ComplexShakeEvents, ConstComplexEvent::SceneInteraction, ConstComplexEvent::LevelGuide})
    AddTriggerReciever(object, channel);
}

// ---- Its file

namespace {

// Level files give a value by its name or its number.
template <NamedEnum E>
E ParseValue(const std::string& text) {
  // The name is tried first and the number only after it. A text that is neither ends the loading
  // of the item it stands in.
  if (auto value = ParseEnum<E>(text)) return *value;
  auto number = ParseNumber<int32>(text);
  if (!number) Give("unknown in levels: " + text);
  return static_cast<E>(*number);
}

void FindGroups(const XmlNode& node, std::vector<XmlNode>& groups) {
  for (auto& child : node.Children()) {
    if (child.Name() == "triggerEvent") groups.push_back(child);
    // Goes on below a triggerEvent as well, so groups are found at every depth, in the order of
    // the file.
    FindGroups(child, groups);
  }
}

void AddSender(Handle<SceneObject> group, const XmlNode& node) {
  // Both numbers are read before the sender is added, so an event without them leaves no
  // half-filled sender behind.
  const auto count = ParseNumber<int32>(node.Attribute("count"));
  const auto delay = ParseNumber<float>(node.Attribute("delay"));
  if (!count || !delay) Give("an event of a level without count and delay");
  auto sender = group->Add<XoqTriggerEvent>();
  sender->eventName = node.Attribute("eventName", "");
  sender->triggerOn = ParseValue<XoqTriggerEventType>(node.Attribute("triggerOn"));
  sender->action = ParseValue<XoqTriggerActionType>(node.Attribute("action"));
  sender->count = *count;
  sender->delay = *delay;
  for (auto& param : node.Children()) sender->actionParams.push_back(param.Text());
}

}  // namespace

void XoqComplexLevelController::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "levelController");
  if (!root) return;
  // Comes after the file has been opened, so a file that can't be read leaves the old script in
  // place.
  TransformExtension::DestroyImmediateAllChild(object);
  for (auto& node : root.Children()) Guard("item of a level's script", [&] { LoadItem(node); });
}

void XoqComplexLevelController::LoadItem(const XmlNode& node) {
  // Read before the object is made: an item of unknown kind leaves no empty child.
  const auto action = ParseValue<XoqTriggerActionType>(node.Attribute("actionType"));
  auto item = SceneObject::Create(node.Attribute("name", ""), object);
  item->SetActive(Ex::ParseBool(node.Attribute("Active", "")));
  AddTriggerReciever(item, node.Attribute("eventName", ""));
  auto parse = item->Add<XoqComplexLevelTriggerParse>();
  parse->actionType = action;
  if (auto params = node.Child("Params"))
    for (auto& param : params.Children()) parse->Params.push_back(param.Attribute("value", ""));

  std::vector<XmlNode> groups;
  FindGroups(node, groups);
  for (auto& groupNode : groups) {
    auto group = SceneObject::Create(groupNode.Attribute("name", ""), item);
    // Off before its senders are added, so that loading alone sends nothing; they wait until
    // ProcessEvent switches the group on.
    group->SetActive(false);
    for (auto& event : groupNode.Children()) AddSender(group, event);
  }
}

// ---- Its items

std::vector<Handle<SceneObject>> XoqComplexLevelTriggerParse::Groups() const {
  return {object->Children().begin(), object->Children().end()};
}

void XoqComplexLevelTriggerParse::ActivateAll() {
  for (auto& group : Groups()) group->SetActive(true);
}

// What it sends when it is switched on, it sends again.
static void ReArm(Handle<SceneObject> group) {
  // Off comes first because a group that is still on from an earlier message would see no change.
  // ActivateAll has no such step and leaves groups that are on as they are.
  group->SetActive(false);
  group->SetActive(true);
}

void XoqComplexLevelTriggerParse::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) {
  if (action != actionType) return;
  const auto groups = Groups();
  // Stands before the look at the arguments because this kind depends on the player's values and
  // Params alone.
  if (action == XoqTriggerActionType::CheckGlobleValue) {
    if (HasGlobalValues()) ActivateAll();
    return;
  }
  if (!args.empty()) {
    const std::string& about = args[0];
    switch (action) {
      case XoqTriggerActionType::Level_Message_Recieve:
      case XoqTriggerActionType::SI_Open_Chest:
        // Here the group's name is the condition. Several groups of the same name are all
        // switched.
        for (auto& group : groups)
          if (group->name == about) ReArm(group);
        return;
      case XoqTriggerActionType::TombMonsterShow:
      case XoqTriggerActionType::TombMonsterDie:
      case XoqTriggerActionType::BellMonsterShow:
      case XoqTriggerActionType::BellMonsterDie:
      case XoqTriggerActionType::InvadesMonsterShow:
      case XoqTriggerActionType::InvadesMonsterDie:
        if (!Params.empty() && Params[0] == about) ActivateAll();
        return;
      case XoqTriggerActionType::LevelBattleFinish: return OnBattleFinish(about);
      case XoqTriggerActionType::SI_CampSelectFinish:
        // Groups count from 1 in the message: "2" takes groups[1]. "0" or a number beyond the last
        // group switches nothing.
        for (size_t i = 0; i < groups.size(); i++)
          if (std::to_string(i + 1) == about) return ReArm(groups[i]);
        return;
      case XoqTriggerActionType::SI_Choice_DeadAlive:
        // "1" takes the second group. Other answers take the first, and so does "1" when there is
        // just one group.
        if (!groups.empty()) ReArm(groups[about == "1" && groups.size() > 1 ? 1 : 0]);
        return;
      default: break;
    }
  }
  // Reached by kinds without a case above, and by messages without arguments even if their kind
  // has one.
  for (auto& group : groups) ReArm(group);
}

// Params say the how manieth battle of the level it must have been.
void XoqComplexLevelTriggerParse::OnBattleFinish(const std::string& battle) {
  const auto id = ParseNumber<int32>(battle);
  if (!id) return;
  auto row = DataManager::Instance()->GetLevelCfg(AppGlobal::nLevelID);
  if (!row)
    return Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "No row for level " + std::to_string(AppGlobal::nLevelID));
  // Stays -1 when the level's list doesn't hold the battle.
  int32 place = -1;
  if (auto store = Store(); store->IsChaosInstance) {
    place = store->ChaosBattleId;
  } else {
    const auto& battles = BattleIDArr(*row);
    const auto found = std::find(battles.begin(), battles.end(), *id);
    // Counted from 1, as in Params: with battles 301 and 305, the end of 305 gives place 2 and
    // fits an item whose first param is "2".
    if (found != battles.end()) place = static_cast<int32>(found - battles.begin()) + 1;
  }
  // An item without Params answers each battle's end, and a message with -1 switches the groups on
  // whatever Params say.
  if (Params.empty() || *id == -1 || Params[0] == std::to_string(place)) ActivateAll();
}

bool XoqComplexLevelTriggerParse::HasGlobalValues() const {
  for (auto& param : Params) {
    // A param is a key and the value it must have, parted by a comma: "door,open" holds when the
    // player's value for "door" is "open". One that fails decides against the whole item. Without
    // Params the answer is yes; with Params but no player it is no.
    const auto parts = Split(param, ',');
    auto player = AppGlobal::m_MainPlayer;
    const auto* value = player ? player->mGlobalStrValue.Find(parts[0]) : nullptr;
    if (parts.size() < 2 || !value || *value != parts[1]) return false;
  }
  return true;
}
