#pragma once
#include "features/items/ItemShowDetails.h"
#include "features/soulcores/SoulCoreItemControl.h"

struct SoulCoreItemVo;

// A soul core after a level: as it was before, then with the experience that the level has brought.
class SoulCoreResultItem final : public SoulCoreItemControl {
 public:
  Handle<Label> lbSoulCoreName, lbCurLevel;
  Handle<Sprite> spExpProgress;
  Handle<FillTween> twExpChange;  // on that bar
  void UpdateSoulCoreItem(Shared<SoulCoreItemVo> core);
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  Routine ShowExperience();
  void OnClickItem();
  Shared<SoulCoreItemVo> mBagItemVo;
  ItemShowDetails details_;
};
