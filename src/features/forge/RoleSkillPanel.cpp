/*
 * Fills a page with the skill links and soul cores of one role, taken from a received profile.
 * Init keeps the profile, hides both detail views, and then hands the links to the update methods,
 * which fill the items laid out in the prefab. A clicked item sends its own data as a UI message,
 * and the two select methods turn such data into a detail view. The player's own role and other
 * roles take different paths for cooldowns and details, chosen by comparing role ids, so the
 * profile must be set before anything else runs.
 */
#include "features/forge/RoleSkillPanel.h"

#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/rows/Icons.h"
#include "engine/render/ParticleSystem.h"
#include "features/items/ItemShowCompent.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/SkillLinkSoulCoreItem.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/records/OtherRoles.h"
#include "ui/SmallWords.h"

// ---- Places

void SkillInfoItem::Init(const SkillInfoTemp& skill) {
  // Kept because the click handler sends the whole struct later, long after the caller's copy is
  // gone.
  skill_ = skill;
  BindClick(btnSelect, On<&SkillInfoItem::OnClickSelect>(this));
  // A leaf is looked up by id, job and style together. Without a row the item shows spAdd and
  // leaves the icon as it was.
  auto leaf = DataManager::Instance()->GetSkillLeafById(skill.leafId, skill.jobId, skill.style);
  Show(spAdd, !leaf);
  if (leaf) ItemShowCompent::SetItemIcon(spSkillIcon, IconRes(*leaf));
}
void SkillInfoItem::OnClickSelect() {
  // Leaf 0 marks an empty place, so clicking it sends nothing.
  if (skill_.leafId) MessageDispatcher<UIMsg>::SendMessage(UIMsg::Skill_Select, 0, skill_);
}

void SoulCoreInfoItem::Fields(FieldList& f) {
  f("txIcon", txIcon)("spQuality", spQuality)("spLine", spLine)("btnSelect", btnSelect)("clipPanel", clipPanel);
}

void SoulCoreInfoItem::Init(const SoulCoreInfoTemp& core) {
  core_ = core;
  BindClick(btnSelect, On<&SoulCoreInfoItem::OnClickSelect>(this));
  // An empty place counts as quality 0, which still picks a frame, so the frame is drawn even
  // without a core.
  const int32 quality = core.data ? core.data->quality() : 0;
  // An item can be filled more than once; the effect of its earlier core mustn't stay on the new
  // one.
  Show(cherishEff, false);
  Show(spLine, static_cast<bool>(core.data));
  spQuality->spriteName = SkillLinkSoulCoreItem::FrameOf(quality);
  spLine->spriteName = SkillLinkSoulCoreItem::LineOf(quality);
  if (!core.data) return;
  SoulCoreBagItem::SetSoulCoreIcon(txIcon, core.data->icon_res());
  // Set before the effect is attached, because OnCherishEffect reads this order to place the
  // particles above it.
  clipPanel->sortingOrder = 1;
  if (core.data->is_cherish())
    AttachAsset("arts/effect/$2d_prefeb/$UI_Soulcore/UI_Soulcore_CherishICO_eff.prefab", object,
                On<&SoulCoreInfoItem::OnCherishEffect>(this));
}
// Runs when the attached effect is handed over. Its particle renderers go one step above the clip
// panel, at 2 when the panel is at 1, or the icon could cover them.
void SoulCoreInfoItem::OnCherishEffect(Handle<SceneObject> effect) {
  cherishEff = effect;
  for (auto& renderer : effect->GetAllBelow<ParticleSystemRenderer>(true))
    renderer->sortingOrder = clipPanel->sortingOrder + 1;
}
void SoulCoreInfoItem::OnClickSelect() {
  if (core_.data) MessageDispatcher<UIMsg>::SendMessage(UIMsg::SoulCore_Select, 0, core_);
}

// ---- The page

