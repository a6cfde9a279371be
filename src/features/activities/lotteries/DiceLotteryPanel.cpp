/*
 * Runs the event page where a ring of prizes turns until the one that was won stands in front.
 * Opening the page registers listeners and builds the prize cells and progress chests once from
 * the server's answer; later answers only refresh them. A draw goes from the click to the server,
 * then through the turn to the reward screen, and its closing updates the counts and asks the
 * server again. The static answer is shared by the page and its cells and has to be set before the
 * page is filled.
 */
#include "features/activities/lotteries/DiceLotteryPanel.h"

#include "account/ProxyUser.h"
#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/TimeUtil.h"
#include "core/events/DayMsg.h"
#include "core/ex/Parse.h"
#include "core/ex/SceneChores.h"
#include "cs/cs_shop.pb.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/activities/events/EventScreen.h"
#include "features/activities/lotteries/ChestInfoItem.h"
#include "features/activities/lotteries/LotteryItem.h"
#include "features/items/GetItemScreen.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"
#include "net/send/Lotteries.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/widgets/DragObject.h"
#include "ui/widgets/MainButton.h"

using Bus = MessageDispatcher<UIMsg>;

// Servers send seconds, or a date.
static int64 SecondsOf(const std::string& text) {
  // Digits alone are taken as seconds, so "1700000000" stays as it is. Other text is converted as
  // a date, whose milliseconds are divided by 1000, and an empty text gives 0.
  const bool isNumber = !text.empty() && std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
  return isNumber ? std::stoll(text) : text.empty() ? 0 : TimeUtil::ConvertString2Long(text) / 1000;
}

// Needs diceLotteryInfo to be set. The reference can be written to even though the method is
// const, and a draw is counted directly in the shared answer.
Proto::CS::TurntableStepInfo& DiceLotteryPanel::Info() const { return *diceLotteryInfo->mutable_dicelotteryinfo(); }

// The answer is tested first because the end time is read from it. The event still counts as open
// in its last second.
bool DiceLotteryPanel::isEventEnable() {
  return diceLotteryInfo && diceLotteryInfo->has_dicelotteryinfo() &&
         ProxyUser::Instance()->ServerTime() <= SecondsOf(diceLotteryInfo->endtime());
}

void DiceLotteryPanel::EventInitialize() {
  Instance = Handle<DiceLotteryPanel>(this);
  Bus::AddListener(UIMsg::Shop_TurntableLotteryPreview, On<&DiceLotteryPanel::OnPreview>(this));
  Bus::AddListener(UIMsg::Shop_DiceLotteryInfo, On<&DiceLotteryPanel::FillAgain>(this));
  Bus::AddListener(UIMsg::Refresh_Currency, On<&DiceLotteryPanel::ShowRound>(this));
  // During a turn no request is sent, since the answer would refresh the counts through FillAgain
  // before the ring has stopped. OnFinish asks afterwards in any case.
  MessageDispatcher<DayMsg>::AddListener(DayMsg::NewDay, {this, [this] {
                                                            if (!isRotate)
                                                              CClientSendMessage::SendShopDiceLotteryInfoReq();
                                                          }});
  BindClick(btnLottery, On<&DiceLotteryPanel::OnClickLottery>(this));
  BindClick(btnClosePreview, On<&DiceLotteryPanel::ClosePreview>(this));
  BindClick(btnSystemHelp, On<&DiceLotteryPanel::OnClickHelp>(this));
  // Set before Fill, because the board of each cell copies both handlers from dragPanel when it is
  // loaded.
  dragPanel->PressPanel = On<&DiceLotteryPanel::OnPressRing>(this);
  dragPanel->DragPanel = On<&DiceLotteryPanel::OnDragRing>(this);
  if (eventScreen) eventScreen->AddOnCloseAction(On<&DiceLotteryPanel::TellPrize>(this));
  SpreadBackground(bg, pcTexture, 1.33333f);
  // picture_ is read right after this call, so the delegate has to run before the call returns.
  Ex::SetRenderTexture(view, {this, [this](Handle<RenderTexture> texture) { picture_ = texture; }}, figures->Width(),
                       figures->Height());
  figures->mainTexture = picture_;
  Fill();
}
void DiceLotteryPanel::LateUpdate() {
  // An orthographic size is half the visible height in world units. With a height of 720 and a
  // scale of 0.01 the vector (0, 360, 0) becomes 3.6 long, so the camera sees just what the widget
  // covers. Done each frame, it follows a change of scale.
  view->orthographicSize = object->TransformVector({0, static_cast<float>(figures->Height()) / 2, 0}).Length();
}
void DiceLotteryPanel::OnDestroy() {
  if (picture_) Ex::ReleaseRenderTexture(picture_);
  // If another panel has already taken Instance, the answer belongs to that one and must stay.
  if (!Instance || Instance.Get() == this) diceLotteryInfo = nullptr;
}
// A ring that was hidden has stopped. Its prize is told when it comes back, or when the player leaves.
void DiceLotteryPanel::OnEnable() { TellPrize(); }
void DiceLotteryPanel::TellPrize() {
  // The flag is cleared before the prize is told, so coming back and closing can't tell the same
  // draw twice.
  if (std::exchange(isRotate, false)) OnLotteryFinish(drawResult->lotteryid());
}

