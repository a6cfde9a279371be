/*
 * Ties a chest's widgets to the QuestChestData given to Init, and keeps that data for GetChestInfo
 * and for the claim.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

struct QuestChestData;

// A chest that today's activity opens.
class ChestInfoItem final : public UIControlBase {
 public:
  Handle<Sprite> spChest;
  Handle<SceneObject> btnNormal2, btnClaim, btnClaimed;  // still closed, to be had, empty
  Handle<SceneObject> goRedPoint;
  Handle<Label> lbChestValue;

  void Init(Shared<QuestChestData> info, int32 currentActVal);
  Shared<QuestChestData> GetChestInfo() const { return info_; }
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("spChest", spChest)("btnNormal2", btnNormal2)("btnClaim", btnClaim)("btnClaimed", btnClaimed);
    f("goRedPoint", goRedPoint)("lbChestValue", lbChestValue);
  }

 private:
  void Select();
  void Claim();
  void Glisten(bool on);
  Shared<QuestChestData> info_;
  // Empty until the effect has loaded.
  Handle<SceneObject> effect_;
  // The first is the state wanted now and may change often; the second stays true once the effect
  // has been requested.
  bool isGlistening_ = false, isEffectAsked_ = false;
};
