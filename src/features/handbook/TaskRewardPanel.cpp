/*
 * Builds a scrollable list of handbook collections for one reward type and lets the player filter
 * them and claim their rewards. Refresh creates the rows, and each row reads its members and state
 * from HandbookDataMgr. A click only sends a request: the row changes once the success message
 * reaches HandHandbookCollectReward, or when MarkTaken finds the reward already recorded.
 * Disabling the panel drops the listener and the rows, so Refresh has to run again before anything
 * is listed. Init must come before a choice in the filter, which reads hs.
 */
#include "features/handbook/TaskRewardPanel.h"

#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "cs/cs_handbook.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_handbook_equip.pb.h"
#include "data/data_handbook_rune.pb.h"
#include "data/data_handbook_soulcore.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_rune_words.pb.h"
#include "data/data_suit.pb.h"
#include "data/data_yoke.pb.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/handbook/HandbookScreen.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "net/send/Handbook.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;

namespace {

constexpr int32 kSet = 1;  // such a row stands for a suit, a yoke or a rune word

// Empty, and logged, when the set is missing.
std::string TitleOf(HandbookRewardType type, int32 id) {
  // A type other than equip and soul is looked up as a rune.
  auto data = DataManager::Instance();
  if (type == equip) {
    auto row = data->GetHandbookEquipByid(id);
    if (row->type() != kSet) return GetUIText(row->name());
    if (auto suit = data->GetSuitAttrByid(row->suit_id())) return GetUIText(suit->suit_name());
    Console::Error("The handbook names an unknown suit: " + std::to_string(row->suit_id()));
  } else if (type == soul) {
    auto row = data->GetHandbookSoulcoreByid(id);
    if (row->type() != kSet) return GetUIText(row->name());
    const auto yokes = data->GetSoulcoreYokeInfo(row->yoke_id());
    if (!yokes.empty()) return GetUIText(yokes[0]->name());
    Console::Error("handbook_soulcore.xlsx: there is no yoke " + std::to_string(row->yoke_id()));
  } else {
    auto row = data->GetHandbookRuneByid(id);
    if (row->type() != kSet) return GetUIText(row->name());
    if (auto word = data->GetRuneWordsInfo(row->rune_words_id(), 1)) return GetUIText(word->name());
    Console::Error("handbook_rune.xlsx: there is no rune word " + std::to_string(row->rune_words_id()));
  }
  return "";
}

// A rune's icon is that of the item its level 1 row names. Members of other types, and runes
// without such a row, use their own id as the item id.
int32 IconOf(HandbookRewardType type, uint64 member) {
  const auto id = static_cast<int32>(member);
  auto lowest = type == rune ? DataManager::Instance()->GetRuneInfoByIDLevel(id, 1) : nullptr;
  return lowest ? lowest->item_id() : id;
}

// The three choices match the tests in SelectItemType. A number outside 0 to 2 gives an empty
// text.
std::string GetTypeString(int32 choice) {
  static constexpr const char* kNames[] = {"uiEquipBagScreen_AllEquip", "uiHandbook_lbNoFinish", "uiHandbook_lbFinish"};
  return choice >= 0 && choice < 3 ? GetUIText(kNames[choice]) : "";
}

}  // namespace

// ---- A collection

void HandbookCollectItem::Fields(FieldList& f) {
  f("sonGrid", sonGrid)("rewardGrid", rewardGrid)("receiveObj", receiveObj)("finishObj", finishObj);
  f("sliderLable", sliderLable)("sliderSp", sliderSp)("tip", tip);
}

// Expects a freshly made row: icons are added to both grids and earlier ones are not removed, so a
// second call would list them twice.
void HandbookCollectItem::Refesh(int32 id, HandbookRewardType kind, Handle<ScrollView> list) {
  auto book = HandbookDataMgr::Instance();
  ID = id;
  type = kind;
  const auto members = book->GetMembers(type, id);
  size_t has = 0;
  for (uint64 member : members) {
    const bool isCollected = book->Contains(type, member);
    has += isCollected;
    // Missing members get an icon too; isCollected only changes the state it is given.
    auto icon = ItemShowCompent::CopyItemShowCompent(IconOf(type, member), 1, sonGrid->object, list, true, false, true);
    if (type == soul)
      icon->SetHandbookSoulState(isCollected);
    else
      icon->SetHandbookState(isCollected);
  }
  sonGrid->Reposition();
  // Without a title the label keeps the text it has from the template.
  if (const std::string title = TitleOf(type, id); !title.empty()) tip->SetText(title);
  sliderLable->SetText("[d5be91]" + std::to_string(has) + "[AFAAA5]/" + std::to_string(members.size()));
  // Three of four members read 3/4 and fill 0.75. An empty collection would divide by zero, hence
  // the test.
  sliderSp->fillAmount = members.empty() ? 0 : static_cast<float>(has) / static_cast<float>(members.size());
  for (auto& [item, count] : book->GetCollectRewards(type, id))
    ItemShowCompent::CopyItemShowCompent(item, count, rewardGrid->object, list, true, false, true);
  rewardGrid->Reposition();
  // The test for has > 0 keeps an empty collection from counting as complete, since 0 of 0 would
  // match.
  ChangeStateRefresh(book->ContainsHandbookReward(type, id), has == members.size() && has > 0);
}

