/*
 * Holds the parts of the screen that draws for gold or diamonds: the offers, the two panels for
 * results, and the control through which DrawCardScreen reaches them. The screen passes the
 * server's figures to the offers and a reply to one of the panels, which calls back to the screen
 * for the talk and the effects.
 */
#pragma once
#include "com/com_drop_item.pb.h"
#include "engine/animation/Animation.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Widgets.h"
#include "features/draws/DrawCardScreen.h"
#include "ui/UIControlBase.h"

// An offer: cards for gold or for diamonds, now and then one for nothing.
class DrawCardActivity final : public Component {
 public:
  enum class DrawOneState { Free, Cost, FreeOver, None };
  // The screen reads this to choose between the gold and the diamond figures of a reply. The
  // starting 0 is neither, and would be given those for diamonds.
  DrawCardActivityEnum type{};
  Handle<Label> lbl_drawName, lbl_drawAdvDes, lbl_coolTime, lbl_leftCount, lbl_getOne, lbl_getOneCost, lbl_getTenCost;
  Handle<Sprite> sp_showCard, sp_getOne, sp_getTen, sp_getTenDiscount;
  Handle<SceneObject> btn_getOne, btn_getTen;

  void Init(DrawCardActivityEnum which);
  void UpdateDrawOneState(int64 freeSeconds, bool hasFreeTime);
  void UpdateDrawOneCount(int32 leftDraw);
  // Stops at 0: 1 becomes 0, and 0 stays 0.
  void ReduceDrawOneCount() { UpdateDrawOneCount(std::max(mLeftFreeCount - 1, 0)); }
  void RestartFree();  // one has just been taken
  DrawOneState State() const { return mDrawOneState; }
  void Fields(FieldList& f) override;

 private:
  Ptr<Data::DrawActivity> Row() const;
  void SetDrawOneState(DrawOneState state);
  Routine CountDown();
  void DrawOne();
  void DrawTen();
  DrawOneState mDrawOneState = DrawOneState::None;
  int32 mLeftFreeCount = 0;
  int64 mCoolSecond = 0;
  Handle<RoutineRun> countDown_;
};

// Shows what has come: one card, or ten.
class DrawCardResult final : public Component {
 public:
  // Set in the data, as both panels share this class. It decides the mode of DrawAgain, whether
  // the price is shown, and whether more than the first card is kept.
  bool isTen = false;
  Handle<SceneObject> go_card, go_item;  // of a ghost god, and of anything else
  Handle<Grid> gr_cardPos;
  Handle<SceneObject> btn_drawAgain, btn_back;
  Handle<Label> lbl_cost;
  Handle<Sprite> sp_cost, sp_discount;
  Handle<SceneObject> go_eff;
  std::vector<Handle<Animation>> anims;
  Handle<TweenPlayer> tweens;

  void ShowResult(DrawCardActivityEnum type, const Proto::CS::DrawCardRes& res);
  Routine PlayEffect();
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  // Takes the cards by value, because the routine runs on after the reply it was started with may
  // be gone.
  Routine TakeOut(std::vector<Proto::Com::InstanceDropItem> items);
  void AddCard(const Proto::Com::InstanceDropItem& item);
  void ShowButtons(bool on);
  void Back();
  void DrawAgain();
  // Kept from ShowResult, so that DrawAgain knows what to pay with.
  DrawCardActivityEnum type_{};
  // The cards on show. The next TakeOut destroys them before it adds its own.
  std::vector<Handle<SceneObject>> mItemList;
};

class DrawCardScreenControl final : public UIControlBase {
 public:
  Handle<DrawCardResult> oneCardResult, tenCardResult;
  Handle<Label> lbl_gold, lbl_diamond;
  Handle<SceneObject> btn_close;
  std::vector<Handle<DrawCardActivity>> drawActivity;  // gold first
  Handle<Animator> animNpc;
  std::vector<Handle<SceneObject>> goEffTake;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("oneCardResult", oneCardResult, Optional)("tenCardResult", tenCardResult, Optional)("lbl_gold", lbl_gold);
    f("lbl_diamond", lbl_diamond)("btn_close", btn_close)("drawActivity", drawActivity, 2);
    f("animNpc", animNpc, Optional)("goEffTake", goEffTake, Optional);
  }
};