void RoleSkillPanel::Fields(FieldList& f) {
  // The array index is the link id, from 0 to 2, as At expects it.
  f("skillList0", skillLinkList[0])("skillList1", skillLinkList[1])("skillList2", skillLinkList[2]);
  f("soulCoreList0", soulCoreLinkList[0])("soulCoreList1", soulCoreLinkList[1])("soulCoreList2", soulCoreLinkList[2]);
  f("skillInfo", skillInfo)("soulCoreInfoControl", soulCoreInfoControl)("btnCloseSkill", btnCloseSkill);
  f("btnCloseSoulCore", btnCloseSoulCore)("lbCd1", lbCd1)("lbCd2", lbCd2)("lbSoulCoreCost", lbSoulCoreCost);
  f("spJob", spJob);
}

void RoleSkillPanel::Init(Shared<Proto::CS::OtherRoleInfoRes> profile) {
  otherRoleInfo = profile;
  BindClick(btnCloseSkill, On<&RoleSkillPanel::CloseSkill>(this));
  BindClick(btnCloseSoulCore, On<&RoleSkillPanel::CloseSoulCore>(this));
  CloseSkill();
  CloseSoulCore();
  // The component that fills the soul core view is added at run time, so its control has to be
  // assigned by hand before it is used.
  soulCoreInfo_ = soulCoreInfoControl->object->Add<SoulCoreBagInfo>();
  soulCoreInfo_->mControl = soulCoreInfoControl;
  // Set just for another player's role; for the player's own role the field is left alone.
  if (profile->roleinfo().id() != Store()->roleId) soulCoreInfo_->stranger = profile;
  auto& layers = soulCoreInfoControl->infoPanels;
  // Numbers the panels upwards from the depth of the first one, which keeps its own. If that is
  // 10, three panels get 10, 11 and 12, so later ones lie above earlier ones.
  for (int32 depth = layers[0]->depth; auto& panel : layers) panel->depth = depth++;

  // A profile without link data leaves this empty, and the loops over it then do nothing.
  SkillLinkInfo_ links;
  if (auto known = GetSkillLinkInfo(*profile)) links = *known;
  UpdateSkills(links);
  UpdateCds();
  UpdateSoulCores(links);
  SkillLinkScreen::SetJobNameSprite(spJob, profile->roleinfo().role_job(), profile->roleinfo().skill_type());
}

template <class Item>
static Handle<Item> At(const std::array<std::vector<Handle<Item>>, 3>& links, int32 link, int32 place) {
  // Ids come from the profile and may name a place the prefab doesn't have. The answer is then
  // null, so that callers can skip it.
  if (link < 0 || link > 2 || place < 0) return nullptr;
  auto& places = links[static_cast<size_t>(link)];
  return static_cast<size_t>(place) < places.size() ? places[static_cast<size_t>(place)] : nullptr;
}

void RoleSkillPanel::UpdateSkills(const SkillLinkInfo_& links) {
  const auto& role = otherRoleInfo->roleinfo();
  const auto leaves = GetDicSkillTree(*otherRoleInfo);
  for (auto& [link, places] : links.data)
    for (auto& [place, leaf] : places) {
      // Places are counted from 1 in the data and from 0 in the lists: place 1 is the item at
      // index 0.
      auto item = At(skillLinkList, link, place - 1);
      if (!item) continue;
      SkillInfoTemp skill{.linkId = link, .leafId = leaf, .jobId = role.role_job(), .style = role.skill_type()};
      // A leaf that isn't among the learned ones is still shown, with level and graduate left at
      // 0.
      if (auto* learned = leaves.Find(leaf)) {
        skill.skillLevel = learned->level;
        skill.graduate = learned->graduate;
      }
      item->Init(skill);
    }
}

