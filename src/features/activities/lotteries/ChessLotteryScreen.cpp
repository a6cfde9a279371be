/*
 * Runs the screen of the board game. A click asks the server for a throw, the answer rolls the
 * die, and a delayed callback sends the piece along its path. When the piece reports that it has
 * arrived, the screen is unblocked, the prize appears and a special one is offered for locking.
 * Rewards are read from the info manager at each step, so its reply must be there before the
 * screen loads. Locking and clearing just send requests; the rows change when the messages about
 * them come in.
 */
#include "features/activities/lotteries/ChessLotteryScreen.h"

#include "account/PopDialogProBarControl.h"
#include "account/PopDialogProBarScreen.h"
#include "account/ProxyUser.h"
#include "core/MessageDispatcher.h"
#include "data/Language.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/activities/lotteries/ChessLotteryScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/send/Lotteries.h"
#include "ui/GameUIRoots.h"

static constexpr size_t kPlaces = 3;  // that can be locked

// The game is played while content is being downloaded; the window of the download hides meanwhile.
static void ShowDownload(bool on) {
  // Does nothing when there is no such window.
  if (auto download = GameUIRoots::Get<PopDialogProBarScreen>()) Show(download->control, on);
}

Ptr<ChessLotteryInfoManager> ChessLotteryScreen::InfoManager() {
  return Store()->EventInfoManager()->ChessLotteryInfoManager();
}

void ChessLotteryScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  Listen(UIMsg::Activity_ChessPlayerMoveEnd, On<&ChessLotteryScreen::OnMoveEnd>(this));
  Listen(UIMsg::Activity_ChessLottery, On<&ChessLotteryScreen::OnThrown>(this));
  Listen(UIMsg::Activity_ChessLotteryLockReward, On<&ChessLotteryScreen::OnLocked>(this));
  Listen(UIMsg::Activity_ChessLotteryClear, On<&ChessLotteryScreen::OnCleared>(this));
  BindClick(c.btnThrowDice, On<&ChessLotteryScreen::OnClickThrow>(this));
  BindClick(c.btnSaveReward, On<&ChessLotteryScreen::OnClickLock>(this));
  BindClick(c.btnResetReward, On<&ChessLotteryScreen::OnClickClear>(this));
  for (auto& button : {c.btnClose, c.btnDownloadPrecent})
    BindClick(button, On<&ChessLotteryScreen::OnClickClose>(this));
  for (auto& button : {c.btnCancel, c.btnCancel2}) BindClick(button, On<&ChessLotteryScreen::CloseTip>(this));
  BindClick(c.btnConfirm, On<&ChessLotteryScreen::OnClose>(this));
  for (auto& hidden : {c.block, c.goPopTip, c.goSelectEff}) Show(hidden, false);
  // The buttons of a finished game are dimmed but still take clicks, so the handler behind each of
  // them checks IsFinish itself.
  if (InfoManager()->IsFinish())
    for (auto& button : {c.btnThrowDice, c.btnSaveReward, c.btnResetReward}) SetAlpha(button, 0.5f);
  c.lbTitle->SetText(InfoManager()->GetTitle());
  InitCells();
  ShowRow(true);
  ShowRow(false);
  StartRoutine(ShowPercent());
  ShowDownload(false);
}

void ChessLotteryScreen::OnClose() {
  // A repeated call must not send the finish request twice or touch the download window again.
  if (IsClosed()) return;
  if (InfoManager()->isLottery) CClientSendMessage::SendChessLotteryFinishReq();
  ShowDownload(true);
  ScreenBase::OnClose();
}

// ---- The board

