#pragma once
#include "lang/Map.h"
#include "level/XoqComplexBase.h"

class XmlNode;

// Marks the object of a group of spawn points, which are its children.
class XoqComplexRefreshGroup final : public Component {
 public:
  int32 groupID = 0;
};

// The spawn points of a level, in numbered groups: where heroes, monsters and traps come to stand.
class XoqComplexRefresh final : public XoqComplexBase {
 public:
  using Points = std::vector<Handle<SceneObject>>;

  static inline Handle<XoqComplexRefresh> instance;  // the latest
  int32 PlayerBornPointGroupID = 1;

  Points GetGroupPos(int32 groupID);  // empty, and an error, when there is none
  Handle<SceneObject> GetPlayerBornPos();

  void LoadXML(const std::string& path) override;
  void Awake() override { instance = this; }
  void Start() override;

 private:
  void LoadGroup(const XmlNode& group);
  void InitGroups();
  Map<int32, Points> datas_;
  bool isGroupsInit_ = false;
};
