/*
 * Collects what is known of a role, opens the profile screen and runs its three pages: person,
 * equipment and skills. A profile is either asked for by role id, which waits for two server
 * answers, or built at once from a monster; both ways end in the statics info1 and info2, which
 * must be set before the screen opens. OnLoadSuccess then wires the messages, lets ShowNpc or
 * ShowPlayer fill the pages and moves other open pages out of sight. HandlePanelChange switches
 * pages from there on, and OnClose puts the moved pages back.
 */
#include "features/forge/RoleInfoScreen.h"

#include "account/AccountSystem.h"
#include "app/AppGlobal.h"
#include "app/OtherRoles.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/unit/RoleAttrLayer.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/MsgConst.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "data/data_npc_battle.pb.h"
#include "engine/ui/EventCamera.h"
#include "features/forge/RoleInfoScreenControl.h"
#include "features/friends/HeadIconInfo.h"
#include "features/friends/NoticeMessageScreen.h"
#include "features/friends/SocialScreen.h"
#include "features/guild/GuildData.h"
#include "features/items/RoleBagItemVo.h"
#include "features/session/MultiplayManager.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "features/skills/talents/TopTreeDataMgr.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/records/GuildRoles.h"
#include "net/records/OtherRoles.h"
#include "net/send/Guild.h"
#include "net/send/Roles.h"
#include "ui/GameUIRoots.h"
#include "ui/widgets/FitScreen.h"
#include "ui/widgets/Show3DRoleModel.h"

using Proto::CS::OtherRoleInfoRes;
using enum UISoundID;

// The fields marked Optional may be missing from a layout, so code that uses them has to test them
// first, as SetComponentForPCVersion does. The others are used without a test.
void RoleInfoScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("roleInfoPanel", roleInfoPanel)("roleEquipPanel", roleEquipPanel)("roleSkillPanel", roleSkillPanel);
  f("btnClose", btnClose)("lbTitle", lbTitle)("equipDetailControl", equipDetailControl);
  f("btnCloseEquip", btnCloseEquip)("goRoleParent", goRoleParent)("camera3D", camera3D)("texture3d", texture3d);
  f("dragObject", dragObject)("spBg", spBg)("point1", point1)("point2", point2)("weapone1", weapone1, Optional);
  f("weapone2", weapone2, Optional)("lightBg", lightBg, Optional)("skillBg", skillBg, Optional);
  f("screenMask", screenMask);
}

// ---- Whom it shows

void RoleInfoScreen::ShowOtherRoleInfo(uint64 roleId, Handle<SceneObject> previous, Action<> onSendMsg, bool isNpc) {
  preScreen = previous;
  onSendMessage = std::move(onSendMsg);
  auto asked = asked_ = MakeShared<Asked>();
  auto takeRole = [asked](const Shared<OtherRoleInfoRes>& profile) {
    auto store = Store();
    // The player's own profile is built from local data instead of the server's answer. In the
    // limit state, when he plays a lent hero, the server's answer is used even for his own id.
    const bool isOwn = profile->roleinfo().id() == store->roleId && !store->isLimitState;
    asked->role = isOwn ? GetMyRoleInfoRes() : profile;
    OpenOnceKnown(asked);
  };
  auto takeGuild = [asked](const Shared<ResGuildRoleInfo>& profile) {
    asked->guild = profile;
    OpenOnceKnown(asked);
  };
  CClientSendMessage::SendGetOtherRoleInfoReq(roleId, isNpc, takeRole);
  CClientSendMessage::SendGuildRoleInfoReq(roleId, takeGuild);
}

void RoleInfoScreen::OpenOnceKnown(const Shared<Asked>& asked) {
  // Drops the answers to an earlier question: if A is asked for and then B, asked_ points to B's
  // record, and A's late answers no longer match. It also waits here while one half is missing.
  if (asked != asked_ || !asked->role || !asked->guild) return;
  info1 = asked->role;
  info2 = asked->guild;
  GameUIRoots::Open<RoleInfoScreen>();
}

// Writes the values as a plain JSON list and drops the keys: records {7: a, 9: b} become [a, b].
template <class T>
static std::string ListOf(const Map<int32, Shared<T>>& records) {
  std::vector<Shared<T>> list;
  for (auto& [key, record] : records) list.push_back(record);
  return ToJson(list);
}

