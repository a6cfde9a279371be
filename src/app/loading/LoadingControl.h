/*
 * Holds the widgets of the loading screen: the normal view with bar, tip and movie, and the versus
 * view with two fighters. It has no flow of its own; LoadingPanel sets UpdateInfo and drives
 * everything through these handles.
 */
#pragma once
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "story/MoviePlayerCtrl.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/DragObject.h"

class LoadingControl final : public UIControlBase {
 public:
  Handle<Sprite> progressBar, itemImage;
  Handle<Label> itemName, itemDescribe;
  Handle<MoviePlayerCtrl> MovieCtrl;
  Handle<SceneObject> MovieSkip;
  Handle<SceneObject> model;  // spins meanwhile
  Handle<SceneObject> loadBoardBg, loadingNormal, loadingPVP;

  // Before a duel
  Handle<SceneObject> startEff, RoleInfoPanel, goRoleParent, goEnemyParent;
  // These three are handed to the 3D models of both fighters, which thus share one camera and one
  // texture.
  Handle<DragObject> dragObject;
  Handle<Camera> camera3D;
  Handle<TextureWidget> texture3d;
  Handle<Sprite> heroHead, heroCamp, enemyHead, enemyCamp;
  Handle<Label> heroName, heroJob, enemyName, enemyJob;
  Handle<Tween> mainText;

  Action<> UpdateInfo;  // every frame

  void OnEnable() override;
  void Update() override { UpdateInfo(); }
  // Ties each handle to its name in the prefab. Those marked Optional may be absent, so
  // LoadingPanel tests MovieCtrl, MovieSkip, model and mainText before it uses them.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("progressBar", progressBar)("itemImage", itemImage)("itemName", itemName)("itemDescribe", itemDescribe);
    f("MovieCtrl", MovieCtrl, Optional)("MovieSkip", MovieSkip, Optional)("model", model, Optional);
    f("loadBoardBg", loadBoardBg)("loadingNormal", loadingNormal)("loadingPVP", loadingPVP)("startEff", startEff);
    f("RoleInfoPanel", RoleInfoPanel)("goRoleParent", goRoleParent)("goEnemyParent", goEnemyParent);
    f("dragObject", dragObject)("camera3D", camera3D, Optional)("texture3d", texture3d);
    f("heroHead", heroHead)("heroName", heroName)("heroJob", heroJob)("heroCamp", heroCamp);
    f("enemyHead", enemyHead)("enemyName", enemyName)("enemyJob", enemyJob)("enemyCamp", enemyCamp);
    f("mainText", mainText, Optional);
  }
};
