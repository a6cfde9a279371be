/*
 * Runs the screen on which a role spends items to attack another camp or to help its own. Nearly
 * everything is drawn from resInfo, so the handlers that read it are registered only once it is
 * there. A chosen camp sets selectCamp, which decides the means on offer; a chosen means sets
 * selectAttackItem and sends the request. When the deed is confirmed, OnAttackDone builds its log
 * entry from these two, renews the role's points and lets a label rise from the camp.
 */
#include "features/challenges/camps/CampConfrontationScreen.h"

#include <algorithm>

#include "com/com_role.pb.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "cs/cs_activity.pb.h"
#include "features/activities/version/VersionActivityManager.h"
#include "features/challenges/camps/CampConfrontationScreenControl.h"
#include "features/friends/HeadIconInfo.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "net/send/Common.h"
#include "ui/SmallWords.h"

static auto Activity() { return Store()->VersionActivityInfoNew(); }
static const Proto::Com::RoleInfo& Role() { return *Store()->RoleBaseInfo; }

void CampConfrontationScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  title_.emplace();
  BindClick(control->btnClose, On<&CampConfrontationScreen::OnClose>(this));
  BindClick(control->btnGetReward, {this, [] {
                                      Click();
                                      CClientSendMessage::SendCampConfrontGetRewardReq();
                                    }});
  // Hidden until UpdateOwnSource finds a reward to fetch, and so also when there is no
  // confrontation.
  Show(control->btnGetReward, false);
  for (auto* hidden : {&*control->attackItemTemplate->object, &*control->campConfrontLogTemplate->object,
                       &*control->flyLabelTemplate->object})
    hidden->SetActive(false);
  // Comes before the test below because it needs only the role's own data.
  ShowOwn();
  resInfo = Activity()->ConfrontInfo;
  if (!resInfo) return;  // nothing is known of one
  Listen(UIMsg::CampConfrontSelectAttackCamp, On<&CampConfrontationScreen::OnSelectCamp>(this));
  Listen(UIMsg::CampConfrontAttackCamp, On<&CampConfrontationScreen::OnAttack>(this));
  Listen(UIMsg::CampConfrontCampleteAttackCamp, On<&CampConfrontationScreen::OnAttackDone>(this));
  Listen(UIMsg::CampConfront, On<&CampConfrontationScreen::ShowCamps>(this));
  Listen(DayMsg::NewDay, [this](auto&) {  // the answer to a deed may have been lost
    CClientSendMessage::AskQuietly(
        [this] { CClientSendMessage::SendCampConfrontInfoReq(On<&CampConfrontationScreen::ShowLogs>(this)); });
  });
  Listen(UIMsg::Refresh_Currency, On<&CampConfrontationScreen::UpdateAttackList>(this));
  ShowCamps();
  // The list's order stands for the camp numbers: the item at index 0 is camp 1. The role's own
  // camp is chosen at first, so the screen begins with the means to help.
  for (size_t i = 0; i < control->campItems.size(); i++)
    if (static_cast<int32>(i) + 1 == Role().camp()) selectCamp = control->campItems[i];
  ShowTiers();
  ShowLogs();
  // The call inside ShowCamps came before a camp was chosen and returned at once, so the list is
  // filled here.
  UpdateAttackList();
}

void CampConfrontationScreen::ShowCamps() {
  resInfo = Activity()->ConfrontInfo;  // it may have come anew
  SetTxt(control->lbCloutVal, resInfo->active_clout());
  control->lbAddRate->SetText(std::to_string(resInfo->active_reward_addrate()) + "%");
  // Ends with the shorter list: with three items and two camps the third item is left as it is.
  for (int32 k = 0; auto& item : control->campItems) {
    if (k == resInfo->campinfo_size()) break;
    const auto& camp = resInfo->campinfo(k++);
    item->Init(camp.camp_id(), camp.camp_source());
  }
  UpdateOwnSource();
  UpdateAttackList();  // with what can be paid now
}

void CampConfrontationScreen::OnClose() {
  // Keeps a second click from closing twice.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  title_.reset();
}

