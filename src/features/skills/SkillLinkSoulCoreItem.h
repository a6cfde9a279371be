#pragma once
#include <optional>

#include "engine/ui/Widgets.h"

class SkillSoulItem;
struct SoulCoreInfo;
struct SoulCoreLinkInfo;

// A socket for a soul core at a place of a skill link. The main one can be pulled onto another.
class SkillLinkSoulCoreItem final : public Component {
 public:
  static inline Handle<SkillLinkSoulCoreItem> s_SelectBagItem;  // the one in use
  // Pictures of a socket and of the line to it, by the quality of its core; 0: it is empty.
  static const char* FrameOf(int32 quality);
  static const char* LineOf(int32 quality);

  int32 skillLinkID = 0, skillPosID = 0;  // below 0: it stands outside of the links, for the chosen place
  int32 num = 0;                          // slot at the place, 0 the main one
  Shared<SoulCoreLinkInfo> soulcoreInfo;  // the core it shows, if any
  Shared<SoulCoreInfo> coreInfo() const { return coreInfo_; }

  void UpdateSoulCoreItem(int32 link, int32 place, int32 slot);
  void UpdateSoulCoreItem();
  void UpdateSoulCoreItem(Shared<SoulCoreLinkInfo> info);  // absent: it is empty
  void StandFor(SkillLinkSoulCoreItem& socket);            // of the chosen place
  void ShowChangeEffect(bool show);
  void DragCherishEff(bool drag);                            // into the panel in which things are dragged, or back
  Handle<SceneObject> LightObj() const { return lightObj; }  // shown while it is dragged, alone or with its place

  void Awake() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  static inline Handle<SkillLinkSoulCoreItem> itemDrag;  // the one that is pulled

  bool CanBeDragged() const { return skillLinkID >= 0 && num == 0; }
  void ShowIsCherish(bool isCherish);
  void ShowRedPoint();
  void OnClickSoulCoreItem();
  void ShowForChosenPlace();
  void OnDragSoulCoreItem(Handle<SceneObject> btn, bool press);
  void BeginDrag();
  void Drop();
  bool IsBelow(const SkillLinkSoulCoreItem& dragged) const;  // and changes cores with it

  Handle<TextureWidget> spSoulCoreIcon;
  Handle<Sprite> spQualityBg, line;  // the frame is its button
  Handle<SceneObject> spSoulCoreSelect, lightObj, iconAdd, redPoint;

  Shared<SoulCoreInfo> coreInfo_;
  Handle<SceneObject> spIsCherish_, goReplaceEff_;
  bool isCherish_ = false, isLoadingCherish_ = false;
  std::optional<Vector2> pressedAt_;  // pixels
  Color frameColor_;
  Handle<SceneObject> home_;
  Vector3 homePosition_;
};
