/*
 * Keeps two cards up to date during a trial, one for the player and one for his partner, who is
 * another player in a room and an image outside one. Names and levels are filled on call, while
 * bars, buffs and damage are read anew in Update. Both sides run through the same code by way of
 * Card, which gathers the parts of one of them. Between fights a click on a buff opens its
 * details, and preBtn alone says whether they are shown. The share of the damage is also left in
 * the store as TTOBPvpHurtPre.
 */
#include "features/trial/TheTrialOfBraveRoleInfo.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "core/common/Typed.h"
#include "cs/cs_login.pb.h"
#include "data/data_warrior_trial_buff.pb.h"
#include "data/rows/Icons.h"
#include "engine/ui/Widgets.h"
#include "features/city/MainCityScreen.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/items/ItemShowCompent.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/NetworkUserData.h"
#include "features/session/RelaySceneClient.h"
#include "features/trial/TheTrialOfBraveBuffItem.h"
#include "features/trial/WarriorTrialBuffVo.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

// One side's parts under common names. The handles are copies, but the two states are references
// into the component, so playing a card with its dragState changes the component's own value, and
// a Card must not outlive its owner.
struct TheTrialOfBraveRoleInfo::Card {
  Handle<Sprite> hp, endurance, background;
  Handle<Grid> buffs;
  Handle<PositionTween> blackBg, info;
  Handle<SceneObject> arrow;
  int32 &dragState, &clickState;
  void Play(TheTrialOfBraveRoleInfo& owner, int32& state) const {
    owner.ChangeArrowState(blackBg, info, arrow->Get<ScaleTween>(), state);
  }
};

TheTrialOfBraveRoleInfo::Card TheTrialOfBraveRoleInfo::Own() {
  // Filled by position. Neighbours share a type, so a swapped pair would still compile and show,
  // say, life on the endurance bar.
  return {roleHp,   roleEndurance, roleBG,        roleBuffGrid,      roleBlackBg,
          roleInfo, roleArrow,     roleDragState, roleDragClickState};
}
TheTrialOfBraveRoleInfo::Card TheTrialOfBraveRoleInfo::Other() {
  return {otherRoleHp,   otherRoleEndurance, otherRoleBG,        otherRoleBuffGrid,      otherRoleBlackBg,
          otherRoleInfo, otherRoleArrow,     otherRoleDragState, otherRoleDragClickState};
}

void TheTrialOfBraveRoleInfo::Start() {
  BindClick(roleIcon, On<&TheTrialOfBraveRoleInfo::OnClickBtnRoleInfo>(this));
  BindClick(otherRoleIcon, On<&TheTrialOfBraveRoleInfo::OnClickBtnOtherRoleInfo>(this));
  BindClick(BtnCloseBuffDetail, On<&TheTrialOfBraveRoleInfo::OnClickCloseBuffInfo>(this));
  BindClick(roleArrow, On<&TheTrialOfBraveRoleInfo::OnClickBtnArrow>(this));
  BindClick(otherRoleArrow, On<&TheTrialOfBraveRoleInfo::OnClickBtnOtherArrow>(this));
  // With nobody at the player's side, the second card and damage line are hidden and the table is
  // laid out again without them.
  if (Partner()) return;
  HidePartner();
  if (auto table = Get<TableLayout>()) table->Reposition();
}

// Another player, or the likeness of one.
Handle<EntityBase> TheTrialOfBraveRoleInfo::Partner() const {
  if (!AppGlobal::isInPvp) return Store()->GetTTOBImageEntity();
  auto room = RelaySceneClient::Instance;
  // The room may be absent or have nobody in its list; callers take null as playing alone.
  if (!room || room->networkPlayerList.empty()) return nullptr;
  return room->networkPlayerList[0];
}
void TheTrialOfBraveRoleInfo::HidePartner() {
  Show(otherRoleDamageInfo, false);
  Show(info2, false);
}

// ---- Who they are

