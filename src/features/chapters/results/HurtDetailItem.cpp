/*
 * Fills one row of the damage list: who the fighter is, what he has done and his share of the
 * whole. Init takes either the hero himself or an ally. Allies with role data are shown by
 * ShowRole like the hero, with icon, level and a button for a friend request, while the others get
 * just a name and their numbers.
 */
#include "features/chapters/results/HurtDetailItem.h"

#include "app/AppGlobal.h"
#include "battle/entity/EnitiyMonsterBase.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/common/Typed.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_monster_property.pb.h"
#include "engine/ui/Widgets.h"
#include "features/city/MainCityScreen.h"
#include "features/friends/FriendNetInfo.h"
#include "net/NetDataMgr.h"
#include "net/send/Social.h"
#include "ui/SmallWords.h"

// A null ally stands for the hero himself; Init passes it on purpose.
static std::string NameOf(const Handle<EnitiyMonsterBase>& ally) {
  if (!ally) return CommonUtil::Typed(Store()->RoleBaseInfo->name());
  if (auto role = ally->otherRoleInfoRes) return CommonUtil::Typed(role->roleinfo().name());
  return GetUIText(ally->monsterInfo->monsterProperty->name());
}

void HurtDetailItem::ShowRole(const Proto::Com::RoleInfo& role) {
  MainCityScreen::SetHeadIconNameByJob(icon, role.role_job(), role.skill_type());
  level->SetText(NetDataMgr::GetLevelShow(role));
  auto store = Store();
  const uint64 id = role.id();
  const std::string name = CommonUtil::Typed(role.name());
  // Neither the hero himself nor somebody who is a friend already can be asked.
  requestFriendBtn->SetActive(id != store->roleId && !store->FriendInfo()->IsInFriendDic(id));
  // The click comes later, when the role may be gone, so the id and the name are copied into the
  // handler.
  BindClick(requestFriendBtn, {this, [this, id, name] {
                                 requestFriendBtn->SetActive(false);
                                 Tip("uiSendFriendRequest", {name});
                                 CClientSendMessage::SendFriendApplyAllReq({id});
                               }});
}

// With oneself set, monster isn't looked at and may be null; otherwise it must be there.
void HurtDetailItem::Init(bool oneself, int32 HurtAll, Handle<EnitiyMonsterBase> monster) {
  // Only ShowRole can bring the button back, so it stays hidden for a monster without role data.
  requestFriendBtn->SetActive(false);
  if (oneself)
    ShowRole(*Store()->RoleBaseInfo);
  else if (monster->otherRoleInfoRes)
    ShowRole(monster->otherRoleInfoRes->roleinfo());
  const int32 damage = oneself ? AppGlobal::m_MainPlayer->roleInfo->RealTotalHurt : monster->monsterInfo->RealTotalHurt;
  // A fight without any damage gives a share of 0 instead of a division by zero. With 250 of 1000
  // the share is 0.25, the bar is filled to a quarter and the text reads "250 (25%)".
  const float share = HurtAll ? static_cast<float>(damage) / static_cast<float>(HurtAll) : 0;
  iSlider->fillAmount = share;
  hand->localPosition = Vector3{share * static_cast<float>(iSlider->Height()), hand->localPosition.y, 0};
  hurtPre->SetText(std::to_string(damage) + " (" + std::to_string(ToInt(share * 100)) + "%)");
  name_->SetText(NameOf(oneself ? nullptr : monster));
}

void HurtDetailItem::Fields(FieldList& f) {
  f("icon", icon)("name_", name_)("level", level)("iSlider", iSlider)("hand", hand)("hurtPre", hurtPre);
  f("roleID", roleID)("requestFriendBtn", requestFriendBtn);
}
