/*
 * Shows a role's strength as a sum of parts and, on a click, what one part is made of.
 * BattleLevelTips computes the parts for the own role or another player's and remembers whose they
 * are in role_. Select then passes that role to BattleLevelDetails, which lists levels, equipment
 * or soul cores with their own sum. BattleLevelLines supplies the rows there and reuses them. Init
 * has to run before the buttons respond, and UpdateInfo before details are opened.
 */
#include "features/skills/BattleLevelTips.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/unit/FightForce.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_soulcore.pb.h"
#include "data/data_system_rating.pb.h"
#include "features/items/RoleBagItemVo.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "net/NetDataMgr.h"
#include "net/records/OtherRoles.h"
#include "ui/SmallWords.h"

// ---- Lines

void BattleLevelItem::SetValue(const std::string& value, const std::string& title) {
  SetValue(value);
  SetTitle(title);
}
void BattleLevelItem::SetSelected(bool selected) {
  // Scaled to zero rather than switched off, so the object stays active.
  if (goSelected) goSelected->localScale = selected ? Vector3::one : Vector3::zero;
}

void BattleLevelLines::Show(size_t count, Handle<Arranger> list, Handle<BattleLevelItem> copyFrom,
                            Handle<BattleLevelItem> total) {
  while (lines_.size() < count) lines_.push_back(AddChild(list->object, copyFrom));
  ::Show(copyFrom, false);
  for (size_t i = 0; i < lines_.size(); i++) ::Show(lines_[i], i < count);
  if (total->object->Parent() != list->object) total->object->SetParent(list->object, false);
  // New lines are added to the same parent, so the total has to be moved below them again on each
  // call, before the list is arranged.
  total->object->SetAsLastSibling();
  list->Reposition();
}

// ---- One part

void BattleLevelDetails::Fields(FieldList& f) {
  f("lbTitle", lbTitle)("bLvItemGrid", bLvItemGrid)("blvItem", blvItem)("totalBattleLv", totalBattleLv);
}
void BattleLevelDetails::InitLanguage() {
  lbTitle->SetText(GetUIText("uiRoleInfoBLvDetailsTitle"));
  totalBattleLv->SetTitle(GetUIText("uiEquipBLvTotal"));
}

void BattleLevelDetails::ShowDetails(BattleLvType type, Shared<Proto::CS::OtherRoleInfoRes> role) {
  int32 sum = 0;
  if (type == BattleLvType::Level) {
    sum = ShowLevels(role ? role->roleinfo() : *Store()->RoleBaseInfo);
  } else if (type == BattleLvType::Equip) {
    // Borrowed pointers into the role's message or the store, used only during this call.
    std::vector<const Proto::Com::EquipInfo*> pieces;
    if (role)
      for (auto& piece : role->equip_infos()) pieces.push_back(&piece);
    else
      for (auto& [id, piece] : Store()->EquipsOnBody()) pieces.push_back(piece->eInfo.Get());
    sum = ShowEquips(pieces, role ? role->roleinfo().role_job() : Store()->RoleJobId());
  } else if (type == BattleLvType::Soulcore) {
    std::vector<Shared<SoulCoreInfo>> cores;
    if (role) cores = GetEquipedSoulCoreList(*role);
    // Ids for which the bag has no soul core are skipped.
    if (!role)
      for (auto& [id, place] : Store()->SoulCoresOnSkills())
        if (auto core = Store()->GetSoulCoreBagItemVoById(id)) cores.push_back(core->sInfo);
    sum = ShowCores(cores);
  }
  totalBattleLv->SetValue(std::to_string(sum));
}

