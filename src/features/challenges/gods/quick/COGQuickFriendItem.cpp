/*
 * Fills one entry of the helper list and keeps two lists in step: the ticked entries and, in the
 * store, their roles. Index i of one belongs to index i of the other, so every change touches
 * both.
 */
#include "features/challenges/gods/quick/COGQuickFriendItem.h"

#include <algorithm>

#include "com/com_role.pb.h"
#include "core/common/Typed.h"
#include "cs/cs_login.pb.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/friends/HeadIconInfo.h"
#include "lang/Statics.h"
#include "net/NetDataMgr.h"

std::vector<Handle<COGQuickFriendItem>>& COGQuickFriendItem::checkItem() {
  struct Chosen {
    std::vector<Handle<COGQuickFriendItem>> items;
  };
  return Global<Chosen>().items;
}

static auto& ChosenRoles() { return Store()->creatCOGFriendList; }

void COGQuickFriendItem::Init(Shared<Proto::CS::OtherRoleInfoRes> info) {
  role = info;
  name_->SetText(CommonUtil::Typed(info->roleinfo().name()));
  level_->SetText(NetDataMgr::GetLevelShow(info->roleinfo()));
  battleNum->SetText(GetUIText("uiRoleCombatPower") + " " + std::to_string(info->roleinfo().combat_power()));
  HeadIconInfo::SetHeadshotIcon(head, info->head_icon_info().headshot_id(), info->roleinfo().role_job(),
                                info->roleinfo().skill_type());
  // The old listener goes first, so that clearing the box for a new role doesn't run OnDayChanged.
  IToggle->onChange.Clear();
  IToggle->SetValue(false);
  IToggle->onChange.Add(On<&COGQuickFriendItem::OnDayChanged>(this));
}

void COGQuickFriendItem::OnDayChanged() {
  auto& items = checkItem();
  if (!IToggle->Value()) return Leave();
  if (items.size() < maxCheck) {
    items.push_back(this);
    ChosenRoles().push_back(role);
    return;
  }
  // With A and B chosen, ticking C gives C and B. Both lists are changed before A is unticked, so
  // that Leave no longer finds A and returns without removing anything.
  auto first = items[0];
  items[0] = this;
  ChosenRoles()[0] = role;
  first->IToggle->SetValue(false);
}

void COGQuickFriendItem::Leave() {
  auto& items = checkItem();
  auto own = std::ranges::find(items, Handle<COGQuickFriendItem>(this));
  if (own == items.end()) return;
  // The role is erased first, because its index comes from own, which is invalid once items has
  // been erased from.
  ChosenRoles().erase(ChosenRoles().begin() + (own - items.begin()));
  items.erase(own);
}

void COGQuickFriendItem::Fields(FieldList& f) {
  f("head", head, Optional)("name_", name_)("level_", level_)("battleNum", battleNum)("IToggle", IToggle);
}
