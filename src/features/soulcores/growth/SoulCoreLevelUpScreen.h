#pragma once
#include "features/soulcores/growth/SoulCoreUpItem.h"
#include "ui/Screen.h"
#include "ui/TittleBar.h"

enum class GrowUpType : int32 { SoulCore_LevelUp = 0, SoulCore_Breach, SoulCore_Advanced };

// Something that has grown, before and after.
class SoulCoreGrowUpItem final : public Component {
 public:
  Handle<Label> lbName, lbOldValue, lbNewValue;
  void Set(const std::string& name, const std::string& oldValue, const std::string& newValue);
  void Fields(FieldList& f) override { f("lbName", lbName)("lbOldValue", lbOldValue)("lbNewValue", lbNewValue); }
};

class SoulCoreLevelUpScreenControl final : public UIControlBase {
 public:
  Handle<Panel> panel;
  Handle<SceneObject> mask;
  Handle<Label> lbTitle, lbBtnContinue;
  Handle<SoulCoreUpItem> oldSoulCoreUpItem, newSoulCoreUpItem;
  Handle<Grid> soulCoreAttrGrid, soulCoreSkillGrid, soulCoreUnlockGrid;
  Handle<SoulCoreGrowUpItem> attrGrowItem, skillGrowItem;  // templates
  Handle<SoulCoreUnlockItem> unlockItem;
  void Fields(FieldList& f) override;
};

// What a soul core has gained: the store keeps how it was before.
class SoulCoreLevelUpScreen final : public Screen<SoulCoreLevelUpScreenControl> {
 public:
  static void SetGrowUpType(GrowUpType type, Handle<SceneObject> prevPanel);  // for the next time that it opens
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;

 private:
  void ShowAttributes();
  void ShowSkills();
  void ShowUnlocked();
  static inline GrowUpType growUpType{};
  Shared<SoulCoreItemVo> old_, new_;
  std::optional<CoverTitle> title_;  // its arrow would lead the page below back
};