void DiceLotteryPanel::Fill() {
  auto& info = Info();
  for (auto& sprite : {spConsume, spIconToken}) ItemShowCompent::SetItemIconByItemId(sprite, info.tokenid());
  lbCounsumeCount->SetText("x" + std::to_string(info.oneprice()));
  const int32 count = info.lotteryitemlist_size();
  for (int32 i = 0; i < count; i++) {
    auto cell = lotteryItemList.emplace_back(AddChild(itemListParent, itemTemplate));
    cell->diceLotteryPanel = Handle<DiceLotteryPanel>(this);
    // The pointer refers to one prize but shares ownership of the whole answer, which therefore
    // lives as long as the cell needs it. The angles divide the circle evenly: of 8 prizes, the
    // third stands at 90 degrees.
    cell->Init({diceLotteryInfo, info.mutable_lotteryitemlist(i)},
               360.0f / static_cast<float>(count) * static_cast<float>(i));
  }
  ShowRound();
  for (auto& reward : *info.mutable_progressrewardlist()) {
    auto chest = progressItemList.emplace_back(AddChild(gridProgressList->object, progressRewardTP));
    chest->isDiceLottery = true;
    chest->InitProgressReward({diceLotteryInfo, &reward}, info.drawtimes(), info.activityid(), 0);
  }
  // Five chests in cells 120 wide give a bar of 5 * 120 - 40 = 560.
  const int32 width = ToInt(gridProgressList->cellWidth * static_cast<float>(progressItemList.size())) - 40;
  if (progressBar->foreground) progressBar->foreground->SetWidth(width);
  gridProgressList->Reposition();
  // Comes after Reposition, which would otherwise overwrite these places. With a bar of 560 and a
  // last chest at 50 draws, the chest for 10 draws stands at 112.
  for (auto& chest : progressItemList)  // where the bar reaches it
    chest->object->localPosition.x = static_cast<float>(width) * ShareOf(chest->progressInfo->requirecount());
  AttachAsset("arts/effect/$2d_prefeb/$Common/UI_jinlunjia_select_eff.prefab", object,
              {this, [this](Handle<SceneObject> effect) {
                 goEff = effect;
                 effect->SetActive(false);
               }});
}

// Cells and chests are matched to the new answer by position, so it may not hold more entries than
// the one that Fill used: at() throws beyond the end. Each cell is pointed at the new answer, or
// it would go on showing the counts of the old one, which it also keeps alive.
void DiceLotteryPanel::FillAgain() {
  auto& info = Info();
  for (size_t i = 0; auto& prize : *info.mutable_lotteryitemlist()) {
    auto& cell = lotteryItemList.at(i++);
    cell->diceInfo = {diceLotteryInfo, &prize};
    cell->UpdateRemainCount();
  }
  for (size_t i = 0; auto& reward : *info.mutable_progressrewardlist()) {
    auto& chest = progressItemList.at(i++);
    chest->progressInfo = {diceLotteryInfo, &reward};
    chest->UpdateProgressRewardState(info.drawtimes());
  }
  ShowRound();
}

void DiceLotteryPanel::ShowRound() {
  auto& info = Info();
  lbTimeCounter->SetText(ServerPeriod(SecondsOf(diceLotteryInfo->starttime()), SecondsOf(diceLotteryInfo->endtime())));
  SetTxt(lbDrawCount, info.drawtimes());
  const int32 tokens = Store()->GetRoleBagItemNumByDataId(info.tokenid());
  SetTxt(lbCountToken, tokens);
  const bool canPay = tokens >= info.oneprice();
  MarkMain(*btnLottery, canPay);
  ShowLack(lbCounsumeCount, !canPay, ToColor(0x33210d));
  progressBar->SetValue(ShareOf(info.drawtimes()));
}

// How far the bar is after so many draws: the last chest stands at its end.
float DiceLotteryPanel::ShareOf(int32 draws) const {
  // Relies on the last reward needing the most draws. If that is 50, then 20 draws give 0.4.
  // Without rewards the result is 0, which avoids reading a last entry that doesn't exist.
  const auto& rewards = Info().progressrewardlist();
  return rewards.empty() ? 0 : static_cast<float>(draws) / static_cast<float>(rewards.rbegin()->requirecount());
}

// ---- A draw

void DiceLotteryPanel::OnClickLottery() {
  if (!isRotate) CClientSendMessage::SendShopDiceLotteryDrawReq(Info().activityid());
}

void DiceLotteryPanel::UpdateDrawInfo(Shared<Proto::CS::ResShopDiceLotteryDraw> res) {
  drawResult = res;
  // Without an animation the prize is told at once. A hidden page takes this way too, since its
  // ring couldn't be seen turning.
  if (tgSkip->Value() || !object->ActiveInHierarchy()) return OnLotteryFinish(res->lotteryid());
  StartRoutine(Turn(res->lotteryid()));
}

