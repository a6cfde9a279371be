#pragma once
#include "engine/scene/Component.h"

class TextureWidget;

// A pool, on a card of the ring of draws.
class CardPoolItem final : public Component {
 public:
  Handle<TextureWidget> spSoulCoreIcon;
  Handle<SceneObject> redPoint;
  int32 poolId = 0;

  void Init(int32 poolId, int32 id);  // with the picture of that soul core; 0: a common one
  void Fields(FieldList& f) override;

 private:
  void RefreshRedPoint();
  int32 coreId_ = -1;
};