// Builds the same message that the server sends for others, so the pages need only one way to read
// a profile. The parts are copied into it, so later changes in the store don't show up in a
// profile already made.
Shared<OtherRoleInfoRes> RoleInfoScreen::GetMyRoleInfoRes() {
  auto store = Store();
  auto profile = MakeShared<OtherRoleInfoRes>();
  auto& role = *profile->mutable_roleinfo();
  // The whole base record is copied first and the private parts are cleared afterwards. A new
  // private field in RoleInfo would therefore be passed on until it gets a clear call here too.
  role = *store->RoleBaseInfo;
  role.set_combat_power(store->FightForce());
  // Other players don't get to see these.
  role.clear_active_degree_info();
  role.clear_draw_card_info();
  role.clear_shop_info();
  role.clear_cache_info();
  role.clear_maincityareainfo();
  role.clear_daily_level_info();
  role.clear_guide_info();
  role.clear_guide_id();
  role.clear_sign_infos();

  for (auto& [id, piece] : store->EquipsOnBody()) *profile->add_equip_infos() = *piece->eInfo;
  SkillLinkInfo_ links;
  links.data = store->SkillLinkDic();
  links.job = store->JobSkillType();
  profile->set_skill_link(ToJson(links));
  profile->set_soulcore_link(ListOf(store->SoulCoresOnSkills()));
  profile->set_skill_tree(ToJson(store->SkillInfos()));
  profile->set_equiped_soulcore(ToJson(store->EquipedSoulcore()));
  for (auto& fashion : store->FashionInfo()->FashionInfoList()) {
    auto& entry = *profile->add_fashion_infos();
    entry.set_key(fashion->Id());
    *entry.mutable_value() = *fashion->info;
  }
  for (auto& ghost : store->GhostGodList()) *profile->add_ghost_gods() = *ghost;
  *profile->mutable_talents() = TopTreeDataMgr::Instance()->Record();
  *profile->mutable_head_icon_info() = store->HeadIconInfo()->AsOthersSeeIt();
  return profile;
}

// Both checks come before the first static is written, so an entity that isn't such a monster, or
// has no row, leaves the profile set before as it was.
void RoleInfoScreen::SetNpcRoleInfo(Handle<EntityBase> entity) {
  auto monster = entity.As<EntityMonsterNormal>();
  if (!monster) return;
  auto& unit = *monster->monsterInfo;
  auto row = DataManager::Instance()->GetNpcBattleByMonsterId(unit.property_id);
  if (!row) return Console::Error("No profile of monster " + std::to_string(unit.property_id));
  info1 = MakeShared<OtherRoleInfoRes>();
  auto& role = *info1->mutable_roleinfo();
  // The id is that of the table row, not of a player. The screen compares it with the store's
  // roleId to tell the player's own profile from others.
  role.set_id(static_cast<uint64>(row->id()));
  role.set_name(GetUIText(row->name()));
  role.set_level(unit.Level());
  role.set_top_level(unit.ExLevel());
  role.set_role_job(row->role_id());
  role.set_skill_type(row->job_id());
  role.set_camp(row->campid());
  SkillLinkInfo_ links;
  links.data = unit.SkillLinkDic;
  links.job = row->role_id();
  info1->set_skill_link(ToJson(links));
  info1->set_soulcore_link(ToJson(unit.EquipSoulCore));
  info1->set_equiped_soulcore(ToJson(unit.SoulCoreList));
  monsterLoadFashion = monster->MonsterFashionInfo;
  // An empty guild record replaces the one of the role shown before. Clearing asked_ does the same
  // for answers still on their way: they no longer match and can't put a player over this NPC.
  info2 = MakeShared<ResGuildRoleInfo>();
  asked_ = nullptr;
  preScreen = nullptr;
  onSendMessage = nullptr;
  // Must be set before Open, because OnLoadSuccess chooses between ShowNpc and ShowPlayer by it.
  // OnClose sets it back to false.
  isNpc = true;
  GameUIRoots::Open<RoleInfoScreen>();
}

// ---- The screen

void RoleInfoScreen::InitLanguage() { control->roleInfoPanel->InitLanguage(); }

void RoleInfoScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // Without a profile the screen falls back to the player himself, and without a guild record to
  // an empty one, so the code below can use both without a test.
  if (!info1) info1 = GetMyRoleInfoRes();
  if (!info2) info2 = MakeShared<ResGuildRoleInfo>();
  BindClick(control->btnClose, On<&RoleInfoScreen::OnClickBtnClose>(this));
  BindClick(control->btnCloseEquip, On<&RoleInfoScreen::OnClickCloseEquip>(this));
  equipDetailInfo = control->equipDetailControl->object->Add<EquipBagInfo>();
  equipDetailInfo->mControl = control->equipDetailControl;
  // The detail window is told whose piece it shows only if the profile isn't the player's own.
  if (info1->roleinfo().id() != Store()->roleId) equipDetailInfo->stranger = info1;
  equipDetailInfo->ShowActions(false);
  auto& layers = control->equipDetailControl->infoPanels;
  // Stacks the layers of the detail window in list order, starting at the depth of the first: with
  // 5 there, three layers get 5, 6 and 7. The list must not be empty.
  for (int32 depth = layers[0]->depth; auto& panel : layers) panel->depth = depth++;
  Show(control->equipDetailControl, false);
  ListenToPages();

  // Goes before ShowNpc, which replaces the guild and progress texts written here with the one for
  // unknown.
  control->roleInfoPanel->SetExtraInfo(*info2, info1->roleinfo().id() == Store()->roleId);
  show3dRoleModel = std::make_unique<Show3DRoleModel>(control->goRoleParent, control->camera3D, control->texture3d,
                                                      control->dragObject, 1500, 1024);
  if (isNpc)
    ShowNpc();
  else
    ShowPlayer();
  // The first page becomes the current one before HandlePanelChange is called with it, which also
  // sets the title and the place of the background.
  goCurrentPanel = control->roleInfoPanel->object;
  Show(control->roleEquipPanel, false);
  Show(control->roleSkillPanel, false);
  HandlePanelChange(goCurrentPanel);
  // Hidden before the others are moved: PutOthersAside skips pages that aren't active, so the
  // caller's page stays in place and only has to be shown again at the end.
  Show(preScreen, false);
  PutOthersAside();
  title_.emplace();
  SetComponentForPCVersion();
}

// Rooms have panels and heroes of their own, which would be seen through this page. Hidden, they would miss who comes.
static constexpr Vector3 kAside{0, 10000, 0};
// Can run more than once while the screen is open, as ShowAgain calls it too. A page already in
// aside_ is skipped; moved twice, it would sit 20000 up and come back by only 10000 in OnClose.
void RoleInfoScreen::PutOthersAside() {
  auto invitations = GameUIRoots::Get<NoticeMessageScreen>();  // a friend waits for an answer
  for (auto* page : mPanelRoot->Parent()->Children()) {
    if (mPanelRoot == Handle<SceneObject>(page) || !page->ActiveSelf() || Has(aside_, page)) continue;
    if (invitations && invitations->mPanelRoot == Handle<SceneObject>(page)) continue;
    page->localPosition += kAside;
    aside_.push_back(page);
  }
}