void HandbookCollectItem::ChangeStateRefresh(bool ContainsReward, bool collectAll) {
  // A taken reward decides first, whatever the progress. The three parts exclude each other, so
  // the progress text gives way once the reward can be claimed.
  state = ContainsReward ? CollectState::finish : collectAll ? CollectState::receive : CollectState::noCollect;
  Show(finishObj, state == CollectState::finish);
  Show(receiveObj, state == CollectState::receive);
  Show(sliderLable, state == CollectState::noCollect);
  BindClick(receiveObj, On<&HandbookCollectItem::ClickGetReward>(this));
}

// It goes to the end of the list.
void HandbookCollectItem::SetFinished() {
  // The first argument settles the state, so the second has no effect here.
  ChangeStateRefresh(true, true);
  object->SetAsLastSibling();
  // The grid is looked up on the direct parent, so a row has to sit right below the grid's object.
  // Its new place shows only after the grid is laid out again.
  object->Parent()->Get<Grid>()->Reposition();
}

void HandbookCollectItem::ClickGetReward() { CClientSendMessage::SendHandbookRewardReq(type, ID); }

// ---- The list

void TaskRewardPanel::Fields(FieldList& f) {
  f("collectScrollView", collectScrollView)("collectGrid", collectGrid)("collectItem", collectItem);
  f("collectTip", collectTip)("select", select);
}

void TaskRewardPanel::OnEnable() {
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_HandBookCollectRewardSuccess,
                                           On<&TaskRewardPanel::HandHandbookCollectReward>(this));
}
void TaskRewardPanel::OnDisable() {
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_HandBookCollectRewardSuccess,
                                              On<&TaskRewardPanel::HandHandbookCollectReward>(this));
  // The handles go together with the rows they point to, so nothing later walks over destroyed
  // rows.
  rows_.clear();
  TransformExtension::DestroyAllChild(collectGrid->object);
}

void TaskRewardPanel::Init(Handle<HandbookScreen> screen) { hs = screen; }

void TaskRewardPanel::Refresh(HandbookRewardType type) {
  auto data = DataManager::Instance();
  type_ = type;
  // The 3 has to equal the number of names in GetTypeString.
  select->Init(3, On<&TaskRewardPanel::SelectItemType>(this), GetTypeString);  // all are listed again
  rows_.clear();
  TransformExtension::DestroyImmediateAllChild(collectGrid->object);
  // Another type yields no ids, which leaves an empty list with only the count below it.
  std::vector<int32> ids = type == equip  ? data->GetHandbookEquipidAll()
                           : type == soul ? data->GetHandbookSoulcoreidAll()
                           : type == rune ? data->GetHandbookRuneidAll()
                                          : std::vector<int32>();
  // Rows are created in the order ids has after this call, and that is their order on screen.
  HandbookDataMgr::Instance()->CollectRewardSort(type, ids);
  for (int32 id : ids) {
    if (id == 0) continue;
    auto row = AddChild(collectGrid->object, collectItem);
    row->Refesh(id, type, collectScrollView);
    rows_.push_back(row);
  }
  Show(collectItem, false);
  collectGrid->Reposition();
  collectScrollView->ResetPosition();
  ShowCount();
}

void TaskRewardPanel::ShowCount() {
  const int32 taken = HandbookDataMgr::Instance()->ContainsRewardCount(type_);
  collectTip->SetText(GetUIText("uiHandbook_lbCollectNum", {std::to_string(taken)}));
}

// Looks only at rows waiting to be claimed, so finished ones are not moved to the end again.
// SetFinished reorders scene objects, not rows_, and so does not disturb the loop.
void TaskRewardPanel::MarkTaken() {
  for (auto& row : rows_)
    if (row->state == CollectState::receive && HandbookDataMgr::Instance()->ContainsHandbookReward(type_, row->ID))
      row->SetFinished(), ShowCount();
}

// Choice 1 lists all that is not yet claimed: a collection with 4 of 4 members whose reward still
// waits is found there, not under choice 2.
void TaskRewardPanel::SelectItemType(int32 choice) {
  for (auto& row : rows_) {
    const bool isFinished = row->state == CollectState::finish;
    Show(row, choice == 0 || (choice == 1 && !isFinished) || (choice == 2 && isFinished));
  }
  collectGrid->Reposition();
  collectScrollView->ResetPosition();
  // The caption belongs to the screen's current panel and is left alone if there is none.
  if (hs->CurrentPanel) hs->CurrentPanel->selectLb->SetText(GetTypeString(choice));
}

void TaskRewardPanel::HandHandbookCollectReward(const Message<MsgConst>& message) {
  auto reply = *message.data.As<Shared<HandbookRewardRes>>();
  // A reply may concern another type than the one listed. Ids are compared only within the same
  // type, as the types have separate tables.
  if (reply->type() == type_)
    for (auto& row : rows_)
      if (row->ID == reply->id()) row->SetFinished();
  // Shown for a reply of any type. The items come from HandbookDataMgr by type and id, not from
  // the reply itself.
  Store()->GetRewardShow(HandbookDataMgr::Instance()->GetCollectRewards(reply->type(), reply->id()));
  ShowCount();
}