void RoleSkillPanel::UpdateCds() {
  auto store = Store();
  // Takes milliseconds and shows seconds with one decimal: 12500 becomes "12.5s".
  auto show = [](Handle<Label> label, float milliseconds) {
    char text[32];
    std::snprintf(text, sizeof text, "%.1fs", static_cast<double>(milliseconds) / 1000);
    label->SetText(text);
  };
  // For the player's own role the store knows the cooldowns; for another role they are worked out
  // from the profile.
  if (otherRoleInfo->roleinfo().id() == store->roleId) {
    show(lbCd1, store->GetSkillLinkCD(1));
    show(lbCd2, store->GetSkillLinkCD(2));
  } else {
    const auto cds = store->GetSkillLinkCdDic(*otherRoleInfo);
    show(lbCd1, cds.Or(1));
    show(lbCd2, cds.Or(2));
  }
}

// There are none below an empty place.
void RoleSkillPanel::UpdateSoulCores(const SkillLinkInfo_& links) {
  for (auto& [link, places] : links.data)
    for (auto& [place, leaf] : places)
      if (!leaf) Show(At(soulCoreLinkList, link, place - 1), false);

  const auto owned = GetEquipedSoulCoreList(*otherRoleInfo);
  std::vector<Ptr<Data::Soulcore>> rows;
  for (auto& place : GetSoulcoreLinkInfoList(*otherRoleInfo)) {
    // A place with id 0 holds no core. The test on the id keeps it from matching a core whose Id
    // is also 0.
    auto core = std::ranges::find_if(owned, [&](auto& core) { return place->id && core->Id == place->id; });
    if (core == owned.end()) continue;
    auto row = DataManager::Instance()->GetSoulcoreInfo((*core)->DataId);
    // Collected before the index is checked, so cores at further indexes count towards the cost
    // although no item shows them.
    if (row) rows.push_back(row);
    if (place->index != 0) continue;  // there is room for the main one
    if (auto item = At(soulCoreLinkList, place->link_id, place->pos_id - 1))
      item->Init({*core, row, place->link_id, place->pos_id - 1, place->index});
  }
  auto store = Store();
  // Shows the cost against the limit for the role's level: 12 of 20 gives "12[C4A569]/20".
  lbSoulCoreCost->SetText(std::to_string(NetDataMgr::GetSoulCoreCost(rows)) + "[C4A569]/" +
                          std::to_string(store->GetSoulCoreCostMax(otherRoleInfo->roleinfo().level())));
}

// ---- Details, without anything to do

void RoleSkillPanel::OnSkillSelect(const SkillInfoTemp& skill) {
  auto& role = otherRoleInfo->roleinfo();
  // Job and style come from the profile, not from the message, and an unknown leaf opens nothing.
  auto leaf = DataManager::Instance()->GetSkillLeafById(skill.leafId, role.role_job(), role.skill_type());
  if (!leaf) return;
  Show(skillInfo, true);
  if (role.id() == Store()->roleId)
    skillInfo->UpdateInfo(skill.leafId, skill.skillLevel, true, 0, true, 0);
  else
    skillInfo->ShowOther(leaf, skill.skillLevel);
  // Hidden after either branch has filled the view, so that filling it can't bring the button
  // back.
  Show(skillInfo->normalBtn, false);
}
void RoleSkillPanel::OnSoulCoreSelect(const SoulCoreInfoTemp& core) {
  // The shared detail view takes a bag item, so the core's info and table row are wrapped in one.
  auto vo = MakeShared<SoulCoreItemVo>();
  vo->sInfo = core.info;
  vo->sData = core.data;
  CloseSkill();  // stands at the same place
  Show(soulCoreInfoControl, true);
  Show(btnCloseSoulCore, true);
  soulCoreInfo_->UpdateSoulCoreInfo(vo, SoulCorepBagPanelType::None);
  // Comes after the update for the same reason as in OnSkillSelect: this page offers no actions on
  // a core.
  Show(soulCoreInfoControl->soulCoreHandleBtnGrid, false);
}
void RoleSkillPanel::CloseSkill() { Show(skillInfo, false); }
void RoleSkillPanel::CloseSoulCore() { Show(soulCoreInfoControl, false); }