void RoleInfoScreen::ListenToPages() {
  auto& first = *control->roleInfoPanel;
  for (UIMsg event : {UIMsg::Friend_ListGet, UIMsg::Friend_List_Add, UIMsg::Friend_List_Reduce,
                      UIMsg::Friend_BlackList_Add, UIMsg::Friend_BlackList_Reduce, UIMsg::Friend_AddList_Add})
    Listen(event, On<&RoleInfoPanel::UpdateBtnGroup>(&first));
  Listen(MsgConst::Msg_UpdateMaincityRedPoint, On<&RoleInfoPanel::UpdateHeadRedPoint>(&first));
  // These messages tell of changes to the player himself. On somebody else's profile they would
  // put the player's own portrait, title or guild on that page.
  if (info1->roleinfo().id() == Store()->roleId) {
    Listen(UIMsg::HeadIcon_ChangeHeadshotSuccess, On<&RoleInfoPanel::OnChangeHeadshot>(&first));
    Listen(UIMsg::HeadIcon_ChangeHeadframesSuccess, On<&RoleInfoPanel::OnChangeHeadframes>(&first));
    Listen(UIMsg::HeadIcon_ChangeTitleSuccess, On<&RoleInfoPanel::OnChangeTitle>(&first));
    for (UIMsg event : {UIMsg::Guild_Create, UIMsg::Guild_Exit})
      Listen(event,
             [this](const Message<UIMsg>&) { control->roleInfoPanel->ShowGuild(Store()->GuildNetInfo()->guildName); });
    Listen(UIMsg::HeadIcon_UpdateNetPlayerInfo, [this](const Message<UIMsg>&) {
      control->roleInfoPanel->OnChangeHeadshot();
      control->roleInfoPanel->OnChangeHeadframes();
      control->roleInfoPanel->OnChangeTitle();
    });
  }
  // Messages carry untyped data; if it isn't of the expected type, the cast gives nothing and the
  // message is ignored. The same goes for the skill and soul core messages below.
  Listen(UIMsg::Panel_Change, [this](const Message<UIMsg>& message) {
    if (auto panel = message.data.As<SceneObject>()) HandlePanelChange(panel);
  });
  Listen(UIMsg::Equip_Select, On<&RoleInfoScreen::HandleEquipSelect>(this));
  Listen(UIMsg::Skill_Select, [this](const Message<UIMsg>& message) {
    if (auto skill = message.data.As<SkillInfoTemp>()) control->roleSkillPanel->OnSkillSelect(*skill);
  });
  Listen(UIMsg::SoulCore_Select, [this](const Message<UIMsg>& message) {
    if (auto core = message.data.As<SoulCoreInfoTemp>()) control->roleSkillPanel->OnSoulCoreSelect(*core);
  });
}

void RoleInfoScreen::ShowNpc() {
  auto store = Store();
  auto& role = info1->roleinfo();
  auto& first = *control->roleInfoPanel;
  first.Init(this, *store->RoleAttackInfo);
  first.SetFashionInfo(monsterLoadFashion);
  // Has to follow Init, which writes the role id and the tower record and updates the buttons. The
  // force is set after that, from the battle level of the entered instance if it has a row.
  first.HideForNpc();
  if (auto row = DataManager::Instance()->GetInstById(store->InstEnterId(), -1))
    first.SetFightForce(row->battle_level());
  control->roleSkillPanel->Init(info1);
  show3dRoleModel->UpdateRoleModel(role.role_job(), role.skill_type(), monsterLoadFashion, nullptr, 180, 1);
  if (auto area = control->dragObject->Get<Widget>()) area->depth = 6;
}

void RoleInfoScreen::ShowPlayer() {
  auto store = Store();
  auto& role = info1->roleinfo();
  auto fashion = FashionInfoManager::GetLoadFashionInfo(*info1, role.role_job(), role.skill_type());
  show3dRoleModel->UpdateRoleModel(role.role_job(), role.skill_type(), fashion, nullptr, 180, 1);

  // If the skill links lack key 0, it is filled from the store and the links are written back into
  // info1. This must happen before the attributes are worked out and the skill page is filled,
  // since both get info1.
  if (auto links = GetSkillLinkInfo(*info1); links && !links->data.contains(0)) {
    links->data[0] = store->skillDic0;
    info1->set_skill_link(ToJson(*links));
  }
  std::vector<Shared<Proto::Com::EntryAttr>> entries, allEntries;
  AppGlobal::DependEntries dependEntries;
  auto attributes = AppGlobal::GetOtherRoleAttrInfo(*info1, entries, dependEntries, &allEntries);
  const bool isSelf = role.id() == store->roleId;
  // For the player himself the store's attributes replace those worked out from the profile,
  // except in the limit state, where the store's would not belong to the lent hero.
  if (isSelf && !store->isLimitState) attributes = store->RoleAttackInfo;  // not those of a lent hero
  auto& first = *control->roleInfoPanel;
  first.Init(this, *attributes);
  first.SetFashionInfo(fashion);
  first.ShowActions(!isSelf);
  // Replaces the base force that Init has written. The equipment page below gets the same combat
  // power in both of its places, so the pages agree.
  first.SetFightForce(role.combat_power());
  control->roleEquipPanel->Init(info1, *attributes, allEntries);
  Show(control->roleEquipPanel->object->Find("whereToChange"), isSelf);
  control->roleEquipPanel->lbFightForce->SetText(std::to_string(role.combat_power()));
  control->roleEquipPanel->roleAttrInfoPanel->SetFightForce(role.combat_power());
  control->roleSkillPanel->Init(info1);
}

// ---- Pages

