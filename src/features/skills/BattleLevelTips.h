#pragma once
#include <array>

#include "Forward.h"
#include "engine/ui/Widgets.h"

// A value with its name.
class BattleLevelItem final : public Component {
 public:
  void SetTitle(const std::string& title) { lbTitle->SetText(title); }
  void SetValue(const std::string& value) { lbValue->SetText(value); }
  void SetValue(const std::string& value, const std::string& title);
  void SetSelected(bool selected);
  void Fields(FieldList& f) override { f("lbTitle", lbTitle)("lbValue", lbValue)("goSelected", goSelected, Optional); }

 private:
  Handle<Label> lbTitle, lbValue;
  Handle<SceneObject> goSelected;
};

// Lines that grow in number as they are needed, with a sum below them.
class BattleLevelLines {
 public:
  void Show(size_t count, Handle<Arranger> list, Handle<BattleLevelItem> copyFrom, Handle<BattleLevelItem> total);
  BattleLevelItem& operator[](size_t i) { return *lines_.at(i); }

 private:
  std::vector<Handle<BattleLevelItem>> lines_;
};

enum class BattleLvType : int32 { None = -1, Level, Equip, Soulcore, Fashion };

// What one part of the strength is made of.
class BattleLevelDetails final : public Component {
 public:
  void InitLanguage();
  void ShowDetails(BattleLvType type, Shared<Proto::CS::OtherRoleInfoRes> role);  // absent: the player's own
  void Fields(FieldList& f) override;

 private:
  int32 ShowLevels(const Proto::Com::RoleInfo& role);
  int32 ShowEquips(std::vector<const Proto::Com::EquipInfo*> pieces, int32 job);
  int32 ShowCores(const std::vector<Shared<struct SoulCoreInfo>>& cores);
  void UpdateList(size_t count);

  Handle<Label> lbTitle;
  Handle<Grid> bLvItemGrid;
  Handle<BattleLevelItem> blvItem, totalBattleLv;
  BattleLevelLines lines_;
};

// The strength of a role and its parts.
class BattleLevelTips final : public Component {
 public:
  void Init();        // texts and buttons, once
  void UpdateInfo();  // of the own role
  void UpdateInfo(Shared<Proto::CS::OtherRoleInfoRes> role);
  void Fields(FieldList& f) override;

 private:
  void ShowParts(float level, float equips, float cores);
  bool Select(BattleLvType type);  // says whether details are open
  void Hide();

  Handle<Label> lbTitle;
  std::vector<Handle<BattleLevelItem>> blvItems;  // by BattleLvType
  Handle<BattleLevelItem> totalBattleLv;
  Handle<BattleLevelDetails> bLvDetalsPanel;
  Handle<SceneObject> btnLevelDetails, btnEquipDetails, btnSoulcoreDetails, btnFashionDetails, btnMask;
  Shared<Proto::CS::OtherRoleInfoRes> role_;  // absent for the own one
  BattleLvType selected_ = BattleLvType::None;
};
