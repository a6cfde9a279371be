/*
 * Holds the handles of a lottery screen: the pedestals in a list, the buttons, the labels, the
 * reward effect and the parts of a tip. Each pedestal carries its own mark, name label, model root
 * and vanishing effect. The handles are listed in Fields under the names by which they are bound.
 * Apart from these, one component per prize moves a model during a draw and takes its effects
 * through a call instead of Fields.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// A pedestal.
class LotteryControl final : public Component {
 public:
  Handle<SceneObject> iconOwnMark, modelRoot, disappearEffect;
  Handle<Label> lblRoleName;
  void Fields(FieldList& f) override {
    f("iconOwnMark", iconOwnMark)("modelRoot", modelRoot)("disappearEffect", disappearEffect);
    f("lblRoleName", lblRoleName);
  }
};

// Moves the model of a prize during a draw.
class LotteryViewControl final : public Component {
 public:
  // This component lists nothing in Fields, so both handles stay empty until this call, which has
  // to come before a movement that uses them.
  void Init(Handle<SceneObject> effect, Handle<SceneObject> disappear) {
    effectDownFoot = effect;
    disappearEffect = disappear;
  }
  void StartRot();
  void Disappear(float delay, bool isHeard);
  void StopRot(float delay, Vector3 center, Action<> stopped);
  void Reset(Vector3 place, Action<> done);
  // Only the flag is cleared here. The timers keep their values, and a routine that is already
  // running isn't ended.
  void Stop() { isTurning = false; }
  void Update() override;

 private:
  Routine Vanish(float delay, bool isHeard);
  Routine Come(float delay, Vector3 center, Action<> stopped);
  Routine Move(Vector3 to, Action<> done);
  Handle<SceneObject> effectDownFoot, disappearEffect;  // the first goes along
  bool isTurning = false;
  float wait_ = 0, rotTimer = 0, rotSpeed = 0;  // s, s, turns a second
};

class ChestLotteryScreenControl final : public UIControlBase {
 public:
  Handle<Widget> btnMask;
  Handle<SceneObject> btnBack, btnHelp, btnPlus, btnLotteryJLJ, btnLotteryResult, lotteryRewardEffect, lotteryCenter;
  Handle<Label> lblLotteryJLJNum, lblLotteryJLJ, lblLotteryRole;
  Handle<Sprite> spTitle, spConsumeIcon;
  std::vector<Handle<LotteryControl>> modelRootLst;
  Handle<SceneObject> notEnoughTip, btnCloseTip, btnShop, btnTask, toastTip1, toastTip2;
  Handle<Label> lblTipTitle, lblTipContent, lblShop, lblTipContent1, lblTipContent2, lblTipContent3;
  void Fields(FieldList& f) override {
    // The base class lists its own handles first. Without this call they would be missing from the
    // list.
    UIControlBase::Fields(f);
    f("btnMask", btnMask)("btnBack", btnBack)("btnHelp", btnHelp)("btnPlus", btnPlus)("btnLotteryJLJ", btnLotteryJLJ);
    f("btnLotteryResult", btnLotteryResult)("lotteryRewardEffect", lotteryRewardEffect)("lotteryCenter", lotteryCenter);
    f("lblLotteryJLJNum", lblLotteryJLJNum)("lblLotteryJLJ", lblLotteryJLJ)("lblLotteryRole", lblLotteryRole);
    f("spTitle", spTitle)("spConsumeIcon", spConsumeIcon)("modelRootLst", modelRootLst);
    f("notEnoughTip", notEnoughTip)("btnCloseTip", btnCloseTip)("btnShop", btnShop)("toastTip1", toastTip1);
    f("btnTask", btnTask)("toastTip2", toastTip2)("lblTipTitle", lblTipTitle)("lblTipContent", lblTipContent)("lblShop",
                                                                                                              lblShop);
    f("lblTipContent1", lblTipContent1)("lblTipContent2", lblTipContent2)("lblTipContent3", lblTipContent3);
  }
};