int32 BattleLevelDetails::ShowLevels(const Proto::Com::RoleInfo& role) {
  // Level times the rating per level: level 60 at "10" gives 600. A missing row counts as 0.
  auto rated = [](int32 level, SystemRatingType type) {
    auto row = DataManager::Instance()->GetSystemRatingByType(type);
    return row ? level * Ex::ParseInt(row->per_rating()) : 0;
  };
  const int32 level = rated(role.level(), SystemRatingType::ROLE_LEVEL);
  // Without a top level there is a single line, and lines_[1] must not be touched, as it may not
  // exist.
  const bool hasTopLevel = role.top_level() >= 1;
  UpdateList(hasTopLevel ? 2 : 1);
  lines_[0].SetValue(std::to_string(level), GetUIText("uiRoleInfoBLvLevel"));
  if (!hasTopLevel) return level;
  const int32 topLevel = rated(role.top_level(), SystemRatingType::ROLE_TOPLEVEL);
  lines_[1].SetValue(std::to_string(topLevel), GetUIText("uiRoleInfoBLvTopLv"));
  return level + topLevel;
}

int32 BattleLevelDetails::ShowEquips(std::vector<const Proto::Com::EquipInfo*> pieces, int32 job) {
  auto placeOf = [](auto* piece) { return static_cast<int32>(piece->equip_spec_info().wear_pos()); };
  // Pieces with place 0 are dropped before the lines are counted. The vector is a copy, so the
  // caller's list keeps its content and order.
  std::erase_if(pieces, [&](auto* piece) { return placeOf(piece) == 0; });
  std::ranges::stable_sort(pieces, {}, placeOf);
  UpdateList(pieces.size());
  auto tables = DataManager::Instance();
  int32 sum = 0;
  for (size_t i = 0; i < pieces.size(); i++) {
    const auto& item = pieces[i]->item_info();
    // Starts at 0 for each piece, because the line needs that piece's value alone. UpdateInfo
    // passes one variable through all pieces to get their sum.
    float level = 0;
    Ex::CalculateEquipFightLevel(pieces[i], tables->GetEquipInfo(item.data_id(), job, pieces[i]->difficulty()), level,
                                 true);
    lines_[i].SetValue(std::to_string(ToInt(level)), tables->GetEquipTypeName(placeOf(pieces[i])));
    // Adds the converted number, not the float, so that the total equals the sum of the lines on
    // show.
    sum += ToInt(level);
  }
  return sum;
}

int32 BattleLevelDetails::ShowCores(const std::vector<Shared<SoulCoreInfo>>& cores) {
  UpdateList(cores.size());
  int32 sum = 0;
  for (size_t i = 0; i < cores.size(); i++) {
    auto row = DataManager::Instance()->GetSoulcoreInfo(cores[i]->DataId);
    const int32 level = Ex::GetSoulCoreFightLevel(cores[i].Get(), row);
    // A core without a row still gets its line, with an empty name.
    lines_[i].SetValue(std::to_string(level), row ? GetUIText(row->name()) : "");
    sum += level;
  }
  return sum;
}

void BattleLevelDetails::UpdateList(size_t count) {
  lines_.Show(count, bLvItemGrid, blvItem, totalBattleLv);
  // Scrolls back to the start, since the new list may be shorter than the one scrolled before.
  bLvItemGrid->object->GetAbove<ScrollView>()->ResetPosition();
}

// ---- All parts

void BattleLevelTips::Fields(FieldList& f) {
  f("lbTitle", lbTitle)("blvItems", blvItems, 4)("totalBattleLv", totalBattleLv);
  f("bLvDetalsPanel", bLvDetalsPanel)("btnLevelDetails", btnLevelDetails)("btnEquipDetails", btnEquipDetails);
  f("btnSoulcoreDetails", btnSoulcoreDetails)("btnFashionDetails", btnFashionDetails)("btnMask", btnMask);
}

