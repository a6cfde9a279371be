#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "lang/Action.h"
#include "lang/Pointers.h"

class Label;
class Slider;
class Sprite;

// A ghost god outside of its own screen. Whatever widget is missing isn't shown.
class GhostGodShowComponent final : public Component {
 public:
  Handle<SceneObject> btn_icon, btn_get, sp_quality, sp_pos;
  Handle<Sprite> sp_head, sp_property;
  Handle<Label> lbl_name, lbl_level, lbl_chip;
  Handle<Slider> sli_chip;
  std::vector<Handle<SceneObject>> qualityEffs;  // from quality 1
  void Fields(FieldList& f) override;
  Action<Shared<Proto::Com::GhoestGodBaseInfo>> clickAction;  // both when its picture is touched
  Action<Ptr<Data::GhostGodBase>> clickBaseAction;

  void OnEnable() override;
  void SetInstanceInfo(Shared<Proto::Com::GhoestGodBaseInfo> info);  // one that the role has
  void SetTempletInfo(Ptr<Data::GhostGodBase> info);
  void ShowQuality(bool bVisible);
  void UpdateChipInfo();
  static void SetGhostGodPic(Handle<Sprite> sprite, const std::string& resPath);      // "atlas,sprite"
  static void SetGhostGodPicTemp(Handle<Sprite> sprite, const std::string& resPath);  // a sprite of ghost-god screens

 private:
  void UpdateInfo();
  void OnClickGhostGodItem();
  void OnClickGetGhostGod();
  Shared<Proto::Com::GhoestGodBaseInfo> instanceInfo;
  Ptr<Data::GhostGodBase> templetInfo;
};