void CampConfrontationScreen::ShowTiers() {
  constexpr int32 kThousand = 1000;
  // With no rewards this is 0, so the loop never asks for the last of an empty list.
  const auto count = std::min(control->lbRewardProgressVals.size(), static_cast<size_t>(resInfo->rewards_size()));
  const auto width = static_cast<float>(control->spProgress->Width());
  for (size_t i = 0; i < count; i++) {
    const int32 source = resInfo->rewards(static_cast<int32>(i)).source();
    // The last tier is taken as the full bar, so the tiers must come in rising order. On a bar 400
    // wide with a last tier of 10000, a tier of 2500 has share 0.25 and stands at -100, counted
    // from the middle.
    const float share = static_cast<float>(source) / static_cast<float>(resInfo->rewards().rbegin()->source());
    control->lbRewardProgressVals[i]->object->localPosition.x = width * (share - 0.5f);  // where the bar will be then
    // Below a thousand the number is written out, as 800; from there on in whole thousands, as 2k
    // for 2000.
    control->lbRewardProgressVals[i]->SetText(source < kThousand ? std::to_string(source)
                                                                 : std::to_string(source / kThousand) + "k");
  }
}

void CampConfrontationScreen::ShowOwn() {
  HeadIconInfo::SetSelfHeadshotIcon(control->headIcon);
  HeadIconInfo::SetSelfHeadframesIconWithLv(control->headframe, control->lvFrame);
  control->lbLevel->SetText(Store()->GetLevelShow());
  control->lbName->SetText(Role().name());
}

void CampConfrontationScreen::ShowLogs() {
  // Emptied first, because this also runs when a new answer comes and would otherwise double the
  // entries.
  TransformExtension::DestroyAllChild(control->campConfrontLogGrid->object);
  for (auto& log : resInfo->logs()) AddLog(log);
}

void CampConfrontationScreen::AddLog(const Proto::CS::CampConfrontLogInfo& log) {
  AddChild(control->campConfrontLogGrid->object, control->campConfrontLogTemplate)->InitLogInfo(log);
  control->campConfrontLogGrid->RepositionLater();
}

void CampConfrontationScreen::ShowLastLog() {
  auto& logs = *control->campConfrontLogGrid;
  // AddLog leaves the layout for later, but the bounds below must already include the new entry.
  logs.Reposition();
  auto list = logs.object->GetAbove<ScrollView>();
  const Bounds all = list->GetBounds();
  // Scrolls to the end only if the entries are higher than the view; a short list stays at its
  // top.
  const bool isFull = all.Max().y - all.Min().y > list->GetPanel()->View().height;
  if (isFull) list->SetDragAmount(0, 1);
}

void CampConfrontationScreen::UpdateOwnSource() {
  const int32 source = Activity()->CampConfrontSelfSource;
  SetTxt(control->lbRwardSource, source);
  SetTxt(control->lbSource, source);
  // One tier that is reached and not yet fetched is enough: with 1200 points and tiers at 500,
  // fetched, and 1000, not fetched, the button shows.
  Show(control->btnGetReward,
       std::ranges::any_of(resInfo->rewards(), [=](auto& tier) { return tier.source() <= source && !tier.is_get(); }));
  // Zero stands for no tiers and guards the division; the bar then keeps its fill.
  const int32 most = resInfo->rewards().empty() ? 0 : resInfo->rewards().rbegin()->source();
  if (most) control->spProgress->fillAmount = static_cast<float>(source) / static_cast<float>(most);
}

// ---- Against whom, and with what

bool CampConfrontationScreen::IsOwnCamp() const { return selectCamp->Camp() == Role().camp(); }

void CampConfrontationScreen::OnSelectCamp(const Message<UIMsg>& message) {
  selectCamp = message.data.As<CampConfrontItem>();
  UpdateAttackList();
}

