#pragma once
#include <string>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

NAMED_ENUM(PlotHeadEffType, BrightHeadType, DarkHeadType, FlashRedType, FlashWhiteType, BossType, DeathType,
           AppearType);

// What happens to the picture of a speaker.
class PlotHeadEffect final : public Component {
 public:
  Handle<Sprite2D> TargetSprit;
  Handle<Sprite2D> SpHead1, SpHead2;  // the same picture, for its death and for flashes
  std::vector<Handle<Tween>> SplashWhiteTweens, AppearTweens;
  Handle<Animator> SpAnimator;
  std::string AnimBossAppearName, AnimDeathName, AnimGetItemName;

  void Play(PlotHeadEffType effect);
  void PlayGetItem();
  void Fields(FieldList& f) override;

 private:
  void Rest();
  void Shake();
  Routine After(float seconds, Action<> then);
};

// The picture behind everything. A new one replaces it in several ways.
NAMED_ENUM(PlotBgChangeType, Normal, Alpha, Dissolve, Blinds);
class PlotBgChangeEffect final : public Component {
 public:
  Handle<Sprite2D> ScreenBgNormal, ScreenBgBlinds;  // the present one and the next
  Handle<Animator> AniChangeBg;

  void ChangeScreenBg(const std::string& path, PlotBgChangeType changeType, Action<> loaded);
  void Fields(FieldList& f) override;

 private:
  void SetFront(const Handle<Sprite2D>& front);
};

// The card of something that the hero is given.
class PlotGetItem final : public Component {
 public:
  Handle<Label> lbName, lbDesc, lbCount;
  Handle<Sprite2D> sp2dItem;  // for pictures of their own,
  Handle<Sprite> spItem;      // and for icons

  void ShowGetItem(const std::string& name, const std::string& desc, const std::string& picture, int32 count);
  void CloseGetItem();
  void Fields(FieldList& f) override;

 private:
  void SlideIn();
};

// The widgets for one kind of row. Lists go by places of speakers.
class PlotDialogContorl final : public Component {
 public:
  std::vector<Handle<Sprite2D>> SpHead;
  std::vector<Handle<PlotHeadEffect>> HeadEffContorl;
  std::vector<Handle<Label>> NameLbls;
  Handle<Label> LbDialog;
  Handle<SceneObject> GoAppear;  // comes and goes with each row
  Handle<Sprite2D> SpGetItem;    // a gift that is handed over in front of all
  std::vector<Handle<Tween>> EnterTweens, ExitTweens;
  std::vector<Handle<Button>> BtnChoices;
  Handle<Grid> BtnChoicesGrid;
  Handle<SceneObject> GoNormalBg, GoSelfBg;  // behind the words of others, and of the hero
  std::vector<Handle<SceneObject>> Borders;
  Handle<SceneObject> goArrow;                              // there is more to come
  Handle<Sprite> spLeftLine, spRightLine, spNomeTitleLine;  // beside the names
  void Fields(FieldList& f) override;
};

class PlotDialogScreenContorl final : public UIControlBase {
 public:
  Handle<SceneObject> Mask;
  Handle<Button> BtnSkip, BtnSpeed, BtnNext;
  Handle<Label> lbBtnSkip;
  Handle<Sprite> MaskEffectSprite;  // flashes
  Handle<PlotBgChangeEffect> PlotBg;
  Handle<PlotGetItem> PlotItem;
  std::vector<Handle<PlotDialogContorl>> pdContorls;  // by the kind of the row
  void Fields(FieldList& f) override;
};
