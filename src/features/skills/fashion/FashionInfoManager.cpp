/*
 * Keeps the fashions that the server sent, works out what a style wears, and remembers which
 * fashions are new. info_ holds the records by server, and UpdateFashionInfoList rebuilds list_
 * from those of the chosen server whenever a reply changes them. Putting on and off only sends
 * changed copies; records and hero follow when HandleFashionUpdateRes gets the answer. What a
 * model is to wear ends up in a LoadFashionInfo, with clothes, other pieces by type and weapons by
 * state, built from records or from table rows alone.
 */
#include "features/skills/fashion/FashionInfoManager.h"

#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_item.pb.h"
#include "core/MessageDispatcher.h"
#include "core/QevPlayerPrefs.h"
#include "core/UIMsg.h"
#include "core/ex/Pairs.h"
#include "core/ex/Parse.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_job_change.pb.h"
#include "data/rows/Fashions.h"
#include "db/db_Archive.pb.h"
#include "features/skills/fashion/FashionScreen.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/records/Fashions.h"
#include "net/send/Fashions.h"
#include "ui/GameUIRoots.h"
#include "ui/redpoints/RedPointManager.h"

using namespace Proto::Com;

namespace {

// The styles of the role that may wear a fashion.
std::vector<int32> Wearers(const Data::FashionInfo& row) {
  const auto allowed = Ex::SplitToListInt(row.job_limit(), ',');
  std::vector<int32> wearers;
  for (int32 skillType : {0, 1, 2}) {
    // The limit names styles by other_job_id, but wear info is asked by role_resource, so one is
    // tested and the other returned.
    auto style = DataManager::Instance()->GetJobChangeByIDJOB(Store()->RoleJobId(), skillType);
    if (Has(allowed, style->other_job_id())) wearers.push_back(style->role_resource());
  }
  return wearers;
}
int32 WearState(const Data::FashionInfo& row) { return Ex::ParseInt(row.state_limit()); }

// Changes are made on a copy because the original lies inside info_ and would count as worn before
// the server has answered.
Shared<FashionNetInfo> Copy(const FashionInfo& fashion) { return MakeShared<FashionNetInfo>(*fashion.info); }

// There is room for one fashion of a type, so a later row replaces an earlier one.
void Put(LoadFashionInfo& worn, Ptr<Data::FashionInfo> row) {
  if (FashionTypeOf(*row) == FT_Clothes)
    worn.clothFashion = row;
  else
    worn.commonFashionDic[row->fashion_type()] = row;
}

std::string NewKey() { return "NewFashion" + ProxyUser::Instance()->AccountID(); }

}  // namespace

int32 FashionInfo::Id() const { return info ? info->id() : -1; }
int32 FashionInfo::DataId() const { return data->fashion_id(); }
Map<int32, int32> FashionInfo::Price() const {
  Map<int32, int32> price;
  for (auto& [item, count] : Ex::LeadingPairsOf(data->unlock_price())) price.Add(item, count);
  return price;
}
int32 FashionInfo::ConsumeBagCount() const {
  const auto price = Price();
  return price.empty() ? 0 : Store()->GetRoleBagItemNumByDataId(price.begin()->key);
}
std::string FashionInfo::GetTextColor() const {
  const int32 quality = data->fashion_quality();
  return quality == 1 ? "BCABCE" : quality == 2 || quality == 3 ? "F2C4A1" : "";
}

// ---- The wardrobe

Proto::DB::AccFashionInfo* FashionInfoManager::Own() {
  // Null unless records have come, a server is chosen and it has an entry. HandleFashionBuy makes
  // the missing entry; the other callers give up. The pointer leads into info_ and must not be
  // kept once that is replaced.
  auto server = AccountSystem::Instance()->ChoseServer();
  if (!info_ || !server) return nullptr;
  for (auto& entry : *info_->mutable_fashion_infos())
    if (entry.key() == server->id) return entry.mutable_value();
  return nullptr;
}

void FashionInfoManager::UpdateFashionInfoList() {
  auto* own = Own();
  if (!own) return;
  list_.clear();
  // Each element shares ownership of info_ and points into it. Changes in place are therefore seen
  // through list_, and a list saved before a new reply can still be read. Records without a table
  // row are left out.
  for (auto& entry : *own->mutable_fashion())
    if (auto row = DataManager::Instance()->GetFashionDataById(entry.value().data_id()))
      list_.push_back(MakeShared<FashionInfo>(FashionInfo{{info_, entry.mutable_value()}, row}));
  Store()->UpdateRoleAttrs();  // some clothes have affixes
}

int32 FashionInfoManager::Wearer(int32 roleJob, int32 skillType) {
  return DataManager::Instance()->GetJobChangeByIDJOB(roleJob, skillType)->role_resource();
}
int32 FashionInfoManager::Wearer() { return Wearer(Store()->RoleJobId(), Store()->JobSkillType()); }

