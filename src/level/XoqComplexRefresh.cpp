/*
 * Loads the numbered groups of spawn points and answers who stands where. LoadXML makes an object
 * for each group with its points as children; InitGroups later gathers them into a map by group
 * number, which GetGroupPos reads. Start picks the player's own point by the state of the game and
 * hands it to the logic around the level.
 */
#include "level/XoqComplexRefresh.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleLogicManager.h"
#include "core/TagManager.h"
#include "core/TransformExtension.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqLevelLogicInterface.h"
#include "net/NetDataMgr.h"

void XoqComplexRefresh::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = XoqGameComplexUtil::OpenFile(document, path, "complexRefresh");
  if (!root) return;
  TransformExtension::DestroyImmediateAllChild(object);
  for (auto& group : root.Children("group")) Guard("spawn group", [&] { LoadGroup(group); });
}

void XoqComplexRefresh::LoadGroup(const XmlNode& node) {
  const auto groupID = ParseNumber<int32>(node.Attribute("groupID"));
  // Checked before the group's object is made, so a group without a number leaves nothing behind.
  if (!groupID) Give("no number of a spawn group: " + node.Attribute("groupID"));
  auto group = SceneObject::Create(node.Attribute("name", ""), object);
  group->Add<XoqComplexRefreshGroup>()->groupID = *groupID;
  for (auto& place : node.Children("refreshPoint")) {
    auto point = SceneObject::Create("refreshPoint", group);
    point->SetPosition(XoqGameComplexUtil::Vector3FromString(place.Text()));
    point->SetForward(XoqGameComplexUtil::Vector3FromString(place.Attribute("forward", "")));
    // Without this attribute the point keeps the scale it was created with.
    if (const std::string scale = place.Attribute("localScale", ""); !scale.empty())
      point->localScale = XoqGameComplexUtil::Vector3FromString(scale);
  }
}

void XoqComplexRefresh::Start() {
  InitGroups();
  auto logic = XoqComplexLevelConfig::Instance()->levelLogicInterface;
  if (!logic) return;
  if (auto point = GetPlayerBornPos()) logic->SetPlayerBornPos(point);
}

// The first who asks may come before Start.
void XoqComplexRefresh::InitGroups() {
  // Runs once for each component, so the file must be loaded before the first question: groups
  // that come later don't get into the map.
  if (std::exchange(isGroupsInit_, true)) return;
  for (SceneObject* group : object->Children()) {
    // Each child must carry a XoqComplexRefreshGroup, as LoadGroup sees to. If two groups share a
    // number, the later one's points replace the earlier one's.
    auto& points = datas_[group->Get<XoqComplexRefreshGroup>()->groupID];
    points = {group->Children().begin(), group->Children().end()};
    for (auto& point : points) {
      point->tag = TagManager::RefreshPoint;
      point->layer = TagManager::RefreshPointLayer;
    }
  }
}

XoqComplexRefresh::Points XoqComplexRefresh::GetGroupPos(int32 groupID) {
  InitGroups();
  if (auto* points = datas_.Find(groupID)) return *points;
  XoqGameComplexUtil::LogError("No such groupID " + std::to_string(groupID));
  return {};
}

Handle<SceneObject> XoqComplexRefresh::GetPlayerBornPos() {
  const auto state = GameAppStateManager::GetCurrentWorldState();
  // In a duel, the side that isn't the server starts from group 2 and the other from the usual
  // group, so they don't begin in the same place.
  const bool isSecondInDuel = AppGlobal::isInPvp && state == GameAppState::BattlePVP && !AppGlobal::isServer();
  const auto points = GetGroupPos(isSecondInDuel ? 2 : PlayerBornPointGroupID);
  if (state == GameAppState::MainCity) {
    // The city needs both points, since the second is chosen when area 7 is active. With fewer
    // there is no answer, and Start then sets nothing.
    if (points.size() < 2) return nullptr;
    return points[Store()->AreaIsActive(7) ? 1 : 0];
  }
  // Must stay above the guild camp's line, which divides by the number of points.
  if (points.empty()) return nullptr;
  // With 4 points, role 10 gets points[2].
  if (state == GameAppState::GuildCamp) return points[Store()->roleId % points.size()];  // members come in side by side
  if (points.size() > 1 && DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_Active) {
    // More than an answer: in this kind of instance the call also moves the opponent's image, if
    // it is already there, to the second point.
    if (auto image = Store()->curImageInfo)
      if (auto opponent = BattleLogicManager::Instance()->GetTTOBImageEntity(image->roleinfo().id()))
        opponent->setPosition(points[1]);
    if (AppGlobal::isJustCliect()) return points[1];
  }
  return points[0];
}