void RoleInfoScreen::HandlePanelChange(Handle<SceneObject> panel) {
  const bool isFirst = panel == control->roleInfoPanel->object, isEquip = panel == control->roleEquipPanel->object;
  control->spBg->object->localPosition = (isFirst ? control->point1 : control->point2)->localPosition;
  control->lbTitle->SetText(GetUIText(isFirst   ? "UIRoleInfoScreen_RoleInfoTitle"
                                      : isEquip ? "uiBagInfoTitleEquip"
                                                : "uiFunctionSkillTree"));
  if (isEquip) control->roleEquipPanel->roleAttrInfoPanel->CloseAllTips();
  // Hiding comes before showing, since the panel may already be the current one, as in
  // OnLoadSuccess. The other way round, it would end up hidden.
  Show(goCurrentPanel, false);
  goCurrentPanel = panel;
  Show(panel, true);
}

void RoleInfoScreen::HandleEquipSelect(const Message<UIMsg>& message) {
  auto piece = message.data.As<Shared<RoleBagItemVo>>();
  // Two things can be missing: the message may carry another type, or the right type with an empty
  // pointer. In both cases the window stays as it is.
  if (!piece || !*piece) return;
  Show(control->equipDetailControl, true);
  equipDetailInfo->UpdateEquipInfo(*piece, EquipBagInfoPanelType::RoleInfo);
}
void RoleInfoScreen::OnClickCloseEquip() {
  SoundManager::PlayUISound(BtnBack);
  Show(control->equipDetailControl, false);
}

// From the equipment or skill page the first click leads back to the first page, and only a click
// there closes the screen and shows the caller's page. A null button closes without the sound.
void RoleInfoScreen::OnClickBtnClose(Handle<SceneObject> go) {
  if (go) SoundManager::PlayUISound(BtnBack);
  EventCamera::ShowsOther();  // a second click on the same arrow isn't meant for the profile
  if (goCurrentPanel != control->roleInfoPanel->object) return HandlePanelChange(control->roleInfoPanel->object);
  OnClose();
  Show(preScreen, true);
}

// Undoes the hiding done by OnClickBtnSend. The title is destroyed before a new one is made, so
// there are never two at once.
void RoleInfoScreen::ShowAgain() {
  Show(control, true);
  PutOthersAside();  // a room that the chat has hidden, and its title
  title_.reset();
  title_.emplace();
}

void RoleInfoScreen::OnClose() {
  // A second call must stop here: aside_ isn't emptied, so the pages would be moved down by the
  // offset once more.
  if (IsClosed()) return;
  for (auto& page : aside_)
    if (page) page->localPosition -= kAside;
  // Camera and picture let go of their texture before the model view is destroyed and the base
  // class closes the screen.
  control->camera3D->targetTexture = nullptr;
  control->texture3d->mainTexture = nullptr;
  show3dRoleModel.reset();
  ScreenBase::OnClose();
  title_.reset();
  isNpc = false;
  monsterLoadFashion = nullptr;
  // In PvP the last page of the match is opened again, but not while the social screen is there.
  if (AppGlobal::isInPvp && !GameUIRoots::Get<SocialScreen>()) MultiplayManager::Instance()->OpenLastUI();
}

// ---- The background, for displays of any width

void RoleInfoScreen::SetComponentForPCVersion() {
  // Without the full-screen widget there is nothing to tie to, and the layout keeps its own sizes.
  auto screen = control->fitFullScreenWidget;
  if (!screen) return;
  auto tie = [&](Handle<Widget> widget, Edge left, Edge right) {
    if (widget) widget->aspectMode = AspectMode::BasedOnHeight;
    Tie(widget, screen->object, left, right, {0, 0}, {1, 0});
  };
  // The two weapons take a half each, from 0 to 0.5 and from 0.5 to 1, while the light spans both
  // halves. The second numbers shift the edges.
  tie(control->weapone1, {0, 220}, {0.5f, -229});
  tie(control->weapone2, {0.5f, 235}, {1, -252});
  tie(control->lightBg, {0, -140}, {1, 149});
  control->spBg->SetSize(2048, 1074);
  if (control->skillBg) control->skillBg->SetSize(2048, 1536);
  control->texture3d->leftAnchor.absolute = 85;
  control->screenMask->size = {2400, 1800, 0};
}

SCREEN(RoleInfoScreen);