std::vector<Shared<FashionInfo>> FashionInfoManager::GetFashionListOnBody(int32 wearer) {
  std::vector<Shared<FashionInfo>> worn;
  for (auto& fashion : list_)
    if (IsCurrentStateWear(*fashion->info, wearer, 0)) worn.push_back(fashion);
  return worn;
}

Shared<FashionInfo> FashionInfoManager::GetFashionInfoById(int32 id) {
  auto found = std::ranges::find_if(list_, [id](auto& fashion) { return fashion->Id() == id; });
  return found == list_.end() ? nullptr : *found;
}

void FashionInfoManager::HandleFashionInfoGetRes(Shared<Proto::CS::FashionInfoGetRes> reply) {
  // Has to be read before info_ is set. After the first reply nothing is marked as new, or the
  // whole wardrobe would be.
  const bool isFirst = !info_;
  // The old list is kept for the comparison below. list_ has to be emptied here because
  // UpdateFashionInfoList leaves it untouched when the reply has no entry for the server.
  const auto before = std::exchange(list_, {});
  info_ = reply;
  UpdateFashionInfoList();
  if (isFirst) {  // on a slow line he stands in the city already
    if (!GetFashionListOnBody(Wearer()).empty()) DressHero();
    return;
  }
  // A fashion is new if no earlier record had its data id; another record of a known fashion
  // doesn't count.
  for (auto& fashion : list_)
    if (fashion->IsHave() && std::ranges::none_of(before, [&](auto& known) {
          return known->IsHave() && known->DataId() == fashion->DataId();
        }))
      AddNewFashion(fashion->DataId());
  if (auto wardrobe = GameUIRoots::Get<FashionScreen>()) wardrobe->TakeRecords();
}

void FashionInfoManager::HandleFashionBuy(Shared<Proto::CS::FashionBuyRes> reply) {
  auto server = AccountSystem::Instance()->ChoseServer();
  if (!server) return;
  // A purchase can come before any records or be the first on this server, so the missing levels
  // are made on the way. A record with the same id is then overwritten, and otherwise one is
  // added.
  if (!info_) info_ = MakeShared<Proto::CS::FashionInfoGetRes>();
  auto* own = Own();
  if (!own) {
    auto* entry = info_->add_fashion_infos();
    entry->set_key(server->id);
    own = entry->mutable_value();
  }
  auto& fashions = *own->mutable_fashion();
  auto found = std::ranges::find(fashions, reply->fashioninfo().id(), [](auto& entry) { return entry.key(); });
  auto& entry = found == fashions.end() ? *fashions.Add() : *found;
  entry.set_key(reply->fashioninfo().id());
  *entry.mutable_value() = reply->fashioninfo();
  UpdateFashionInfoList();
}

void FashionInfoManager::HandleFashionUpdateRes(Shared<Proto::CS::FashionUpateRes> reply) {
  auto* own = Own();
  if (!own) return;
  // Records with an unknown id are ignored here. The list has to be rebuilt before DressHero,
  // which reads it.
  for (auto& changed : reply->update_fashion())
    for (auto& entry : *own->mutable_fashion())
      if (entry.key() == changed.id()) *entry.mutable_value() = changed;
  UpdateFashionInfoList();
  DressHero();
}

void FashionInfoManager::DressHero() {
  auto store = Store();
  if (AppGlobal::m_MainPlayer)
    AppGlobal::m_MainPlayer->SwitchActualModel(store->RoleJobId(), store->JobSkillType(), GetMyLoadFashionInfo());
}

// ---- Dressing

void FashionInfoManager::PutOnFashion(Shared<FashionInfo> selected) {
  // The request holds the chosen fashion with wear info added for the styles that may wear it, and
  // the fashions it excludes with that info removed. If two styles may wear it and only the second
  // has a clashing one on, that one is still found, sent once and cleared for both.
  const auto wearers = Wearers(*selected->data);
  const int32 state = WearState(*selected->data);
  std::vector<Shared<FashionNetInfo>> changes;
  for (auto& fashion : list_) {
    if (fashion->Id() == selected->Id()) {
      changes.push_back(Copy(*fashion));
      AddWearInfo(*changes.back(), wearers, state);
    } else if (HideEachOther(*selected->data, *fashion->data) &&
               std::ranges::any_of(wearers, [&](int32 wearer) {  // none of his styles wears two
                 return IsCurrentStateWear(*fashion->info, wearer, state);
               })) {
      changes.push_back(Copy(*fashion));
      RemoveWearInfo(*changes.back(), wearers, state);
    }
  }
  CClientSendMessage::SendFashionUpdateReq(changes);
}

void FashionInfoManager::PutOffFashion(Shared<FashionInfo> worn) {
  auto change = Copy(*worn);
  RemoveWearInfo(*change, Wearers(*worn->data), WearState(*worn->data));
  CClientSendMessage::SendFashionUpdateReq({change});
}

// ---- What a model wears