Routine DiceLotteryPanel::Turn(int32 lotteryId) {
  isRotate = true;
  const float seconds = tweenRotation->duration;
  auto isIt = [lotteryId](auto& cell) { return cell->diceInfo->id() == lotteryId; };
  const auto found = std::ranges::find_if(lotteryItemList, isIt);
  // An id that no cell has still turns the ring, to the first place, but the winner's effect is
  // then left out.
  const size_t place = found == lotteryItemList.end() ? 0 : static_cast<size_t>(found - lotteryItemList.begin());
  for (auto& cell : lotteryItemList) cell->StartRotate(seconds);
  // Three whole turns, less the angle of the winner. For place 2 of 8 the ring ends at 1080 - 90 =
  // 990; with the cell's own 90 that makes 1080, which is yaw 0, the front.
  const float end = 1080 - 360 * static_cast<float>(place) / static_cast<float>(lotteryItemList.size());
  tweenRotation->PlayFrom(itemListParent->LocalEulerAngles(), {0, end, 0}, seconds);
  AWAIT(Seconds(seconds));
  if (found != lotteryItemList.end()) lotteryItemList[place]->UpdateSelectEff(goEff);
  AWAIT(Seconds(1));
  // Cleared before the prize is told, so that TellPrize finds nothing left to do.
  isRotate = false;
  OnLotteryFinish(lotteryId);
}

void DiceLotteryPanel::OnLotteryFinish(int32 lotteryId) {
  // The draw is counted at once in the shared answer, while the labels and chests follow only when
  // the reward screen closes. The reward is copied into the callback, so it doesn't depend on
  // drawResult staying the same.
  Info().set_drawtimes(Info().drawtimes() + 1);
  Action<> closed(this, [this, lotteryId] { OnFinish(lotteryId); });
  GetItemScreen::Fill([closed, reward = drawResult->reward()](GetItemScreen& screen) {
    screen.SetOnCloseCallback(closed);
    screen.AddItem(reward.item_id(), reward.item_num());
    screen.StartAction();
  });
}

void DiceLotteryPanel::OnFinish(int32 lotteryId) {
  for (auto& cell : lotteryItemList) {
    auto& prize = *cell->diceInfo;
    // A negative count means endless and must not change, and 0 must not fall below itself and
    // become endless.
    if (prize.id() == lotteryId && prize.count() > 0) prize.set_count(prize.count() - 1);
    cell->UpdateRemainCount();
  }
  for (auto& chest : progressItemList) chest->UpdateProgressRewardState(Info().drawtimes());
  ShowRound();
  Show(goEff, false);
  CClientSendMessage::SendShopDiceLotteryInfoReq();  // a new day may have begun meanwhile
}

void DiceLotteryPanel::UpdateProgressReward(Shared<Proto::CS::ResShopDLProgressRewardGet> res) {
  for (auto& chest : progressItemList)
    if (chest->progressInfo->index() == res->index()) chest->GetReward();
  Map<int32, int32> rewards;
  // An item that is listed twice is added up: 5 and 3 are shown as 8.
  for (auto& reward : res->reward()) rewards[reward.key()] += reward.value();
  GetItemScreen::ShowGetItems(rewards, "uiAchObtainTips");
}

// ---- What else can be touched

void DiceLotteryPanel::OnPreview(const Message<UIMsg>& message) {
  goPreview = message.data.As<SceneObject>();
  Show(btnClosePreview, true);
}
void DiceLotteryPanel::ClosePreview() {
  Show(btnClosePreview, false);
  Show(goPreview, false);
}
void DiceLotteryPanel::OnClickHelp() {
  GameUIRoots::ShowHelperDialog(GetUIText("UIDiceLottery_HelpTitle") + "|" + GetUIText(Info().ruledes()));
}
void DiceLotteryPanel::OnPressRing(bool pressed) {
  // While the ring is held, this flag makes each cell turn its model towards the viewer in
  // LateUpdate.
  for (auto& cell : lotteryItemList) cell->isRotate = pressed;
}
void DiceLotteryPanel::OnDragRing(Vector2 delta) {
  // During a draw the tween sets the rotation, so a drag must not interfere with where the ring
  // ends.
  if (!isRotate) itemListParent->Rotate({0, -delta.x, 0});
}

void DiceLotteryPanel::Fields(FieldList& f) {
  EventPage::Fields(f);
  f("itemListParent", itemListParent)("btnLottery", btnLottery)("btnSystemHelp", btnSystemHelp);
  f("btnClosePreview", btnClosePreview)("itemTemplate", itemTemplate)("progressRewardTP", progressRewardTP);
  f("tgSkip", tgSkip)("lbDrawCount", lbDrawCount)("lbTimeCounter", lbTimeCounter)("lbCounsumeCount", lbCounsumeCount);
  f("gridProgressList", gridProgressList)("progressBar", progressBar)("spConsume", spConsume);
  f("tweenRotation", tweenRotation)("dragPanel", dragPanel)("bg", bg, Optional)("pcTexture", pcTexture, Optional);
  f("lbCountToken", lbCountToken, Optional)("spIconToken", spIconToken, Optional);
  f("view", view)("figures", figures);
}
