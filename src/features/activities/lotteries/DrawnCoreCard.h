#pragma once
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"

class DrawEffectColorChange;
class DrawSpineAniShow;
class Grid;
class Label;
class Sprite;
class TweenPlayer;

// A soul core that has just been won, large, until the player closes it.
class DrawnCoreCard final : public Component {
 public:
  void ShowCore(Ptr<Data::Soulcore> row);
  bool IsShown() const;
  Action<> closed;

  Handle<TweenPlayer> tweenSoulCore;
  Handle<SceneObject> btnSoulcoreFinish, goSpr, goCherishEff, traSoulCoreSpineParent, goSpecialEff;
  Handle<Label> lbSoulCoreFirstName, lbSoulCoreLastName, lbSoulCoreEngName, lbSoulCoreType, lbSoulCoreLine;
  Handle<Grid> gridSoulCoreName;
  Handle<Sprite> spSoulCoreType, spSoulCoreQuality;
  Handle<DrawEffectColorChange> goNormalEff;
  Handle<DrawSpineAniShow> aniShow;
  std::vector<Handle<SceneObject>> roleBack_eff;  // by quality
  void OnEnable() override;
  void Fields(FieldList& f) override;

 private:
  void OnSpineLoad(Handle<SceneObject> figure, const Data::Soulcore& row);
  Routine PlayCardPicAni(int32 quality);
  void Close();
  int32 quality_ = 0;  // of the core that is shown
};
