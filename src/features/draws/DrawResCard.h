#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Animator;
class DrawEffectColorChange;
class Grid;
class Label;
class PositionTween;
class Sprite;

// A soul core as a large card.
class DrawResCard final : public Component {
 public:
  // A tap opens the core alone; the panels are hidden meanwhile. Star level 0: as the core begins.
  void Init(Ptr<Data::Soulcore> core, int32 starLv, bool showTitleBar, const std::vector<Handle<SceneObject>>& panels);
  void SetPosition(Vector3 position, Vector3 now);  // slides there
  void StartAni();                                  // turns it over
  void SetColliderEnable(bool isEnable);            // taps wait for it
  void SetImageGray(bool setGray);
  void CanFetter(bool flag) { canfetter = flag; }
  void RefreshImage();
  static std::string GetsprName(int32 id);  // of its background

  Handle<Sprite> sprRole, sprQuality, sprCanFetter;  // the second shows its type
  Handle<Label> lbName;
  Handle<Grid> girdStats;
  Handle<DrawEffectColorChange> backEff_normal, fireEff_normal, shineEff_normal;
  Handle<PositionTween> tween;
  Handle<Animator> anitor;
  Handle<SceneObject> cherishParent;
  void Fields(FieldList& f) override;

 private:
  void LoadEffect(Handle<SceneObject>& kept, const char* name, Handle<DrawEffectColorChange> beside);
  void ShowEffects();
  void ShowStars(int32 level);
  void TakeStar(Handle<SceneObject> star, bool isBig);
  void ShowCherish(bool isCherish);
  void RestartSlide();
  void FitPictures();
  Routine Refresh();
  void OnClick();

  struct Stars {
    size_t wanted = 0;
    std::vector<Handle<SceneObject>> made;
  };
  Stars bigStars_, smallStars_;
  Handle<SceneObject> backEff_Spe, fireEff_Spe, fireEff_Goldern, cherishEff;
  int32 quality_ = 0, soulCoreId = 0;
  std::vector<Handle<SceneObject>> panelList;
  bool isShowTitleBar = false, canfetter = false, loadCherish = false;
};
