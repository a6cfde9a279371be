#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class DrawEffectColorChange;
class DrawSpineAniShow;

class DrawResControl final : public UIControlBase {
 public:
  Handle<SceneObject> processPanel, resultPanel;  // until the stone has burst, and from then on
  Handle<SceneObject> btnSkip, btnSkip1, btnSkipOne, btnInteraction, btnSure, btnAgain, btnGroup;

  // One core after another
  Handle<TweenPlayer> showPic;
  Handle<SceneObject> spr, spineParent, cherishParent, Spe_bomb;
  Handle<DrawEffectColorChange> Normal_bomb;
  std::vector<Handle<SceneObject>> roleBack_eff;  // by quality
  Handle<DrawSpineAniShow> SpineAni;
  Handle<Grid> labNameGrid;
  Handle<Label> lbTitle, lbName, lbEnName, lbSocoreType, labLine1;
  Handle<Sprite> sprType, spStar;

  // All of them, ten a page
  Handle<SceneObject> cardList, btnNextPage, btnPrePage;
  Handle<Grid> DrawGrid, pageGrid;
  Handle<Label> LabPiece, lbCurrency;
  Handle<Sprite> sprPiece, sprCurrency;
  void Fields(FieldList& f) override;
};
