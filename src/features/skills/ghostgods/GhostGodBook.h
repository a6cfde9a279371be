#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class GhostGodBookControl;
class GhostGodCard;

// A ring of cards, those first that the role has.
class GhostGodBook final : public Component {
 public:
  Handle<GhostGodBookControl> mControl;
  std::vector<Handle<GhostGodCard>> mGhostList;

  void Start() override;
  void ResetPanelState();
  void BringToFront(int32 id);
  void OnSelectCardChange(Handle<GhostGodCard> card);
  void UpdateAttribute();
  void UpdateGhostItems();
  void FollowBag();
  Handle<GhostGodCard> GAGSeLectItem() const { return gagSeLectItem; }

 private:
  void ShowUsingCard();
  void OnClickGhostGodUse();
  void OnDragPanel(Vector2 delta);
  void OnPressPanel(bool pressed);
  Handle<GhostGodCard> gagSeLectItem;  // in front, or open on its own page
};
