/*
 * Offers cards for gold or diamonds and shows what a draw brings. Opening the screen asks the
 * server for the free draws, and UpdateOneDrawState hands its answer to the offers. The reply to a
 * draw goes to UpdateDrawResult, which picks the panel for one card or for ten by the mode. There
 * ShowResult sets the price and starts TakeOut, which hides the offers, plays the talk and lays
 * out the cards. Back then shows the offers again, or DrawAgain asks for another paid draw.
 */
#include "features/draws/DrawCardScreen.h"

#include "com/com_role.pb.h"
#include "cs/cs_draw.pb.h"
#include "data/DataManager.h"
#include "data/data_draw_activity.pb.h"
#include "data/data_item.pb.h"
#include "features/draws/DrawCardScreenControl.h"
#include "features/items/ItemShowCompent.h"
#include "features/skills/ghostgods/GhostGodShowComponent.h"
#include "fx/effects/ChangeRenderQueue.h"
#include "net/NetDataMgr.h"
#include "net/send/Draws.h"
#include "ui/GameUIRoots.h"
#include "ui/widgets/Prices.h"

using namespace Proto::CS;
using Offer = DrawCardActivityEnum;

void DrawCardScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  CClientSendMessage::SendDrawCardInfoReq();
  auto& role = *Store()->RoleBaseInfo;
  control->lbl_diamond->object->GetOrAdd<CommonDiamandChangeListen>();
  control->lbl_gold->object->GetOrAdd<CommonGoldChangeListen>();
  SetTxt(control->lbl_diamond, role.diamond());
  SetTxt(control->lbl_gold, role.gold());
  BindClick(control->btn_close, On<&DrawCardScreen::OnClose>(this));
  // Numbers the offers by their place in the list: the first becomes 1, Gold, the second 2,
  // Diamond. Another order in the list would swap them.
  for (int32 type = 1; auto& offer : control->drawActivity) offer->Init(Offer{type++});
}

void DrawCardScreen::UpdateOneDrawState(const DrawCardInfoRes& res) {
  for (auto& offer : control->drawActivity) {
    const bool isGold = offer->type == Offer::Gold;
    const int32 left = isGold ? res.left_free_gold_count() : res.left_free_diamond_count();
    // Gold has a free time only while free draws are left, so a left of 0 passes false. Diamonds
    // pass true even then.
    offer->UpdateDrawOneState(isGold ? res.left_last_free_gold_time() : res.left_last_free_diamond_time(),
                              !isGold || left != 0);
    offer->UpdateDrawOneCount(left);
  }
}

void DrawCardScreen::UpdateDrawResult(const DrawCardRes& res) {
  const int32 mode = res.mode();
  // The comparisons below rest on the order of the modes: free ones first, multiple ones last,
  // gold odd and diamonds even.
  if (mode < DCM_FreeDrawCardByGold || mode > DCM_MultiDrawCardByDiamond) return;
  // A free draw is credited to the offer that was pressed last. Only gold lowers its count, but
  // both kinds start their wait anew.
  if (mode <= DCM_FreeDrawCardByDiamond && mCurrentOptActivity) {
    if (mode == DCM_FreeDrawCardByGold) mCurrentOptActivity->ReduceDrawOneCount();
    mCurrentOptActivity->RestartFree();
  }
  auto result = mode >= DCM_MultiDrawCardByGold ? control->tenCardResult : control->oneCardResult;
  if (result) result->ShowResult(mode % 2 ? Offer::Gold : Offer::Diamond, res);
}

float DrawCardScreen::PlayTakeOutCardAnimation() {
  if (!control->animNpc) return 0;
  control->animNpc->Play("talk");
  // Brings the animator up to date at once, so that Current finds the talk and not what played
  // before.
  control->animNpc->Evaluate(0);
  const auto state = control->animNpc->Current();
  return state.IsName("talk") ? state.length : 0;
}
void DrawCardScreen::ShowTakeOutCardEff(bool show) {
  for (auto& effect : control->goEffTake) Show(effect, show);
}
void DrawCardScreen::ShowDrawInfo(bool show) {
  for (auto& offer : control->drawActivity) Show(offer, show);
}

// ---- What has come

void DrawCardResult::Start() {
  if (go_eff) go_eff->GetOrAdd<ChangeRenderQueue>()->renderQueueValue = 3020;  // before the cards
}

