#pragma once
#include <string>

#include "Forward.h"
#include "data/rows/Icons.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "features/items/ItemShowDetails.h"

class DiceLotteryPanel;
class ItemShowCompent;
class Label;
class Sprite;

// A prize of a lottery: a flat cell on the turntable, or a thing that stands on the ring of the dice lottery.
class LotteryItem final : public Component {
 public:
  // --- On the turntable
  void InitTL(Shared<Proto::CS::LotteryItemInfo> info, float zAngle);
  void UpdateRemainCount(const Proto::CS::LotteryItemInfo& info);
  void RemainCountMinus();
  void UpdateDrawTime(bool isShow);  // one more of this prize; or none so far
  void ShowDrawEff(Handle<SceneObject> goEff, bool isSpecial);
  void UpdateItemRotation(float turntableRotation);  // its words stay upright
  Shared<Proto::CS::LotteryItemInfo> GetItemInfo() const { return info; }

  // --- On the ring
  void Init(Shared<Proto::CS::LotteryItemInfo> info, float angleOffset);
  void UpdateRemainCount();
  void StartRotate(float duration);  // the thing looks at the player while the ring turns
  void UpdateSelectEff(Handle<SceneObject> eff);
  Handle<DiceLotteryPanel> diceLotteryPanel;
  Shared<Proto::CS::LotteryItemInfo> diceInfo;
  bool isRotate = false;

  Handle<ItemShowCompent> itemIcon;
  Handle<Label> lbRemainCount, lbDrawCount;
  Handle<Sprite> spQuality, spSoulcore, spIconBg;
  Handle<SceneObject> goMask, goNormalCountBg, goYellowCountBg, goRedCountBg;
  Handle<SceneObject> modelParent, effParent, diceParent;
  Handle<SceneObject> goRole;  // stands for a fashion in place of the hero's own figure
  void LateUpdate() override;
  void Fields(FieldList& f) override;

 private:
  void ShowLeft();
  bool ShowSoulCorePicture(int32 itemId);
  void ShowSoulCorePreview();
  void LoadReward();
  void LoadEquip(int32 id);
  void LoadSoulCore(Ptr<Data::Item> item);
  void ShowFashion();
  void AttachModel(const std::string& path, Vector3 position, Vector3 rotation, Vector3 scale);
  void TakeQualityEffect(Handle<SceneObject> effect);
  void TakeIconBoard(Handle<SceneObject> loaded);
  void FaceViewer();
  Routine Rotate(float duration);

  Shared<Proto::CS::LotteryItemInfo> info;
  int32 left_ = 0;  // below 0: without end
  int32 drawCount = 0, rewardId = 0, rewardCount = 0;
  ItemShowDetails details_;
  std::string rewardName;
  AtlasSprite iconInfo;
  bool isEquip = false, isSoulCore = false;
  Handle<SceneObject> goItemModel, board;
  Handle<Label> remainCount;
};
