/*
 * Keeps the player's red point marks in one set of stores, that of the present role, and saves
 * them when the app pauses or quits. The accessors go through Current(), which makes the set on
 * first use and swaps it when Store() holds another role. RedFlag keeps a check's outcome and
 * sends a message when it changes, while the SetEnable methods switch checks on and run them. A
 * reference from an accessor dies with its set, so don't keep one across a role change or a reset.
 */
#include "ui/redpoints/RedPointManager.h"

#include "account/ProxyUser.h"
#include "account/RoleKey.h"
#include "app/GameAppStateManager.h"
#include "com/com_role.pb.h"
#include "com/com_social.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/QevPlayerPrefs.h"
#include "core/UIMsg.h"
#include "data/Formatting.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"

struct RedPointManager::Stores {
  // The role and name are copied, and the keys built, when the set is made, so RoleBaseInfo must
  // be there by then.
  uint64 role = Store()->roleId;
  std::string name = Store()->RoleBaseInfo->name();

  RedPoint<std::string> handBook{RoleKey("HandbookRedPoint"), HandbookRedPoint::All};
  RedPoint<int32> exchangeShop{RoleKey("ExchangeShopRedPoint"), ExchangeShopRedPointType::All};
  RedPoint<int32> equip{RoleKey("EquipRedPoint"), EquipRedPoint::All};
  RedPoint<int32> skill{RoleKey("SkillRedPointState"), SkillRedPointType::All};
  RedPoint<int32> soulCore{RoleKey("SoulCoreRedPoint"), SoulCoreRedPointPos::All};
  RedPoint<int32> casting{RoleKey("CastingRedPointState"), CastingRedPoint::All};
  RedPoint<uint64> mail{RoleKey("MailRedPointState"), MailRedPointType::All};
  RedPoint<ActivityEventSID> event{RoleKey("EventRedPoint"), EventRedPoint::Page};
  RedPoint<int32> newDay{RoleKey("NewDayState"), NewDayRedPoint::All};
  RedPoint<int32> other{RoleKey("OtherRedPointState"), OtherRedPoint::All};
  RedPoint<int32> dailyRefresh{RoleKey("DailyRefreshState"), DailyRefrashRedPoint::New};
  RedPoint<int32> item{RoleKey("ItemRedPoint"), ItemRedPoint::All};

  // Empties the day's marks once per server day. With day index 120 stored and 121 today the marks
  // go and 121 is stored; a second call finds 121 >= 121 and returns. A server time that steps
  // back changes nothing.
  void BeginDay() {
    auto prefs = QevPlayerPrefs::Instance();
    const std::string dayKey = RoleKey("LastRecordDay");
    const int32 today = Ex::Convert2DayIndex_CCT(ProxyUser::Instance()->ServerTime());
    if (prefs->GetInt(dayKey, 0) >= today) return;
    newDay.RemoveOneTypePoint(NewDayRedPoint::All);
    prefs->SetInt(dayKey, today);
  }
  bool IsPresentRole() const {
    auto store = Store();
    return role == store->roleId && name == store->RoleBaseInfo->name();
  }
  void Save() {
    equip.SaveData(), skill.SaveData(), soulCore.SaveData(), mail.SaveData(), casting.SaveData(), event.SaveData();
    newDay.SaveData(), other.SaveData(), exchangeShop.SaveData(), dailyRefresh.SaveData(), item.SaveData();
    handBook.SaveData();
  }
};

RedPointManager::RedPointManager() {
  auto app = GameAppStateManager::Instance();
  app->AddPauseListener(On<&RedPointManager::OnPause>(this));
  app->AddQuitListener(On<&RedPointManager::OnQuit>(this));
}

// Another role has its own. What the last one's bags held isn't known any more: its marks stay as they are.
RedPointManager::Stores& RedPointManager::Current() {
  // The old set is saved before it is dropped, or marks set since its last save would be lost.
  if (stores_ && !stores_->IsPresentRole()) {
    stores_->Save();
    stores_ = nullptr;
  }
  if (!stores_) stores_ = std::make_shared<Stores>();
  return *stores_;
}