void DrawCardResult::ShowResult(Offer type, const DrawCardRes& res) {
  type_ = type;
  Show(object, true);
  BindClick(btn_back, On<&DrawCardResult::Back>(this));
  BindClick(btn_drawAgain, On<&DrawCardResult::DrawAgain>(this));
  auto& rows = DataManager::Instance()->DrawActivityList();
  // Gold, 1, reads row 0 and Diamond, 2, row 1. A type of 0 wraps to a huge place and fails the
  // test, as does a table that is too short; price and icon then stay as they were.
  if (const auto place = static_cast<size_t>(type) - 1; place < rows.size()) {
    auto& row = *rows[place];
    SetTxt(lbl_cost, isTen ? row.tec_cost() : row.one_cost());
    const std::string currency = row.type() == 1 ? isTen ? "icon_zjm_jinbi" : "pic_tyzjm_jb"
                                 : isTen         ? "icon_zjm_zuanshi"
                                                 : "pic_tyzjm_zs";
    if (sp_cost) sp_cost->spriteName = currency;
    Show(sp_discount, isTen && row.one_cost() != row.tec_cost());
  }
  StartRoutine(TakeOut({res.card_list().begin(), res.card_list().end()}));
}

Routine DrawCardResult::TakeOut(std::vector<Proto::Com::InstanceDropItem> items) {
  for (auto& item : mItemList) Destroy(item);
  mItemList.clear();
  // The buttons stay away until the cards lie there, so no second draw can be asked for from here
  // meanwhile.
  ShowButtons(false);
  float seconds = 0;
  if (auto screen = GameUIRoots::Get<DrawCardScreen>()) {
    seconds = screen->PlayTakeOutCardAnimation();
    screen->ShowDrawInfo(false);
    screen->ShowTakeOutCardEff(true);
  }
  AWAIT(Seconds(seconds));
  // Looked up anew, since the screen may have gone during the wait.
  if (auto screen = GameUIRoots::Get<DrawCardScreen>()) screen->ShowTakeOutCardEff(false);
  if (!isTen && items.size() > 1) items.resize(1);
  for (auto& item : items) AddCard(item);
  gr_cardPos->Reposition();
  if (tweens) tweens->Play();
  AWAIT(NextFrame());
  ShowButtons(true);
}

Routine DrawCardResult::PlayEffect() {
  Show(go_eff, true);
  AWAIT(Seconds(2));
  Show(go_eff, false);
}

void DrawCardResult::AddCard(const Proto::Com::InstanceDropItem& item) {
  constexpr int32 kGhostGod = 17;
  auto row = DataManager::Instance()->GetItemInfo(item.item_id());
  // An item without a row in the table counts as an ordinary one and gets go_item.
  const bool isGhost = row && row->typedesc() == kGhostGod;
  auto card = mItemList.emplace_back(AddChild(gr_cardPos->object, isGhost ? go_card : go_item));
  if (isGhost) {
    auto show = card->GetOrAdd<GhostGodShowComponent>();
    show->SetTempletInfo(DataManager::Instance()->GetGhostGodInfo(item.item_id()));
    show->ShowQuality(true);
    return;
  }
  ItemShowCompent::CopyItemShowCompent(item.item_id(), item.item_count(), card, nullptr, false, true);
}

void DrawCardResult::ShowButtons(bool on) {
  for (auto& button : {btn_drawAgain, btn_back}) Show(button, on);
  // The panel for one card leaves its price alone; on the one for ten it comes and goes with the
  // buttons.
  if (!isTen) return;
  Show(lbl_cost, on);
  Show(sp_cost, on);
}
void DrawCardResult::Back() {
  Show(object, false);
  if (auto screen = GameUIRoots::Get<DrawCardScreen>()) screen->ShowDrawInfo(true);
}
void DrawCardResult::DrawAgain() {
  const bool isGold = type_ == Offer::Gold;
  // Asks for paid modes only, so the reply leaves the free count and the wait untouched. It comes
  // back to the same kind of panel: with isTen and gold, DCM_MultiDrawCardByGold leads to
  // tenCardResult again.
  CClientSendMessage::SendDrawCardReq(isTen    ? isGold ? DCM_MultiDrawCardByGold : DCM_MultiDrawCardByDiamond
                                      : isGold ? DCM_NomalDrawCardByGold
                                               : DCM_NomalDrawCardByDiamond);
}
void DrawCardResult::Fields(FieldList& f) {
  f("isTen", isTen, Optional)("go_card", go_card)("go_item", go_item)("gr_cardPos", gr_cardPos);
  f("btn_drawAgain", btn_drawAgain)("btn_back", btn_back)("lbl_cost", lbl_cost, Optional);
  f("sp_cost", sp_cost, Optional)("sp_discount", sp_discount, Optional)("tweens", tweens, Optional);
  f("go_eff", go_eff, Optional)("anims", anims, Optional);
}

SCREEN(DrawCardScreen);