void BattleLevelTips::Init() {
  // Titles, buttons and blvItems share the order of BattleLvType, from Level at 0 to Fashion at 3.
  // A new or moved part has to change in all of them together.
  static constexpr const char* kTitles[] = {"uiRoleInfoBLvBase", "uiRoleInfoBLvEquip", "uiRoleInfoBLvSoulcore",
                                            "uiRoleInfoBLvFashion"};
  BindClick(btnMask, On<&BattleLevelTips::Hide>(this));
  lbTitle->SetText(GetUIText("uiRoleInfoBLvTitle"));
  totalBattleLv->SetTitle(GetUIText("uiEquipBLvTotal"));
  bLvDetalsPanel->InitLanguage();
  const Handle<SceneObject> buttons[] = {btnLevelDetails, btnEquipDetails, btnSoulcoreDetails, btnFashionDetails};
  for (size_t i = 0; i < blvItems.size() && i < std::size(buttons); i++) {
    blvItems[i]->SetTitle(GetUIText(kTitles[i]));
    // The type is captured by value, because i has moved on by the time of a click.
    BindClick(buttons[i], {this, [this, type = static_cast<BattleLvType>(i)] {
                             Select(type);
                             SoundManager::PlayUISound(UISoundID::BtnBack);
                           }});
  }
}

void BattleLevelTips::UpdateInfo() {
  // Cleared so that details opened later read the player's own data and not those of a role viewed
  // before.
  role_ = nullptr;
  ShowParts(Ex::CalculateRoleBaseFightValue(*Store()->RoleBaseInfo),
            static_cast<float>(Store()->GetEquipAndRuneFightLevel(Store()->EquipsOnBody())),
            static_cast<float>(Store()->GetSoulCoreFightLevel()));
}

void BattleLevelTips::UpdateInfo(Shared<Proto::CS::OtherRoleInfoRes> role) {
  // Kept for the details, which are built only when a part is clicked.
  role_ = role;
  float equips = 0, cores = 0;
  for (auto& piece : role->equip_infos())
    Ex::CalculateEquipFightLevel(
        &piece, DataManager::Instance()->GetEquipInfo(piece.item_info().data_id(), role->roleinfo().role_job(), 0),
        equips, true);
  for (auto& core : GetEquipedSoulCoreList(*role))
    cores += static_cast<float>(
        Ex::GetSoulCoreFightLevel(core.Get(), DataManager::Instance()->GetSoulcoreInfo(core->DataId)));
  ShowParts(Ex::CalculateRoleBaseFightValue(role->roleinfo()), equips, cores);
}

// Both UpdateInfo overloads end here, so the two kinds of role are drawn alike. It needs at least
// four entries in blvItems.
void BattleLevelTips::ShowParts(float level, float equips, float cores) {
  const float parts[] = {level, equips, cores};
  for (size_t i = 0; i < std::size(parts); i++) blvItems.at(i)->SetValue(ToText(parts[i]));
  // Another player's cores are shown even if the function isn't open for this player yet. With the
  // function open, a 0 is shown too.
  Show(blvItems[2], cores > 0 || DataManager::Instance()->IsFunctionOpen(FunctionType::SoulCore));
  Show(blvItems[3], false);  // fashions count nothing
  totalBattleLv->SetValue(ToText(level + equips + cores));
  // Arranged after the visibility is set, so that hidden parts are taken into account.
  if (auto grid = blvItems[0]->object->Parent()->Get<Grid>()) grid->Reposition();
  Show(bLvDetalsPanel, false);
  // Closes details that belong to the role shown before. None is -1 and matches no index, so every
  // line loses its mark.
  Select(BattleLvType::None);
}

bool BattleLevelTips::Select(BattleLvType type) {
  // A second click on the same part closes it. The panel's own state is checked as well, so a part
  // whose panel was hidden in another way opens again.
  const bool closes = type == BattleLvType::None || (type == selected_ && bLvDetalsPanel->object->ActiveSelf());
  selected_ = closes ? BattleLvType::None : type;
  Show(bLvDetalsPanel, !closes);
  if (!closes) bLvDetalsPanel->ShowDetails(type, role_);
  for (size_t i = 0; i < blvItems.size(); i++)
    blvItems[i]->SetSelected(static_cast<int32>(i) == static_cast<int32>(type));
  return !closes;
}

void BattleLevelTips::Hide() {
  Click();
  object->SetActive(false);
}
