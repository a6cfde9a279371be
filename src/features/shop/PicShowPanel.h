#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/Cells.h"

class LoadImageController;
class PicShowPanel;

// One of the large pictures. Dragging it leads to the next one.
class PicShowItem final : public UIControlBase, public PointerEvents {
 public:
  Handle<TextureWidget> image;
  Handle<Label> lbTitle;    // until its picture has come
  Handle<Sprite> treasure;  // beside it
  Handle<PicShowPanel> psp;
  void OnDragStart() override { moveDir = 0; }
  bool OnDrag(Vector2 delta) override {
    moveDir = delta.x > 0 ? 1 : delta.x < 0 ? -1 : 0;
    return true;
  }
  void OnDragEnd() override;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("image", image)("lbTitle", lbTitle)("treasure", treasure);
  }

 private:
  int32 moveDir = 0;  // of the last movement
};

// Its small one below, with a name.
class PicThumbnail final : public UIControlBase {
 public:
  Handle<TextureWidget> imageShow;
  Handle<Label> lbName;
  Handle<Toggle> toggle;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("imageShow", imageShow)("lbName", lbName)("toggle", toggle);
  }
};

// Large pictures of what the shop recommends, one after the other. They come from the operator's picture service; those
// that it doesn't have look as they are laid out.
class PicShowPanel final : public UIControlBase {
 public:
  Handle<Grid> smallImageGrid, bigImageGrid, pointGrid;
  Handle<PicThumbnail> smallImage;  // to copy from
  Handle<PicShowItem> bigImage;
  Handle<Toggle> point;
  Handle<SceneObject> leftBtn, rightBtn;
  Handle<CenterOnChild> centerOn;

  void Init(Shared<Proto::CS::ResShopInfo> info);
  void GoLeft();
  void GoRight();
  int32 GetCurrentIndex() const { return curIndex; }

  void Update() override;
  void OnDestroy() override { DropLoads(); }
  void Fields(FieldList& f) override;

 private:
  void DropLoads();
  bool IsMoving() const { return playInterval - remainInterval < 0.5f; }  // the next press counts soon
  void MoveTo(int32 index);
  void Mark(int32 index);
  void OnCenter(Handle<SceneObject> picture);
  void LoadPicture(const std::string& path, Handle<PicShowItem> large, Handle<TextureWidget> small);

  static constexpr float playInterval = 5;  // s
  Shared<Proto::CS::ResShopInfo> info_;
  int32 count_ = 0, curIndex = 0;
  float remainInterval = playInterval;
  Cells<PicThumbnail> thumbnails_;
  Cells<PicShowItem> pictures_;
  Cells<Toggle> points_;
  std::vector<Handle<LoadImageController>> loads_;
};
