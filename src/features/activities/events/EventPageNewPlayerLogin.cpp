/*
 * Shows the login rewards of a new player, one cell for each day, and a soul core taken from the
 * last one. What a day brings comes from a global table value, while the static info tells how
 * many logins count and which days are claimed. InitItem turns both into the state of a cell, at
 * the start, on a new day and after a claim. The info must be there before the page is
 * initialized, and a reply takes effect in the cells only if info already lists the claimed days.
 */
#include "features/activities/events/EventPageNewPlayerLogin.h"

#include "account/ProxyUser.h"
#include "battle/flow/SceneDropingManager.h"
#include "com/com_item.pb.h"
#include "core/MessageDispatcher.h"
#include "core/events/DayMsg.h"
#include "core/ex/Parse.h"
#include "core/keys/SignValueConst.h"
#include "cs/cs_activity.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_soulcore.pb.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/activities/events/LoginDays.h"
#include "features/draws/DrawRewardsPanel.h"
#include "features/items/ItemShowCompent.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "ui/Pictures.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using Bus = MessageDispatcher<UIMsg>;
using Days = MessageDispatcher<DayMsg>;

// The loaded effect is given this name, by which InitItem and AddGlitter find it again below the
// cell.
static constexpr const char* effName = "effReady";

// The position in the list is the day: in "11;12;13" group 12 belongs to day 2.
static std::vector<std::string> DropGroups() {
  return Split(DataManager::Instance()->GetGlobalValue(GlobalType::NewPlayerLoginReward, ""), ';');
}

// The page stays until the end of the day on which the last reward was claimed.
bool EventPageNewPlayerLogin::isEventEnable() {
  if (!info) return false;
  const std::string finished = Store()->GetSignStrValue(SignValueConst::NewPlayerLoginFinish);
  // No stamp means that rewards are still open, so the page stays.
  if (finished.empty()) return true;
  // Compares days, not seconds: with a stamp on day 10 the page is offered through day 10 at
  // whatever hour, and gone on day 11. A stamp that is no number counts as time 0 and so as long
  // past.
  return Ex::Convert2DayIndex_CCT(ProxyUser::Instance()->ServerTime()) <=
         Ex::Convert2DayIndex_CCT(ParseNumber<int64>(finished).value_or(0));
}

void EventPageNewPlayerLogin::EventInitialize() {
  Bus::AddListener(UIMsg::Activity_NewPlayerLoginReward, On<&EventPageNewPlayerLogin::OnMsgNewPlayerLoginReward>(this));
  Days::AddListener(DayMsg::NewDay, On<&EventPageNewPlayerLogin::ShowDays>(this));
  Init();
}

void EventPageNewPlayerLogin::Init() {
  BindClick(btnGetAll, On<&EventPageNewPlayerLogin::OnClickBtnGetAll>(this));
  BindClick(btnAlreadyGet, [](auto) { Refuse("UIPassportScreen_NoChestTip"); });
  ShowDays();
  LoadSoulCoreSpine();
  SetComponentForPCVersion();
}

void EventPageNewPlayerLogin::ShowDays() {
  const auto cells = static_cast<float>(rewardItemList.size());
  // The bar starts at 0.064 for the first login and reaches 0.936 + 0.064 = 1 at the last cell.
  // With 7 cells a day adds 0.156, so 3 logins give 2 * 0.156 + 0.064 = 0.376. The division
  // requires more than one cell.
  spProgress->fillAmount = 0.936f / (cells - 1) * static_cast<float>(info->daily_login_count() - 1) + 0.064f;
  UpdateRewardItemList();
  SetRedPoint(RedPointManager::Instance()->HaveLoginNewPlayerReward);
}

void EventPageNewPlayerLogin::SetComponentForPCVersion() {
  if (!bg) return;
  // Without a separate texture the picture of the template stays; the size below is set in both
  // cases.
  if (pcTexture) bg->mainTexture = pcTexture;
  bg->aspectMode = AspectMode::Free;
  bg->SetSize(1482, 1112);
}

// ---- The days

bool EventPageNewPlayerLogin::IsRewardGet(int32 day) { return Has(info->get_reward_id_list(), day); }

std::vector<int32> EventPageNewPlayerLogin::ClaimableDays() const {
  std::vector<int32> days;
  // Logins can outnumber the cells, so the count is capped: 9 logins with 7 cells look at days 1
  // to 7.
  for (int32 day = 1; day <= std::min(info->daily_login_count(), static_cast<int32>(rewardItemList.size())); day++)
    if (!IsRewardGet(day)) days.push_back(day);
  return days;
}

void EventPageNewPlayerLogin::UpdateRewardItemList() {
  const auto groups = DropGroups();
  // Groups and cells are paired by position. With differing counts nothing is filled, and the
  // buttons keep their state too.
  if (groups.size() != rewardItemList.size()) return;
  for (size_t i = 0; i < groups.size(); i++) {
    const auto items = SceneDropingManager::DropItemByGroup(Ex::ParseInt(groups[i]));
    // A group that yields nothing leaves its own cell alone without stopping the later days.
    if (items.empty()) continue;
    const int32 day = static_cast<int32>(i) + 1;
    InitItem(day, items[0].Id(), items[0].Count);
    // There must be a label for each cell, as at throws beyond the end.
    LoginDays::SetCaption(lbDayList.at(i), day);
  }
  UpdateBtn();
}