RedPoint<std::string>& RedPointManager::HandBookRedPointState() { return Current().handBook; }
RedPoint<int32>& RedPointManager::ExchangeShopRedPoint() { return Current().exchangeShop; }
RedPoint<int32>& RedPointManager::EquipRedPointState() { return Current().equip; }
RedPoint<int32>& RedPointManager::SkillRedPointState() { return Current().skill; }
RedPoint<int32>& RedPointManager::SoulCoreRedPointState() { return Current().soulCore; }
RedPoint<int32>& RedPointManager::CastingRedPointState() { return Current().casting; }
RedPoint<uint64>& RedPointManager::MailRedPointState() { return Current().mail; }
RedPoint<ActivityEventSID>& RedPointManager::EventRedPointState() { return Current().event; }
RedPoint<int32>& RedPointManager::NewDayState() {
  Current().BeginDay();
  return Current().newDay;
}
RedPoint<int32>& RedPointManager::OtherRedPointState() { return Current().other; }
RedPoint<int32>& RedPointManager::DailyRefreshState() { return Current().dailyRefresh; }
RedPoint<int32>& RedPointManager::ItemRedPointState() { return Current().item; }

void RedPointManager::ResetRedPointManager() {
  Console::Info("Red points are reset");
  Save(false);
  stores_ = nullptr;
}

void RedPointManager::Save(bool withCleaning) {
  if (!stores_) return;
  // Cleaning compares with the bag in Store(), which is the present role's. For another role's set
  // it is skipped: the call would reach Current(), which replaces the set.
  if (withCleaning && stores_->IsPresentRole()) ClearRedundancyData();
  stores_->Save();
}

void RedPointManager::OnPause(bool toBackground) {
  if (toBackground) Save(true);
}

// An empty bag has not arrived yet.
void RedPointManager::ClearRedundancyData() {
  auto& pieces = Store()->RoleBagEquips;
  if (pieces.empty()) return;
  std::vector<int32> kept;
  // CheckEmptyEquipPos marks position 3 under key -3. Such keys belong to no piece and would be
  // cleared without this.
  for (int32 position = -10; position <= 0; position++) kept.push_back(position);
  // The same cast as in KeyOf, so that the keys match: id 4294967301 becomes 5.
  for (auto& [id, piece] : pieces) kept.push_back(static_cast<int32>(id));
  EquipRedPointState().ClearRedundancy(kept);
}

void RedPointManager::ClearMailData() {
  std::vector<uint64> kept;
  for (auto& mail : Store()->LstMails) kept.push_back(mail->id());
  MailRedPointState().ClearRedundancy(kept);
}

RedFlag& RedFlag::operator=(bool on) {
  // An unchanged value sends nothing, so checks may run often. The new value is stored before the
  // message goes out, since receivers may read the flag.
  if (on_ == on) return *this;
  on_ = on;
  if (screen_)
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::RedPoint_Refresh, 0, *screen_);
  else
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
  return *this;
}

void RedPointManager::UpdateMainCity() {
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
}

void RedPointManager::SetEnableMainCityRedPoint(bool on) {
  SetEnableLotteryRedPoint(on);
  SetEnableFashionRedPoint(on);
  SetEnableGhostRedPoint(on);
  SetEnablePlateRedPoint(on);
  SetEnbaleBagRedPoint(on);
}
void RedPointManager::SetEnableLotteryRedPoint(bool on) {
  enableLotteryRedPoint_ = on;
  CheckLotteryRedPoints();
}
void RedPointManager::SetEnableFashionRedPoint(bool on) {
  // std::exchange hands back the old value, so the check runs only on the step from off to on. The
  // member is set first because the check returns at once while it is off.
  if (std::exchange(enableFashionRedPoint_, on) != on && on) CheckFashionSalesRedPoints();
}
void RedPointManager::SetEnableGhostRedPoint(bool on) {
  if (std::exchange(enableGhostRedPoint_, on) != on && on) CheckGhostRedPoints();
}
void RedPointManager::SetEnablePlateRedPoint(bool on) {
  if (std::exchange(enablePlateRedPoint_, on) != on && on) CheckGemRedPoints();
}
void RedPointManager::SetEnbaleBagRedPoint(bool on) {
  if (std::exchange(enableBagRedPoint_, on) != on && on) CheckBagRedPoints();
}