void ChessLotteryScreen::InitCells() {
  auto& cells = control->chessCellList;
  auto& rewards = InfoManager()->GetChessLotteryItemInfoList();
  // The first cell is the start and holds no reward, so 20 rewards need 21 cells. With another
  // number no cell is filled.
  if (cells.size() == rewards.size() + 1)
    for (size_t i = 0; i < rewards.size(); i++) cells[i + 1]->Init(rewards[i]);
  // Index 0 finds the start cell by its id; an index that no cell has falls back to the first
  // cell.
  auto cell = CellOf(InfoManager()->GetCurrentIndex());
  control->templatePlayer->SetChessCell(cell ? cell : cells[0]);
}
// Searches by id, not by position. It gives null when no cell has the id, and callers must check
// for that.
Handle<ChessCell> ChessLotteryScreen::CellOf(int32 id) const {
  auto& cells = control->chessCellList;
  auto found = std::ranges::find_if(cells, [id](auto& cell) { return cell->GetChessCellId() == id; });
  return found == cells.end() ? nullptr : *found;
}

// Icons are reused: the row grows to the longest list so far and hides what it doesn't need. If
// three icons exist and one reward is left, the first is refilled and the other two are hidden.
void ChessLotteryScreen::ShowRow(bool isLock) {
  auto& icons = isLock ? lockRewardItemList : poolRewardItemList;
  auto grid = isLock ? control->gridLockReward : control->gridPoolReward;
  const auto rewards = InfoManager()->GetChessLotteryItemList(isLock);
  while (icons.size() < rewards.size()) icons.push_back(AddChild(grid->object, control->templateReward));
  for (size_t i = 0; i < icons.size(); i++) {
    Show(icons[i], i < rewards.size());
    if (i >= rewards.size()) continue;
    icons[i]->SetItemIcon(rewards[i].itemId, rewards[i].itemCount);
    icons[i]->BindClick();
    icons[i]->SetIconScale(isLock ? 1.23f : 1.7f);
  }
  grid->Reposition();
}

Routine ChessLotteryScreen::ShowPercent() {
  auto user = ProxyUser::Instance();
  while (true) {
    // The wait comes before the first reading, so for a second the label and the bar show what the
    // layout gave them.
    AWAIT(Seconds(1));
    control->lbDownloadPercent->SetText(std::to_string(user->GetSmallPackageDownloadPercentInt()) + "%");
    // The bar's visible part runs from a quarter to three quarters of the fill: a fraction of 0.4
    // gives 0.25 + 0.2 = 0.45.
    control->spDownloadPrecent->fillAmount = 0.25f + 0.5f * user->GetSmallPackageDownloadPercentFloat();
  }
}

// ---- A throw

void ChessLotteryScreen::OnClickThrow() {
  if (InfoManager()->IsFinish()) return;
  Show(control->block, true);
  // Emptying the pool here takes the last prize off the screen at once. It also makes OnClickLock
  // refuse until a new one is there, since that wants exactly one.
  InfoManager()->ClearPoolList();
  ShowRow(false);
  CClientSendMessage::SendChessLotteryReq(ProxyUser::Instance()->GetSmallPackageDownloadPercentInt(),
                                          {this, [this] { Show(control->block, false); }});
}

// Without an answer of the server the player may try again.
void ChessLotteryScreen::OnThrown(const Message<UIMsg>& message) {
  constexpr float kLook = 2;  // s in which the player sees what he has won
  auto res = message.data.Or(Shared<ResChessLottery>());
  // A message without a result starts no walk, so no move end would follow to lift the block.
  if (!res) return Show(control->block, false);
  auto& die = *control->diceRotate;
  die.diffValue = 0.15f;
  // The path is worked out when the walk begins, from the cell where the piece stands then.
  Action<> walk(control, [this, id = res->id] { control->templatePlayer->MoveToCell(PathTo(id)); });
  die.Play(res->dicePoint, PlayType::rotate, nullptr, "Rin_DicePack_D12_1");
  // A roll of 1.5 s lets the piece start 3.5 s after the answer.
  control->Invoke(walk, die.RollTime() + kLook);
}

