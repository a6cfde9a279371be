/*
 * Runs one offer of draws: Init fills it from its table row and binds the buttons for a single and
 * a multiple draw. UpdateDrawOneState takes the seconds to wait and leads the single draw through
 * Cost to Free by a routine, or straight to FreeOver. DrawOne turns that state and the currency
 * into the kind of request it sends, so the state decides whether a click is free.
 */
#include "core/ExUIEvent.h"
#include "core/TimeUtil.h"
#include "cs/cs_draw.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_draw_activity.pb.h"
#include "data/data_ghost_god_base.pb.h"
#include "features/draws/DrawCardScreenControl.h"
#include "features/skills/ghostgods/GhostGodShowComponent.h"
#include "net/send/Draws.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;

Ptr<Data::DrawActivity> DrawCardActivity::Row() const {
  auto& rows = DataManager::Instance()->DrawActivityList();
  // Types count from 1 and rows from 0. A type of 0 wraps to the largest size_t, fails the size
  // check and gives null, just as one past the end does.
  const auto place = static_cast<size_t>(type) - 1;
  return place < rows.size() ? rows[place] : nullptr;
}

void DrawCardActivity::Init(DrawCardActivityEnum which) {
  type = which;
  BindClick(btn_getOne, On<&DrawCardActivity::DrawOne>(this));
  BindClick(btn_getTen, On<&DrawCardActivity::DrawTen>(this));
  Show(lbl_coolTime, false);
  auto row = Row();
  if (!row) return;
  SetTxt(lbl_drawName, GetUIText(row->cost_name()));
  SetTxt(lbl_drawAdvDes, GetUIText(row->cost_adv()));
  if (auto ghost = DataManager::Instance()->GetGhostGodInfo(row->ghost_id()))
    GhostGodShowComponent::SetGhostGodPic(sp_showCard, ghost->head_icon());
  SetTxt(lbl_getOneCost, row->one_cost());
  SetTxt(lbl_getTenCost, row->tec_cost());
  Show(lbl_leftCount, row->free_count() != 0);
  for (auto& sprite : {sp_getOne, sp_getTen})
    if (sprite) sprite->spriteName = row->type() == 1 ? "pic_tyzjm_jb" : "pic_tyzjm_zs";
  Show(sp_getTenDiscount, row->one_cost() != row->tec_cost());
}

void DrawCardActivity::SetDrawOneState(DrawOneState state) {
  // The same state again changes nothing. A countdown begun anew while already in Cost therefore
  // gets its text from CountDown.
  if (std::exchange(mDrawOneState, state) == state) return;
  const bool isCost = state == DrawOneState::Cost;
  SetTxt(lbl_getOne, GetUIText(state == DrawOneState::Free ? "uiDrawFree" : "uiDrawSummon"));
  SetTxt(lbl_coolTime, isCost ? TimeUtil::GetStringBySecond(static_cast<int32>(mCoolSecond), ":") : "");
  Show(lbl_coolTime, isCost);
}

// Starts the countdown to the next free draw anew.
void DrawCardActivity::UpdateDrawOneState(int64 freeSeconds, bool hasFreeTime) {
  // The old routine must stop first: two of them would both take seconds off the shared
  // mCoolSecond, and the wait would end too soon.
  StopRoutine(countDown_);
  if (!hasFreeTime) return SetDrawOneState(DrawOneState::FreeOver);
  mCoolSecond = freeSeconds;
  countDown_ = StartRoutine(CountDown());
}
Routine DrawCardActivity::CountDown() {
  if (mCoolSecond >= 1) SetDrawOneState(DrawOneState::Cost);
  // With 3 seconds left it shows 3, 2 and 1 and becomes Free after the third wait. With 0 it skips
  // the loop and is Free at once.
  while (mCoolSecond >= 1) {
    SetTxt(lbl_coolTime, TimeUtil::GetStringBySecond(static_cast<int32>(mCoolSecond), ":"));
    AWAIT(Seconds(1));
    mCoolSecond--;
  }
  SetDrawOneState(DrawOneState::Free);
}
void DrawCardActivity::RestartFree() {
  if (auto row = Row()) UpdateDrawOneState(row->interval(), true);
}

void DrawCardActivity::UpdateDrawOneCount(int32 leftDraw) {
  mLeftFreeCount = leftDraw;
  auto row = Row();
  // 2 left of 5 reads 2/5; without a row the second number is 0.
  SetTxt(lbl_leftCount, std::to_string(leftDraw) + "/" + std::to_string(row ? row->free_count() : 0));
}

void DrawCardActivity::DrawOne() {
  // Cost and FreeOver both pay; only Free asks for the free kind.
  const bool isFree = mDrawOneState == DrawOneState::Free, isGold = type == DrawCardActivityEnum::Gold;
  // Stored before the request goes out, so it is in place when an answer comes.
  DrawCardScreen::mCurrentOptActivity = Handle<DrawCardActivity>(this);
  CClientSendMessage::SendDrawCardReq(isFree   ? isGold ? DCM_FreeDrawCardByGold : DCM_FreeDrawCardByDiamond
                                      : isGold ? DCM_NomalDrawCardByGold
                                               : DCM_NomalDrawCardByDiamond);
}
void DrawCardActivity::DrawTen() {
  DrawCardScreen::mCurrentOptActivity = Handle<DrawCardActivity>(this);
  CClientSendMessage::SendDrawCardReq(type == DrawCardActivityEnum::Gold ? DCM_MultiDrawCardByGold
                                                                         : DCM_MultiDrawCardByDiamond);
}

void DrawCardActivity::Fields(FieldList& f) {
  f("lbl_drawName", lbl_drawName, Optional)("lbl_drawAdvDes", lbl_drawAdvDes, Optional);
  f("lbl_coolTime", lbl_coolTime, Optional)("lbl_leftCount", lbl_leftCount, Optional);
  f("lbl_getOne", lbl_getOne, Optional)("lbl_getOneCost", lbl_getOneCost, Optional);
  f("lbl_getTenCost", lbl_getTenCost, Optional)("sp_showCard", sp_showCard, Optional);
  f("sp_getOne", sp_getOne, Optional)("sp_getTen", sp_getTen, Optional);
  f("sp_getTenDiscount", sp_getTenDiscount, Optional)("btn_getOne", btn_getOne, Optional);
  f("btn_getTen", btn_getTen, Optional);
}
