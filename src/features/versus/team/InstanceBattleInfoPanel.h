#pragma once
#include <vector>

#include "engine/scene/Component.h"

class Grid;
class InstanceBattlePlayerInfoItem;
class SceneObject;

// Which member of a team battle has done how much damage. Filled once, while the room is still there.
class InstanceBattleInfoPanel final : public Component {
 public:
  void InitInfoPanel();
  void ShowPanel();
  void HidePanel();
  bool IsEmpty() const { return playerInfoList.empty(); }

  Handle<InstanceBattlePlayerInfoItem> playerInfoItemPrefab;
  Handle<Grid> grid;
  Handle<SceneObject> btnClose;
  void Fields(FieldList& f) override;

 private:
  void ShowTeamBattleInfo();
  std::vector<Handle<InstanceBattlePlayerInfoItem>> playerInfoList;
};
