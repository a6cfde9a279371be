/*
 * Runs the rules of a state and moves them to and from XML. Read builds the tree of scene objects,
 * and Init then gathers the rules below a state into its lists. From there on, each ItemUpdate
 * looks for a state to follow, carries out the items whose conditions hold, and last of all
 * reports the new state to the PlayerAIeditor. Conditions are asked against that same object,
 * which also carries out the deeds.
 */
#include "player/auto/AutoPlayRules.h"

#include "core/Xml.h"
#include "core/common/Parsing.h"
#include "player/auto/PlayerAIeditor.h"

static bool AllHold(const std::optional<CompareConditions>& conditions, PlayerAIeditor& mind) {
  // An absent list never holds, but an empty one always does. The first condition that fails ends
  // the search, so those behind it are not asked, which matters where asking has effects.
  return conditions &&
         std::ranges::all_of(*conditions, [&](auto& condition) { return condition->GetCompareReult(mind); });
}

bool NextEnterState::CanEnterNextState(PlayerAIeditor& mind) const { return AllHold(nextStateCondition, mind); }

void PlayerExcuteItem::ExcuteItem(PlayerAIeditor& mind) {
  // Tested before the conditions, so a used-up item no longer asks them. A limit of 0 forbids the
  // item, and 2 lets it run twice until Reset; attempts whose conditions fail are not counted.
  if (data.excuteMaxTimes >= 0 && data.curExcuteTimes >= data.excuteMaxTimes) return;
  if (!AllHold(compareConditions, mind)) return;
  data.curExcuteTimes++;
  mind.UpdateExcute(data);
}

void PlayerAIeditorItem::Init(Handle<PlayerAIeditor> aiEditor) {
  aieditor = aiEditor;
  // Read does not fill these lists. Before Init, ItemUpdate returns at once and Write finds no
  // rules to put out.
  nextEnterState = object->GetAllBelow<NextEnterState>(true);
  excuteItems = object->GetAllBelow<PlayerExcuteItem>(true);
}

void PlayerAIeditorItem::ItemUpdate() {
  if (!aieditor) return;
  // Chosen before the items run but reported after them, so the state being left still does its
  // deeds in this update, and they cannot sway the choice.
  const auto next = CheckNextState();
  ExcuteItems();
  if (next != PlayerStateType::NONE) aieditor->ExcuteStateEvent(next);
}

void PlayerAIeditorItem::ResetLastState() {
  for (auto& item : excuteItems) item->Reset();
}

PlayerStateType PlayerAIeditorItem::CheckNextState() const {
  // The order of the list is the priority. An entry that holds but names NONE ends the search as
  // well, and the state stays.
  for (auto& next : nextEnterState)
    if (next->CanEnterNextState(*aieditor)) return next->data.state;
  return PlayerStateType::NONE;
}

void PlayerAIeditorItem::ExcuteItems() {
  for (auto& item : excuteItems) item->ExcuteItem(*aieditor);
}

// ---- Files

static CompareConditions ReadConditions(const XmlNode& node, Handle<SceneObject> parent) {
  CompareConditions conditions;
  // Takes each child as a condition, whatever its element is called; the names that Write gives
  // them are not checked.
  for (auto& element : node.Children()) {
    auto condition = SceneObject::Create(element.Attribute("name", ""), parent)->Add<CompareContition>();
    condition->data = {CommonUtil::Parse<CompareType>(element.Attribute("compareType", "")),
                       CommonUtil::Parse<CompareMethodType>(element.Attribute("methodType", "")),
                       element.Attribute("compareValue", "")};
    conditions.push_back(condition);
  }
  return conditions;
}

static void WriteConditions(XmlNode node, const char* name, const std::optional<CompareConditions>& conditions) {
  for (auto& condition : conditions.value_or(CompareConditions())) {
    auto& data = condition->data;
    node.Add(name)
        .Set("name", condition->object->name)
        .Set("compareType", NameOf(data.compareType))
        .Set("methodType", NameOf(data.methodType))
        .Set("compareValue", data.compareValue);
  }
}

Handle<PlayerAIeditorItem> PlayerAIeditorItem::Read(const XmlNode& node, Handle<SceneObject> parent) {
  auto item = SceneObject::Create("state", parent)->Add<PlayerAIeditorItem>();
  item->data.state = CommonUtil::Parse<PlayerStateType>(node.Attribute("state", ""));
  for (auto& element : node.Children("nextEnterState")) {
    auto next = SceneObject::Create("nextEnterState", item->object)->Add<NextEnterState>();
    next->data.state = CommonUtil::Parse<PlayerStateType>(element.Attribute("state", ""));
    // Init is called even if no conditions were read; the list is then present but empty, and the
    // state may always follow.
    next->Init(ReadConditions(element, next->object));
  }
  for (auto& element : node.Children("excuteItem")) {
    auto deed = SceneObject::Create("excuteItem", item->object)->Add<PlayerExcuteItem>();
    deed->data.excuteType = CommonUtil::Parse<PlayerExcuteType>(element.Attribute("excuteType", ""));
    deed->data.param = element.Attribute("param", "");
    // Without the attribute the default of -1 stays, which means no limit.
    if (element.Has("excuteMaxTimes"))
      deed->data.excuteMaxTimes = CommonUtil::Parse<int32>(element.Attribute("excuteMaxTimes"));
    deed->Init(ReadConditions(element, deed->object));
  }
  return item;
}

void PlayerAIeditorItem::Write(XmlNode root) const {
  // Names of elements and attributes must match those Read looks up. The count of runs so far is
  // not written, so it starts at 0 after reading.
  XmlNode node = root.Add("stateItem").Set("state", NameOf(data.state));
  for (auto& next : nextEnterState)
    WriteConditions(node.Add("nextEnterState").Set("state", NameOf(next->data.state)), "nextStateCondition",
                    next->nextStateCondition);
  for (auto& deed : excuteItems) {
    XmlNode element = node.Add("excuteItem");
    element.Set("excuteType", NameOf(deed->data.excuteType))
        .Set("param", deed->data.param)
        .Set("excuteMaxTimes", std::to_string(deed->data.excuteMaxTimes));
    WriteConditions(element, "compareCondition", deed->compareConditions);
  }
}
