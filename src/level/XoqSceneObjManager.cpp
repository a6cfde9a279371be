/*
 * Reads a level's breakable objects from its file and answers the actions of one channel about
 * them. The list from the file is the source for both actions: one changes whether an object can
 * be hurt, the other hands a group to the level logic, which makes it part of the fight. The file
 * must therefore be loaded before these actions can have an effect.
 */
#include "level/XoqSceneObjManager.h"

#include "battle/entity/EntitySceneObj.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitSceneObjInfo.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqLevelLogicInterface.h"
#include "level/XoqTriggerActionType.h"

using namespace XoqGameComplexUtil;

void XoqSceneObjManager::Awake() { AddTriggerReciever(object, ConstComplexEvent::SceneObjEvents); }

void XoqSceneObjManager::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "SceneObj");
  if (!root) return;
  // Comes after the check of the root, so a wrong file leaves the former list in place.
  sceneObjs_.clear();
  for (auto& node : root.Children())
    Guard("object of a level", [&] {
      // Filled first and stored by the last step, so an entry that is given up halfway leaves
      // nothing in the list.
      XoqSceneObjData data;
      data.roleID = ToInt(FloatIn(node, "roleID"));
      data.sceneObjPath = TextIn(node, "sceneObjPath");
      data.animationStates = TextIn(node, "animationStates");
      data.isInVincible = BoolIn(node, "isInVincible");
      // Both group and hp may be missing: the object is then in group 0 and takes one hit.
      data.group = node.Child("group") ? Ex::ParseInt(TextIn(node, "group")) : 0;
      data.hp = node.Child("hp") ? Ex::ParseInt(TextIn(node, "hp")) : 1;
      sceneObjs_.emplace_back(TextIn(node, "name"), data);
    });
}

std::vector<XoqSceneObjData> XoqSceneObjManager::GetSceneObjDataByGroup(int32 group) const {
  std::vector<XoqSceneObjData> datas;
  for (auto& [name, data] : sceneObjs_)
    if (data.group == group) datas.push_back(data);
  return datas;
}

void XoqSceneObjManager::SetSODinvincible(const std::string& name, bool isInvincible) {
  for (auto& [itsName, data] : sceneObjs_) {
    if (itsName != name) continue;
    // Changed in the list as well as in the fight: objects of a group that is created later start
    // with this value, and the loop below reaches those already there.
    data.isInVincible = isInvincible;
    for (auto& entity : BattleLogicManager::Instance()->battleEntities)
      if (auto thing = entity.As<EntitySceneObj>(); thing && thing->m_EntityGo == CommonUtil::Find(data.sceneObjPath))
        thing->sceneObjInfo->IsInvincible = isInvincible;
    // Ends at the first entry of that name; others with the same name stay as they are.
    return;
  }
}

void XoqSceneObjManager::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) {
  switch (action) {
    case XoqTriggerActionType::SceneObj_InVincible_true:
    case XoqTriggerActionType::SceneObj_InVincible_false:
      if (args.empty()) LogError("SceneObjEvents must have one param");
      // Without names the loop does nothing, so the error above needs no return.
      for (auto& name : args) SetSODinvincible(name, action == XoqTriggerActionType::SceneObj_InVincible_true);
      return;
    case XoqTriggerActionType::SceneObj_AddObj:
      // Each word is a group of its own: "1" and "3" make two calls. A group that nobody has gives
      // an empty list.
      if (auto logic = XoqComplexLevelConfig::Instance()->levelLogicInterface)
        for (auto& group : args) logic->createSceneObjs(GetSceneObjDataByGroup(Ex::ParseInt(group)));
      return;
    default: return;
  }
}