// The cells from 1 to count form a ring; the start, 0, is outside it and is not passed again. With
// 20 rewards, going from 18 to 3 counts k from 19 to 23, and the part above 20 wraps, which gives
// 19, 20, 1, 2, 3. If the piece is already on the goal, the path is empty, and MoveToCell then
// reports the end at once.
std::vector<Handle<ChessCell>> ChessLotteryScreen::PathTo(int32 id) const {
  const auto count = static_cast<int32>(InfoManager()->GetChessLotteryItemInfoList().size());
  const int32 from = control->templatePlayer->GetCurrentChessCell()->GetChessCellId();
  std::vector<Handle<ChessCell>> path;
  for (int32 k = from + 1; k <= (id < from ? id + count : id); k++)
    if (auto cell = CellOf(k > count ? k - count : k)) path.push_back(cell);
  return path;
}

void ChessLotteryScreen::OnMoveEnd() {
  auto& c = *control;
  c.goSelectEff->SetParent(c.templatePlayer->GetCurrentChessCell()->object);
  // Position and scale are set anew, so that the effect sits on this cell whatever it had under
  // the last one.
  c.goSelectEff->localPosition = Vector3::zero;
  c.goSelectEff->localScale = Vector3::one;
  Show(c.goSelectEff, true);
  c.Invoke(Action<>(c.goSelectEff, [effect = c.goSelectEff] { Show(effect, false); }), 1);
  Show(c.block, false);
  // The pool row is filled only after the walk, so the prize isn't given away while the piece is
  // still moving.
  ShowRow(false);
  const auto pool = InfoManager()->GetChessLotteryItemList(false);
  if (!pool.empty() && ChessLotteryInfoManager::IsSpecial(pool[0].id))
    GameUIRoots::ShowDialogExWithLanguage(
        "uiPopDialogTips", "UIChessLotteryScreen_HighRewardTip", PopDlgStyle::PS_YESNO,
        Action<>(control, [this] { control->Invoke(On<&ChessLotteryScreen::OnClickLock>(this), 0.2f); }));
}

// ---- What is kept

void ChessLotteryScreen::OnClickLock() {
  auto manager = InfoManager();
  // There must be exactly one reward waiting; between a throw and its result there is none.
  if (manager->IsFinish() || manager->GetChessLotteryItemList(false).size() != 1) return;
  if (manager->GetChessLotteryItemList(true).size() == kPlaces)
    GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "UIChessLotteryScreen_LockPoolFullTip",
                                          PopDlgStyle::PS_YES, nullptr);
  else
    CClientSendMessage::SendChessLotteryLockRewardReq();
}
void ChessLotteryScreen::OnClickClear() {
  if (InfoManager()->IsFinish()) return;
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "UIChessLotteryScreen_ClearTip", PopDlgStyle::PS_YESNO,
                                        [] { CClientSendMessage::SendChessLotteryClearReq(); });
}
// Both rows are redrawn, as locking concerns the pool too; clearing redraws the locked row alone.
void ChessLotteryScreen::OnLocked() {
  ShowRow(true);
  ShowRow(false);
}
void ChessLotteryScreen::OnCleared() { ShowRow(true); }

// What isn't locked is made up for by the rewards that everybody gets.
void ChessLotteryScreen::OnClickClose() {
  if (InfoManager()->IsFinish()) return OnClose();
  auto& icons = control->popItemList;
  auto rewards = InfoManager()->GetChessLotteryItemList(true);
  const auto others = InfoManager()->GetDefaultList();
  // Defaults are taken by position, after the locked ones. With one reward locked and three
  // places, the list becomes the locked one, then the defaults at 1 and 2; the default at 0 gives
  // way.
  for (size_t i = rewards.size(); i < std::min(icons.size(), others.size()); i++) rewards.push_back(others[i]);
  // The icons are filled only if the numbers match exactly; the tip opens in either case.
  if (rewards.size() == icons.size())
    for (size_t i = 0; i < icons.size(); i++) {
      icons[i]->SetItemIcon(rewards[i].itemId, rewards[i].itemCount);
      icons[i]->BindClick();
    }
  Show(control->goPopTip, true);
}
void ChessLotteryScreen::CloseTip() { Show(control->goPopTip, false); }

SCREEN(ChessLotteryScreen);
