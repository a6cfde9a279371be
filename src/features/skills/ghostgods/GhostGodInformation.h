#pragma once
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "lang/Pointers.h"

class GhostGodCard;
class GhostGodInformationControl;
class GhostGodItem;
class GhostGodScreen;

// All about one ghost god, and the disk on which the others wait. The one at the bottom is shown.
class GhostGodInformation final : public Component {
 public:
  Handle<GhostGodInformationControl> mControl;
  Handle<GhostGodScreen> ParentScreen;
  Shared<Proto::Com::GhoestGodBaseInfo> InstanceInfo;  // absent: the role lacks it
  Ptr<Data::GhostGodBase> TemplateInfo;

  void Start() override;
  void Update() override;
  void OnDisable() override { bMoving = isDragging_ = false; }  // a turn ends with the page
  void Refreash(Shared<Proto::Com::GhoestGodBaseInfo> instanceInfo);
  void Refreash(Ptr<Data::GhostGodBase> templateInfo);
  void DynamicRefreash(Shared<Proto::Com::GhoestGodBaseInfo> instanceInfo);  // it has reached another level

  void FollowBag();

  // ---- The disk
  std::vector<Handle<GhostGodItem>> gagItemList;
  Handle<GhostGodItem> curSelectGhost;
  static float RestingPlace(float angle);  // the nearest one

 private:
  void ShowAll();
  void initAttribute(int32 id, int32 level, bool showNextLevel);
  void ShowSkill(int32 id);
  float getHurt(int32 id, int32 level);
  void initMaterial();
  void refreashLevelUpButton();
  void OnLevelUpClicked();
  void PlayLevelUp();
  void OnClickClose();

  void UpdateGhostItemInfo();
  void initDisk();
  void LightSelected();
  Handle<GhostGodItem> GetSelectGhostGodItem() const;  // at the bottom
  void DragDisk();
  void dragDiskEnd();
  void OnClickArrow(float by);
  void SetDiskAngle(float target, Action<> callback);
  Routine TurnDisk(float target, Action<> callback);
  void SelectItemChage(Handle<GhostGodItem> item);

  Handle<GhostGodCard> curSelectCard;
  bool canLevelUp = false, isFullyGrown_ = false;
  int32 needCount = 0;
  bool bMoving = false, isDragging_ = false;
  Vector2 lastPos;  // of the pointer
};