void CampConfrontationScreen::UpdateAttackList() {
  // Also called by the currency message, which may come when no camp is chosen.
  if (!selectCamp) return;
  for (auto& camp : control->campItems) camp->btnSelect->Get<Sprite>()->spriteName = camp == selectCamp ? "pick" : "";
  // Rows are used again from the front and made only when they run out. After four means to
  // attack, two means to help take the first two rows, and the other two are hidden below.
  size_t used = 0;
  auto fill = [&](auto& means) {
    for (auto& entry : means) {
      if (used == campAttackItems.size())
        campAttackItems.push_back(AddChild(control->attackGrid->object, control->attackItemTemplate));
      auto item = campAttackItems[used++];
      Show(item, true);
      // The row gets a pointer into resInfo that shares its ownership, so its data stays valid
      // even when ShowCamps replaces resInfo.
      item->Init({resInfo, entry.mutable_value()});
    }
  };
  if (IsOwnCamp())
    fill(*resInfo->mutable_help_items());
  else
    fill(*resInfo->mutable_attack_items());
  for (size_t i = used; i < campAttackItems.size(); i++) Show(campAttackItems[i], false);
  control->attackGrid->Reposition();
}

void CampConfrontationScreen::OnAttack(const Message<UIMsg>& message) {
  // Remembered because OnAttackDone takes no message and has to know what was spent.
  selectAttackItem = message.data.As<CampAttackItem>();
  CClientSendMessage::SendCampConfrontAttackCampReq(selectCamp->Camp(), selectAttackItem->AttackItemId(), 1);
}

void CampConfrontationScreen::OnAttackDone() {
  // Both are read below, and ShowFlyLabel relies on this test as well.
  if (!selectAttackItem || !selectCamp) return;
  // The entry is put into resInfo itself, so a later ShowLogs shows it too. It must be complete
  // before AddLog, which reads it at once.
  auto& log = *resInfo->add_logs();
  log.set_name(Role().name());
  log.set_level(Role().level());
  log.set_top_level(Role().top_level());
  log.set_role_id(Role().role_job());
  log.set_skill_type(Role().skill_type());
  *log.mutable_head_info() = Store()->HeadIconInfo()->AsOthersSeeIt();
  log.set_camp(Role().camp());
  auto& deed = *log.mutable_message();
  deed.set_item_id(selectAttackItem->AttackItemId());
  // Helping one's own camp is the only deed that isn't an attack; the flag chooses both the means
  // and the sentence in the log row.
  deed.set_is_attack(!IsOwnCamp());
  deed.set_attack_camp(selectCamp->Camp());
  // Here camp_source is the amount of this deed and not the camp's total; the rising label shows
  // the same number with a sign.
  deed.set_attack_source(Activity()->AttackCampInfo->camp_source());
  AddLog(log);
  ShowLastLog();
  UpdateOwnSource();
  ShowFlyLabel();
}

// ---- Its effect rises from the camp

void CampConfrontationScreen::ShowFlyLabel() {
  const Color helpColor{84 / 255.0f, 184 / 255.0f, 106 / 255.0f, 1},
      attackColor{232 / 255.0f, 47 / 255.0f, 33 / 255.0f, 1};
  auto start = selectCamp->FlyTipsStartPos;
  Handle<Label> label;
  // A label that has finished is used again, and moved first because it may hang under another
  // camp.
  if (flylabelPool.empty()) {
    label = AddChild(start, control->flyLabelTemplate);
  } else {
    label = flylabelPool.back();
    flylabelPool.pop_back();
    label->object->SetParent(start, false);
  }
  label->object->localPosition = Vector3::zero;
  label->SetText((IsOwnCamp() ? "+" : "-") + std::to_string(Activity()->AttackCampInfo->camp_source()));
  label->color = IsOwnCamp() ? helpColor : attackColor;
  Show(label, true);
  auto rise = label->Get<TweenPlayer>();
  // A used label's tween stands at its end, so it has to begin from the start again.
  rise->resetOnPlay = true;
  rise->onFinished.Set(On<&CampConfrontationScreen::HideFlyLabel>(this));
  rise->Play();
  // Kept in the order of starting, on which HideFlyLabel relies.
  useFlylabelPool.push_back(label);
}

void CampConfrontationScreen::HideFlyLabel() {
  if (useFlylabelPool.empty()) return;
  // The finished call doesn't say which label it means. All labels are copies of one template with
  // the same tween, so the one that started first is the one that ends.
  auto label = useFlylabelPool.front();
  useFlylabelPool.pop_front();
  Show(label, false);
  // The callback is taken off before the label goes back to the pool; ShowFlyLabel sets it anew.
  label->Get<TweenPlayer>()->onFinished.Clear();
  flylabelPool.push_back(label);
}

SCREEN(CampConfrontationScreen);