void TheTrialOfBraveRoleInfo::UpdateRoleInfo() {
  auto store = Store();
  const std::string name = store->RoleBaseInfo->name();
  roleName->SetText(name);
  roleDamageInfo->setName(name);
  roleLevel->SetText(store->GetLevelShow());
  PlayerInfoItem::LoadCampIcon(store->RoleBaseInfo->camp(), roleCamp, 1);
  MainCityScreen::SetHeadIconNameByJob(roleIcon, store->RoleJobId(), store->JobSkillType());
  UpdateOtherInfo();
}

void TheTrialOfBraveRoleInfo::UpdateOtherInfo() {
  // Cleared first, so that a partner who has left does not remain the one whose profile
  // OnClickBtnOtherRoleInfo opens.
  uid = 0;
  auto portal = GameNetPortal::Instance();
  // A connected player comes before an image, which is used only if this loop finds nobody but the
  // local client.
  for (auto& [client, member] : portal->ConnectPlayerDic)
    if (client != portal->LocalClientId()) uid = member->UID;
  auto image = Store()->curImageInfo;
  if (uid == 0 && !image) return;
  auto record = uid ? Store()->GetOtherRoleInfo(uid) : image;
  if (!record) return Console::Error("Nothing is known of the partner " + std::to_string(uid));
  const auto& role = record->roleinfo();
  // For an image the loop above gave no id, so it is taken from his record.
  uid = role.id();
  const std::string name = CommonUtil::Typed(role.name());
  otherRoleName->SetText(name);
  otherRoleDamageInfo->setName(name);
  PlayerInfoItem::LoadCampIcon(role.camp(), otherRoleCamp, 1);
  otherRoleLevel->SetText(NetDataMgr::GetLevelShow(role));
  MainCityScreen::SetHeadIconNameByJob(otherRoleIcon, role.role_job(), role.skill_type());
}

// ---- Every frame

void TheTrialOfBraveRoleInfo::Update() {
  // The cards move only when the flag flips. iSBattleFinish starts as true, so a fight already
  // under way at the first frame counts as a flip.
  if (iSBattleFinish != BattleSceneManager::Instance()->IsBattleFinish) {
    iSBattleFinish = BattleSceneManager::Instance()->IsBattleFinish;
    FollowBattle(Own());
    FollowBattle(Other());
  }
  // A fight closes the details, and while it lasts OnClickBtnBuffInfo opens none.
  if (!iSBattleFinish) preBtn = nullptr;
  Show(buffDetailItem, static_cast<bool>(preBtn));  // a buff that is sold takes its icon along
  auto hero = AppGlobal::m_MainPlayer;
  if (!hero) return;
  ShowBars(*hero, Own());
  UpdateBuffHave();
  const int32 own = hero->roleInfo->DamageNum;
  auto partner = Partner();
  if (!partner) {
    // Alone the player has a full bar, 100 percent and a stored share of 1, even before he has
    // done any damage.
    roleDamageInfo->setDamage(1, own, 100);
    HidePartner();
    Store()->TTOBPvpHurtPre = 1;
    return;
  }
  Show(otherRoleDamageInfo, true);
  Show(info2, true);
  // The partner's bars wait until he has his m_EntityGo, while his damage below is shown without
  // it.
  if (partner->m_EntityGo) {
    ShowBars(*partner, Other());
    if (AppGlobal::isInPvp) UpdateotherBuffHave();
  }
  // A player's damage is counted in his roleInfo; for a partner of another kind it is taken from
  // his unit's RealTotalHurt.
  auto player = partner.As<EntityPlayerMain>();
  ShowShares(own, player ? player->roleInfo->DamageNum : partner->GetUnitInfo()->RealTotalHurt);
}

// Out of the way while they fight, unless the player has chosen otherwise.
void TheTrialOfBraveRoleInfo::FollowBattle(Card card) {
  // 1 runs the tweens forward as a fight starts, 2 runs them back as it ends.
  int32 state = iSBattleFinish ? 2 : 1;
  if (card.clickState == 0 || iSBattleFinish) return card.Play(*this, state);
  card.dragState = 1;
  card.Play(*this, card.dragState);
}

