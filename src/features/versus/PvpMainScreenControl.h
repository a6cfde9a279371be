/*
 * Gathers the widgets that PvpMainScreen works with, so that the screen's logic reaches its layout
 * through one object. Both classes pair their handles with names in Fields, and the FieldList that
 * is passed in receives these pairs one after the other. Apart from filling a reward item, nothing
 * here acts by itself: what is shown, hidden or clicked is decided by the screen. A new widget
 * needs two entries, the handle and its line in Fields, as the list learns of a handle only there.
 */
#pragma once
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/city/MainCityPushPop.h"
#include "features/versus/PvpHistoryPanel.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/DragObject.h"

// What a rank gives.
class PVPRankRewardItem final : public Component {
 public:
  Handle<Label> rankLevelName, itemCount;
  Handle<Sprite> itemBG;
  void Init(int32 rankID, int32 count, const AtlasSprite& picture);
  // Names just its own handles and passes nothing on to Component, unlike the panel below, which
  // extends the list of its base.
  void Fields(FieldList& f) override { f("rankLevelName", rankLevelName)("itemCount", itemCount)("itemBG", itemBG); }
};

class PvpMainScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> BtnClose, BtnCreateRoom, btnFindRoom, btnHistory, btnChat;

  // The hero and what he has done
  Handle<SceneObject> goRoleParent;
  // Camera, texture and drag object make up one set for the hero. The clothes have a second set
  // further down, matching the two role models that the screen keeps, so one can be turned or
  // hidden without touching the other.
  Handle<Camera> camera3D;
  Handle<TextureWidget> texture3d;
  Handle<DragObject> dragObject;
  Handle<Label> lbTotalTimes, lbSuccessTimes, lbGetLikeTimes, lbJobSign, lbJobTimes, lbRewardTimes, lbRanknum;
  Handle<PvpHistoryPanel> historyPanel;

  // The search for an opponent
  Handle<SceneObject> BtnMatching, MatchingTips, BtnQuitMatching;
  Handle<Label> lbMatchingLoading, lbMatchingLoadingTime;

  // Rewards of ranks, and the clothes among them
  Handle<MainCityPushPop> pvpRewardsPushPops;
  Handle<SceneObject> RewardWindows, RewardMask, RewardEffect, close;
  Handle<Sprite> Rewardsprite;
  Handle<Toggle> DontShowWindow;
  Handle<PVPRankRewardItem> _rewarditem;
  Handle<Grid> _rewardGrid;
  Handle<SceneObject> FashionDetailsBtn, FashionDetailsPanel, _fashionRoleParent;
  Handle<Camera> _fashionCamera3D;
  Handle<TextureWidget> _fashionTexture3d;
  Handle<DragObject> _fashionDragObject;
  Handle<SceneObject> closeShowDetailsBtn, leftChangeFashionBtn, rightChangeFashionBtn;

  Handle<Sprite2D> BG;
  Handle<SpriteAsset> bgTexture;

  void Fields(FieldList& f) override {
    // The base adds its own handles first; without this call they would be missing from the list.
    UIControlBase::Fields(f);
    f("BtnClose", BtnClose)("BtnCreateRoom", BtnCreateRoom)("btnFindRoom", btnFindRoom)("btnHistory", btnHistory);
    f("btnChat", btnChat)("goRoleParent", goRoleParent)("camera3D", camera3D)("texture3d", texture3d);
    f("dragObject", dragObject)("lbTotalTimes", lbTotalTimes)("lbSuccessTimes", lbSuccessTimes);
    f("lbGetLikeTimes", lbGetLikeTimes)("lbJobSign", lbJobSign)("lbJobTimes", lbJobTimes);
    f("lbRewardTimes", lbRewardTimes)("lbRanknum", lbRanknum)("historyPanel", historyPanel);
    f("BtnMatching", BtnMatching)("MatchingTips", MatchingTips)("BtnQuitMatching", BtnQuitMatching);
    f("lbMatchingLoading", lbMatchingLoading)("lbMatchingLoadingTime", lbMatchingLoadingTime);
    // Optional marks a handle that the layout may lack, here and for RewardEffect, BG and
    // bgTexture below. Code that uses one of these four has to check it first.
    f("pvpRewardsPushPops", pvpRewardsPushPops, Optional)("RewardWindows", RewardWindows)("RewardMask", RewardMask);
    f("RewardEffect", RewardEffect, Optional)("close", close)("Rewardsprite", Rewardsprite);
    f("DontShowWindow", DontShowWindow)("_rewarditem", _rewarditem)("_rewardGrid", _rewardGrid);
    f("FashionDetailsBtn", FashionDetailsBtn)("FashionDetailsPanel", FashionDetailsPanel);
    f("_fashionRoleParent", _fashionRoleParent)("_fashionCamera3D", _fashionCamera3D);
    f("_fashionTexture3d", _fashionTexture3d)("_fashionDragObject", _fashionDragObject);
    f("closeShowDetailsBtn", closeShowDetailsBtn)("leftChangeFashionBtn", leftChangeFashionBtn);
    f("rightChangeFashionBtn", rightChangeFashionBtn)("BG", BG, Optional)("bgTexture", bgTexture, Optional);
  }
};