// Fills the cell of a day. Without an item the icon of the template stays.
void EventPageNewPlayerLogin::InitItem(int32 day, int32 itemId, int32 itemCount) {
  // Days count from 1, so day 1 is cell 0; a day outside the cells makes at throw, and callers
  // have to keep within them.
  auto cell = rewardItemList.at(static_cast<size_t>(day - 1));
  // After a claim this is called with item 0, which keeps the icon set earlier and renews just the
  // state.
  if (itemId != 0) {
    cell->effSortOrder = 24;
    LoginDays::SetIcon(*cell, itemId, itemCount);
  }
  // Must precede AddGlitter, which reads the day back from this name.
  cell->object->name = std::to_string(day);
  if (IsRewardGet(day)) {
    LoginDays::ShowClaimed(*cell);
    Show(cell->object->Find(effName), false);
  } else if (day > info->daily_login_count()) {
    cell->BindClick();
  } else {
    BindClick(cell->btnIcon, {this, [this, day] { OnClickBtnGetReward(day); }});
    AddGlitter(cell);
  }
}

void EventPageNewPlayerLogin::AddGlitter(Handle<ItemShowCompent> cell) {
  // Cells are filled again on a new day; one that already has its effect keeps it.
  if (cell->object->Find(effName)) return;
  const int32 day = Ex::ParseInt(cell->object->name);
  // The asset may arrive later, so the callback takes the day by value and needs neither the page
  // nor the cell.
  AttachAsset("arts/effect/$2d_prefeb/$Common/box_glisten_eff.prefab", cell->object, [day](Handle<SceneObject> effect) {
    effect->name = effName;
    effect->localScale = Vector3::one;
    for (auto& renderer : effect->GetAllBelow<ParticleSystemRenderer>(true)) renderer->sortingOrder = 22;
    effect->SetActive(!IsRewardGet(day));  // it may have been claimed meanwhile
  });
}

void EventPageNewPlayerLogin::UpdateBtn() {
  // The other button stands for having nothing to claim now, which includes days still to come.
  const bool isAny = !ClaimableDays().empty();
  Show(btnGetAll, isAny);
  Show(btnAlreadyGet, !isAny);
}

// A refusal tells nobody: after a while the next tap counts again.
void EventPageNewPlayerLogin::OnClickBtnGetReward(int32 day) {
  constexpr float kPatience = 3;  // s
  // Reads the flag and closes it in one step, so further taps on single days do nothing until the
  // reply or the 3 s timer opens it again.
  if (!std::exchange(isAbleClick, false)) return;
  Invoke(On<&EventPageNewPlayerLogin::AllowClick>(this), kPatience);
  CClientSendMessage::SendActivityLoginNewPlayerRewardReq({day});
}
void EventPageNewPlayerLogin::OnClickBtnGetAll() {
  CClientSendMessage::SendActivityLoginNewPlayerRewardReq(ClaimableDays());
}

void EventPageNewPlayerLogin::OnMsgNewPlayerLoginReward(const Message<UIMsg>& message) {
  // Drops the timer of the answered claim, which would otherwise open the flag too early for the
  // next one: claimed at 0 s, answered at 1 s and claimed again at 2 s, it would fire at 3 s
  // instead of 5 s.
  CancelInvoke(On<&EventPageNewPlayerLogin::AllowClick>(this));
  AllowClick();
  auto reply = message.data.Or(Shared<Proto::CS::ResActivityLogInNewPlayerReward>());
  Map<int32, int32> items;
  // Adds up rewards of the same item, so that claiming several days shows one total for each item.
  for (auto& reward : reply->reward_list()) items[reward.item_id()] += reward.item_num();
  Store()->GetRewardShow(items);
  // Days without a cell are skipped before InitItem, where they would throw.
  for (int32 day : reply->day_id_list())
    if (day > 0 && day <= static_cast<int32>(rewardItemList.size())) InitItem(day, 0, 0);
  UpdateBtn();
  SetRedPoint(RedPointManager::Instance()->HaveLoginNewPlayerReward);
}

// ---- The soul core of the last day

void EventPageNewPlayerLogin::LoadSoulCoreSpine() {
  // The last group belongs to the last day, and its first item decides which soul core is shown.
  const auto items = SceneDropingManager::DropItemByGroup(Ex::ParseInt(DropGroups().back()));
  if (!items.empty()) LoadSoulCoreSpine(LoginDays::SoulCoreOf(items[0].Id()));
}
void EventPageNewPlayerLogin::LoadSoulCoreSpine(int32 soulCoreId) {
  auto row = DataManager::Instance()->GetSoulcoreInfo(soulCoreId);
  // An id that the table doesn't know leaves the labels and the figure as they are.
  if (!row) return;
  CommonUtil::PictureSwitch(spQuality, DrawRewardsPanel::GetQualityPic(row->quality()));
  spType->spriteName = DrawRewardsPanel::GetSprName(row->type());
  lbType->SetText(DrawRewardsPanel::SetSoulCoreType(row->type()));
  lbSoulCoreName->SetText(GetUIText(row->first_name()));
  lbSoulCoreEngName->SetText(GetUIText(row->eng_name()));
  lbSoulCoreFirstName->SetText(GetUIText(row->last_name()));
  LoginDays::ShowFigure(soulCoreId, spineParent, 21);
}

void EventPageNewPlayerLogin::Fields(FieldList& f) {
  EventPage::Fields(f);
  f("btnGetAll", btnGetAll)("btnAlreadyGet", btnAlreadyGet)("spProgress", spProgress);
  f("rewardItemList", rewardItemList)("lbDayList", lbDayList)("spineParent", spineParent)("spQuality", spQuality);
  f("spType", spType)("lbType", lbType)("lbSoulCoreName", lbSoulCoreName)("lbSoulCoreEngName", lbSoulCoreEngName);
  f("lbSoulCoreFirstName", lbSoulCoreFirstName)("bg", bg, Optional)("pcTexture", pcTexture, Optional);
}