void TheTrialOfBraveRoleInfo::ShowBars(EntityBase& fighter, Card card) {
  UnitBaseInfo& unit = *fighter.GetUnitInfo();
  auto endurance = unit.EnduranceLogic();
  // Endurance below zero is shown as an empty bar.
  card.endurance->fillAmount = std::max(endurance->CurEndurance(), 0.0f) / endurance->MaxEndurance();
  // The casts keep the fraction, so 50 of 200 life fills a quarter of the bar.
  card.hp->fillAmount = static_cast<float>(unit.Hp()) / static_cast<float>(unit.HpMax());
}

// The host's share is what both report in the end. Who fights alone has done all, whatever his likeness does.
void TheTrialOfBraveRoleInfo::ShowShares(int32 own, int32 other) {
  // At least 1, so that nothing is divided by zero before the first hit.
  const float total = static_cast<float>(std::max(1, own + other));
  const float ownShare = static_cast<float>(own) / total, otherShare = static_cast<float>(other) / total;
  int32 ownPercent = 0, otherPercent = 0;
  // Before any damage both percentages stay 0, and the share in the store is left as it was.
  if (own != 0 || other != 0) {
    const bool isHost = !AppGlobal::isJustCliect();
    const float hosts = isHost ? ownShare : otherShare;
    Store()->TTOBPvpHurtPre = AppGlobal::isInPvp ? hosts : 1;
    // Both machines make a whole number of the host's share and give the client the rest, so their
    // screens agree and the two add up to 100. With 100 damage by the host and 200 by the client,
    // the share 0.333 becomes 33, and the client is shown with 67 on either screen.
    const int32 percent = ToInt(hosts * 100);
    ownPercent = isHost ? percent : 100 - percent;
    otherPercent = 100 - ownPercent;
  }
  roleDamageInfo->setDamage(ownShare, own, ownPercent);
  otherRoleDamageInfo->setDamage(otherShare, other, otherPercent);
}

// ---- Their buffs

void TheTrialOfBraveRoleInfo::UpdateBuffHave() { ShowBuffs(Store()->TTOBBuffInfos, Own()); }
void TheTrialOfBraveRoleInfo::UpdateotherBuffHave() { ShowBuffs(Store()->TTOBOtherPlayerBuffInfos, Other()); }

void TheTrialOfBraveRoleInfo::ShowBuffs(const Buffs& buffs, Card card) {
  constexpr int32 kPerLine = 5, kLine = 50, kFirst = 160, kNone = 108;
  auto& icons = *card.buffs->object;
  size_t same = 0;  // that show what the role has now
  // Update comes here every frame, so the icons are rebuilt only after a change. The count goes up
  // for each buff that matches the next icon in order, and it reaches both sizes only if nothing
  // was added, removed or replaced.
  for (auto& [id, buff] : buffs)
    if (same < icons.ChildCount() && icons.Child(same)->Get<TheTrialOfBraveBuffSmallItem>()->buffInfo == buff) same++;
  if (same == buffs.size() && same == icons.ChildCount()) return;
  TransformExtension::DestroyImmediateAllChild(card.buffs->object);
  if (buffs.empty()) return card.background->SetHeight(kNone);
  for (auto& [id, buff] : buffs) {
    auto icon = AddChild(card.buffs->object, buffItem->object);
    ItemShowCompent::SetItemIcon(icon->Get<Sprite>(), IconRes(*buff->data));
    ItemShowCompent::SetItemQuality(icon->Child(0)->Get<Sprite>(), buff->data->rare());
    // Kept on the icon for the comparison above and for the click, which finds its buff through
    // it.
    icon->Get<TheTrialOfBraveBuffSmallItem>()->buffInfo = buff;
    BindClick(icon, On<&TheTrialOfBraveRoleInfo::OnClickBtnBuffInfo>(this));
  }
  card.buffs->Reposition();
  if (auto table = Get<TableLayout>()) table->Reposition();
  // Whole division gives the number of further lines: 5 buffs stay at 160, 6 need 210 and 11 need
  // 260.
  card.background->SetHeight((static_cast<int32>(buffs.size()) - 1) / kPerLine * kLine + kFirst);
}

