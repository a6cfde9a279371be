#pragma once
#include <array>

#include "features/soulcores/SoulCoreItemControl.h"
#include "features/soulcores/SoulCorePanelType.h"

struct SoulCoreItemVo;
enum class SoulCoreBagShowType : int32;

// The core that a list has selected; id 0: none.
struct SelectSoulCoreItem {
  int32 rowIndex = 0, colIndex = 0, id = 0;
  SoulCorepBagPanelType type{};
};

// A soul core in a cell: of the bag, of a way to grow, or of the list for a skill.
class SoulCoreBagItem : public Component {
 public:
  static inline SelectSoulCoreItem s_SelectBagItem;
  static void SetSelect(Handle<SoulCoreBagItem> item);  // absent: none

  Handle<SoulCoreItemControl> mControl;
  int32 rowIndex = 0, colIndex = 0;  // from 1; below that its owner handles the clicks
  Shared<SoulCoreItemVo> mBagItemVo;
  int32 mBagItemId = 0;  // 0: an empty cell
  SoulCorepBagPanelType bagPanelType{};
  bool IsEquip() const { return isEquip_; }  // it is on a skill

  void UpdateSoulCoreItem(SoulCoreBagShowType showType, SoulCorepBagPanelType panelType);  // by its place
  virtual void UpdateSoulCoreItem(Shared<SoulCoreItemVo> core);
  virtual void OnClickSoulCoreItem(Handle<SceneObject> btn);  // absent: no player did
  void ShowCultivateSelect(bool isShown);
  void ShowProtected(bool isShown);

  void Start() override;

  // ---- A soul core anywhere else
  static void SetSoulCoreIcon(Handle<TextureWidget> icon, const std::string& iconRes);
  static void SetSoulCoreShow(Handle<Sprite> background, Handle<TextureWidget> icon, int32 soulCoreId);
  static bool CanAdvanced(const SoulCoreItemVo& core);

 protected:
  void SetPress();  // its details, after a long press

 private:
  enum Mark { Equipped, Protected, RedPoint, Chosen, Cherished, CanFetter, CanSoulSkill, kMarks };
  void SetMark(Mark mark, bool isShown);
  Handle<SceneObject> CopyFrom(Mark mark) const;
  void ShowIsCherish(bool isCherish);
  void ShowRedPoint();
  void OnHideNew();
  void OnPress(bool isPressed);
  void OnLongPress();

  bool isEquip_ = false, canAdvanced_ = false, isLoading_ = false;
  std::array<Handle<SceneObject>, kMarks> marks_;
};
