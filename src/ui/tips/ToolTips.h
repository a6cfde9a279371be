#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "lang/Pointers.h"

class Atlas;
class ItemPathComponent;
class Label;
class Slider;
class Sprite;
class SpriteAnimation;
class TweenPlayer;
struct RoleBagItemVo;

// Stands beside a tapped icon, with an arrow from it and a copy of it.
class ToolTips : public Component {
 public:
  Handle<SceneObject> goEventMask;  // a tap on it closes
  Handle<SceneObject> Target;       // holds the copy of the icon
  Handle<Sprite> spIcon;
  Handle<SpriteAnimation> saQuality;
  Handle<TweenPlayer> LinkTween, ttobLinkTween;        // the arrow; the second for the trial's screen
  Vector3 dist = {0, 225, 0}, ttobDist = {265, 0, 0};  // from the icon to the panel
  virtual void OnClose();
  void Start() override;
  void Fields(FieldList& f) override;

 protected:
  void SetToolIcon(Handle<Atlas> atlas, const std::string& spName);
  void Place(Handle<SceneObject> icon);
};

class UIItemToolTips final : public ToolTips {
 public:
  Handle<Label> lbItemName, lbItemBaseDesc, lbItemDetailDesc, lbItemUseLevel, lbItemQuality;
  Handle<ItemPathComponent> itemPath;

  void ShowToolTips(Handle<Atlas> atlas, const std::string& spName, int32 dataId, Handle<SceneObject> trans,
                    bool showOutput, Action<> enterLevelCallback);
  void SetItemPathEnable(bool enabled);
  void OnClose() override;
  void Fields(FieldList& f) override;

 private:
  void SetDataId(int32 id);
};

class UIEquipTooltips final : public ToolTips {
 public:
  // One of the first two attributes.
  struct Attribute {
    Handle<Label> lbType, lbValue;
    Handle<Sprite> sp;
    Handle<Slider> slider;
  };
  Handle<Label> lbItemName, lbLevel, lbWearPosType, lbQuality, lbScrollNow, lbDesc, lbSellPrice;
  Attribute attributes[2];

  void ShowToolTips(Handle<Atlas> atlas, const std::string& spName, int32 dataId, Handle<SceneObject> trans,
                    Shared<RoleBagItemVo> equipVo);
  void Fields(FieldList& f) override;

 private:
  void SetDataId(int32 id, Shared<RoleBagItemVo> equipVo);
  void ShowAttributes(Shared<RoleBagItemVo> equipVo);
};