void TheTrialOfBraveRoleInfo::OnClickBtnBuffInfo(Handle<SceneObject> icon) {
  if (!BattleSceneManager::Instance()->IsBattleFinish) return;
  // A second click on the same icon closes the details.
  if (preBtn == icon) return OnClickCloseBuffInfo();
  preBtn = icon;
  // Only the content is set here; Update shows the panel because preBtn is set.
  buffDetailItem->UpdateBuffD(icon->Get<TheTrialOfBraveBuffSmallItem>()->buffInfo, TTOBStoreType::Sell);
}
void TheTrialOfBraveRoleInfo::OnClickCloseBuffInfo() { preBtn = nullptr; }

// ---- Clicks on the cards

void TheTrialOfBraveRoleInfo::ChangeArrowState(Handle<Tween> a, Handle<Tween> b, Handle<Tween> c, int32& state) {
  // State 1 plays forward and becomes 2, state 2 plays back and becomes 1, which is what 3 - state
  // does. With another value nothing moves or changes.
  if (state != 1 && state != 2) return;
  for (auto& tween : {a, b, c})
    if (tween) tween->Play(state == 1);
  state = 3 - state;
}
void TheTrialOfBraveRoleInfo::OnClickBtnArrow() {
  roleDragClickState = 1;
  Own().Play(*this, roleDragState);
}
void TheTrialOfBraveRoleInfo::OnClickBtnOtherArrow() {
  otherRoleDragClickState = 1;
  Other().Play(*this, otherRoleDragState);
}

static void ShowProfile(uint64 role) {
  // The partner's uid is 0 while nobody is known, and during a fight no profile opens.
  if (role == 0 || !BattleSceneManager::Instance()->IsBattleFinish) return;
  Click();
  RoleInfoScreen::ShowOtherRoleInfo(role, nullptr, nullptr, false);
}
void TheTrialOfBraveRoleInfo::OnClickBtnRoleInfo() { ShowProfile(Store()->RoleBaseInfo->id()); }
void TheTrialOfBraveRoleInfo::OnClickBtnOtherRoleInfo() { ShowProfile(uid); }

void TheTrialOfBraveRoleInfo::Fields(FieldList& f) {
  f("roleName", roleName)("roleLevel", roleLevel)("roleIcon", roleIcon)("roleCamp", roleCamp)("roleBG", roleBG);
  f("roleHp", roleHp)("roleEndurance", roleEndurance)("roleBuffGrid", roleBuffGrid)("roleArrow", roleArrow);
  f("roleBlackBg", roleBlackBg)("roleInfo", roleInfo)("otherRoleName", otherRoleName)("otherRoleLevel", otherRoleLevel);
  f("otherRoleIcon", otherRoleIcon)("otherRoleCamp", otherRoleCamp)("otherRoleBG", otherRoleBG);
  f("otherRoleHp", otherRoleHp)("otherRoleEndurance", otherRoleEndurance)("otherRoleBuffGrid", otherRoleBuffGrid);
  f("otherRoleArrow", otherRoleArrow)("otherRoleBlackBg", otherRoleBlackBg)("otherRoleInfo", otherRoleInfo);
  f("buffItem", buffItem)("info2", info2)("roleDamageInfo", roleDamageInfo);
  f("otherRoleDamageInfo", otherRoleDamageInfo)("buffDetailItem", buffDetailItem);
  f("BtnCloseBuffDetail", BtnCloseBuffDetail);
}

// ---- Their damage

void TheTrialOfBraveRoleDamageInfo::setName(const std::string& name) { sProleName->SetText(name); }
// damagePer fills the bar, from 0 to 1, while Per is the whole percentage for the text: 1200 and
// 33 read as 1200[33%].
void TheTrialOfBraveRoleDamageInfo::setDamage(float damagePer, int32 damageNum, int32 Per) {
  sPdamagePer->fillAmount = damagePer;
  sPdamageNum->SetText(std::to_string(damageNum) + "[" + std::to_string(Per) + "%]");
}
void TheTrialOfBraveRoleDamageInfo::Fields(FieldList& f) {
  f("sProleName", sProleName)("sPdamageNum", sPdamageNum)("sPdamagePer", sPdamagePer);
}
