#pragma once
#include "engine/scene/Component.h"

class ItemShowCompent;
class Sprite;

// Makes the icon of an item, which is on the same object, one for the rewards of a floor.
class InstanceRankItem final : public Component {
 public:
  Handle<Sprite> isFirstDrop;  // seen when it is only given the first time

  // Copies of this one. The icon's details open with a click.
  Handle<InstanceRankItem> CopyInstanceRankItem() const;
  Handle<InstanceRankItem> CopyInstanceRankItem(int32 id, int32 num, Handle<SceneObject> p, bool click, bool showName,
                                                bool _active) const;
  void SetIsFirstDrop(bool isFirst);
  void Fields(FieldList& f) override;
};