Shared<LoadFashionInfo> FashionInfoManager::GetMyLoadFashionInfo() {
  auto worn = MakeShared<LoadFashionInfo>();
  const int32 self = Wearer();
  for (auto& fashion : GetFashionListOnBody(self)) {
    if (FashionTypeOf(*fashion->data) != FT_Weapon) {
      Put(*worn, fashion->data);
      continue;
    }
    if (AppGlobal::cogQuickBak) continue;  // some have moves of their own, and a lent hero has only what he is lent
    // One weapon may be worn in both states and then fills both entries.
    for (int32 state : {1, 2})
      if (IsCurrentStateWear(*fashion->info, self, state)) worn->weaponFashionDic[state] = fashion->data;
  }
  return worn;
}

Shared<LoadFashionInfo> FashionInfoManager::GetLoadFashionInfo(const std::vector<const FashionNetInfo*>& fashions,
                                                               int32 roleJob, int32 skillType) {
  auto worn = MakeShared<LoadFashionInfo>();
  // Passing -1 asks for the style that the player's own role has now, whatever roleJob is.
  if (skillType == -1) skillType = Store()->JobSkillType();
  const int32 wearer = Wearer(roleJob, skillType);
  for (auto* fashion : fashions) {
    auto row = DataManager::Instance()->GetFashionDataById(fashion->data_id());
    if (!row) continue;
    if (FashionTypeOf(*row) == FT_Weapon) {
      for (int32 state : {1, 2})
        if (IsCurrentStateWear(*fashion, wearer, state)) worn->weaponFashionDic[state] = row;
    } else if (IsCurrentStateWear(*fashion, wearer, WearState(*row))) {
      Put(*worn, row);
    }
  }
  return worn;
}

Shared<LoadFashionInfo> FashionInfoManager::GetLoadFashionInfo(const Proto::CS::OtherRoleInfoRes& role, int32 roleJob,
                                                               int32 skillType) {
  std::vector<const FashionNetInfo*> fashions;
  // These pointers lead into role and are used only during the call; the result holds rows of the
  // tables instead.
  for (auto& entry : role.fashion_infos()) fashions.push_back(&entry.value());
  return GetLoadFashionInfo(fashions, roleJob, skillType);
}

// A weapon for any state takes the first that no such weapon has had yet.
Shared<LoadFashionInfo> FashionInfoManager::GetMonsterLoadFashionInfo(const std::vector<Ptr<Data::FashionInfo>>& rows,
                                                                      int32, int32) {
  auto worn = MakeShared<LoadFashionInfo>();
  bool isFirstTaken = false;
  for (auto& row : rows) {
    if (!row) continue;
    if (FashionTypeOf(*row) != FT_Weapon) {
      Put(*worn, row);
      continue;
    }
    // Two weapons of state 0 take states 1 and 2 in turn, and 1 followed by 0 fills both as well.
    // A fixed state is taken even if it is filled: with 0 followed by 1, the second weapon
    // replaces the first in state 1.
    const std::string& state = row->state_limit();
    if (state == "1" || (state == "0" && !isFirstTaken)) {
      worn->weaponFashionDic[1] = row;
      isFirstTaken = true;
    } else if (state == "2" || state == "0") {
      worn->weaponFashionDic[2] = row;
    }
  }
  return worn;
}

Shared<LoadFashionInfo> FashionInfoManager::GetFashionInfo(const std::vector<Ptr<Data::FashionInfo>>& rows) {
  // Weapons for any state are removed from a copy, so that only those with a fixed state are
  // placed. Null rows stay in, and the call below skips them.
  auto fixed = rows;
  std::erase_if(fixed, [](auto& row) { return row && FashionTypeOf(*row) == FT_Weapon && row->state_limit() == "0"; });
  return GetMonsterLoadFashionInfo(fixed, 0, 0);
}

// ---- What is new

Map<int32, bool>& FashionInfoManager::NewFashionDic() {
  // Read from the preferences once and then kept in memory; text that can't be parsed gives an
  // empty map.
  if (new_) return *new_;
  auto marks = FromJson<Map<int32, bool>>(QevPrefs().GetString(NewKey(), "{}"));
  new_ = marks ? *marks : Map<int32, bool>();
  return *new_;
}

void FashionInfoManager::SaveNew() {
  QevPrefs().SetString(NewKey(), ToJson(NewFashionDic()));
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::RedPoint_Refresh, 0, RedPointType::FASHIONSCREEN);
}

void FashionInfoManager::AddNewFashion(int32 fashionId) {
  auto row = DataManager::Instance()->GetFashionDataById(fashionId);
  const std::string job = std::to_string(Store()->OnlyJobId());
  // An entry of either value ends this, so a fashion that was seen doesn't become new again. The
  // limit is searched as text for the id of the current style.
  if (NewFashionDic().contains(fashionId) || (row && row->job_limit().find(job) == std::string::npos)) return;
  NewFashionDic()[fashionId] = false;
  SaveNew();
}

void FashionInfoManager::SetNewFashionInfo(int32 fashionId) {
  // The entry is set to true and not erased, because its presence is what stops AddNewFashion from
  // marking the fashion again.
  NewFashionDic()[fashionId] = true;
  SaveNew();
}
