/*
 * Fills three sections of the details of a piece: further attributes, the gain from strengthening,
 * and the suit. Each Show works from the piece and the data tables and hides its object when there
 * is nothing to tell. The first and the last copy template lines, remember the copies, and destroy
 * them before they draw anew, so Show can be called repeatedly.
 */
#include "features/items/equips/EquipSections.h"

#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_streng_consum.pb.h"
#include "data/data_suit.pb.h"
#include "engine/ui/Grid.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;

static std::string NameOfAttribute(int32 type) {
  return GetUIText(Ex::GetAttributeName(static_cast<EquipWashType>(type)));
}

// ---- Further attributes

void ExtendValueLine::Fields(FieldList& f) {
  f("spIcon", spIcon)("lbPropertyName", lbPropertyName)("lbPropertyValue", lbPropertyValue);
  f("lbChangeValue", lbChangeValue)("spArrowUp", spArrowUp)("spArrowDown", spArrowDown);
}

// Tells which types get a percent sign in the list of further attributes.
static bool IsPercentage(int32 type) {
  return type == EWT_Crit || type == EWT_CritResis || type == EWT_ItemDropProbability ||
         type == EWT_GoldDropProbability || type == EWT_CritDamage || type == EWT_CritDamageResis;
}

// Destroys the copied lines and empties the list in one go, so no handle to a destroyed line
// remains. The free function needs its leading colons here, because the member Show hides it.
void RoleBagExtendValueInfo::Hide() {
  for (auto& line : std::exchange(lines_, {})) DestroyNow(line->object);
  ::Show(object, false);
}

void RoleBagExtendValueInfo::Show(const RoleBagItemVo& Vo, bool needConstrast) {
  struct AttrConstrast {
    // Here dValue is the value on this piece minus the value on the worn one.
    int32 type, value, dValue;
  };
  // Clears the lines of the previous piece, which would otherwise stay above the new ones.
  Hide();
  std::vector<AttrConstrast> attributes;
  // The difference starts as the full value, which is right for an attribute that the worn piece
  // lacks.
  for (auto& stat : Vo.eInfo->equip_spec_info().additional_stats())
    attributes.push_back({stat.type(), stat.val(), stat.val()});
  auto worn = needConstrast ? Store()->GetRoleEquipByWearPos(Vo.eData->wear_pos(), Vo.IsFashionEquip()) : nullptr;
  if (worn)
    for (auto& stat : worn->eInfo->equip_spec_info().additional_stats()) {
      auto same = std::ranges::find(attributes, stat.type(), &AttrConstrast::type);
      // An attribute found on the worn piece alone joins the list with value 0, so its loss is
      // shown too. If this piece has 30 of one type, and the worn one 20 of it and 5 of another,
      // the lines read 30 with 10 up, and 0 with 5 down. The result of insert is used because the
      // old iterator may no longer be valid.
      if (same == attributes.end()) same = attributes.insert(same, {stat.type(), 0, 0});
      same->dValue -= stat.val();
    }

  ::Show(object, !attributes.empty());
  ::Show(objTemplate, false);
  for (auto& [type, value, change] : attributes) {
    auto line = lines_.emplace_back(AddChild(objTable->object, objTemplate));
    line->spIcon->spriteName = "pic_ty_smtb";
    line->lbPropertyName->SetText(NameOfAttribute(type));
    // The percent sign appears just in the view without contrast.
    line->lbPropertyValue->SetText(std::to_string(value) + (!needConstrast && IsPercentage(type) ? "%" : ""));
    // Written without a sign, since the arrows tell the direction; an unchanged value shows
    // neither number nor arrow.
    line->lbChangeValue->SetText(std::to_string(std::abs(change)));
    ::Show(line->lbChangeValue, needConstrast && change != 0);
    ::Show(line->spArrowUp, needConstrast && change > 0);
    ::Show(line->spArrowDown, needConstrast && change < 0);
  }
  // Places the lines once all of them exist.
  objTable->Reposition();
}

// ---- Strengthening

void RoleBagStrengthInfo::Show(const RoleBagItemVo& vo, int32 level) {
  auto data = DataManager::Instance();
  auto& stats = vo.eInfo->equip_spec_info().base_stats();
  const auto row =
      data->GetEquipStrengConsumeInfo(level, vo.eData->equip_level(), vo.eData->wear_pos(), vo.eData->quality());
  // Level 0, a missing table row or a piece without base attributes hides the section. The check
  // for attributes also guards the use of the first one below.
  const bool adds = level >= 1 && row && !stats.empty();
  ::Show(object, adds);
  if (!adds) return;
  // The table gives the gain as a score, which this weight turns into a value: 300 with a weight
  // of 2 shows as 150.
  const float weight = data->GetAttributeScoreInfo(stats[0].type())->score();
  lbAttribute1Name->SetText(NameOfAttribute(stats[0].type()));
  lbAttribute1->SetText(Ex::SetValToStringType(ToInt(static_cast<float>(row->streng_attribute_score()) / weight),
                                               static_cast<EquipWashType>(stats[0].type())));
}

// ---- Suits

void RoleBagSuitInfo::Fields(FieldList& f) {
  f("objTable", objTable)("lbTemplateName", lbTemplateName)("objTableEquip", objTableEquip);
  f("lbTemplatePart", lbTemplatePart)("objTableAdd", objTableAdd)("lbTemplateAttr1", lbTemplateAttr1);
}

// Gold marks what has been reached, white what has not.
static void Paint(const Handle<Label>& line, bool isReached) {
  line->color = isReached ? Color{0.824f, 0.706f, 0.443f, 1} : Color::white;
}

// Copies a template line into a table and notes it in objList, from where the next Show destroys
// it.
void RoleBagSuitInfo::AddToTable(Handle<Label> copyFrom, Handle<TableLayout> target, const std::string& text,
                                 bool isReached) {
  auto line = objList.emplace_back(AddChild(target->object, copyFrom));
  line->SetText(text);
  Paint(line, isReached);
}

void RoleBagSuitInfo::Show(const RoleBagItemVo& tItemVo, const std::vector<Shared<RoleBagItemVo>>& equipList) {
  constexpr int32 kPlaces[] = {8, 1, 2, 3, 4, 5, 6, 7};  // in the order of the list
  auto data = DataManager::Instance();
  // Comes before the early return below, so lines of an earlier suit vanish even when this piece
  // has none.
  for (auto& line : std::exchange(objList, {})) DestroyNow(line->object);
  const int32 suit = tItemVo.eData->suit_id();
  // A piece known just from tables has no eInfo, and -1 is passed as its difficulty.
  const auto pieces =
      data->GetAllEquipListBySuitID(suit, Store()->RoleJobId(), tItemVo.eInfo ? tItemVo.eInfo->difficulty() : -1);
  const auto bonuses = data->GetSuitAttrbySuitID(suit);
  ::Show(object, !bonuses.empty());
  ::Show(lbTemplatePart, false);
  ::Show(lbTemplateAttr1, false);
  if (bonuses.empty()) return;

  size_t count = 0;
  for (int32 place : kPlaces) {
    // Takes the first piece of the suit for each place and skips places that the suit does not
    // cover.
    auto piece = std::ranges::find_if(pieces, [=](auto& one) { return one->wear_pos() == place; });
    if (piece == pieces.end()) continue;
    // Compares table ids, so any worn copy of the piece counts. Entries of equipList may lack
    // eData but must not be null.
    const bool isWorn =
        std::ranges::any_of(equipList, [&](auto& worn) { return worn->eData && worn->eData->id() == (*piece)->id(); });
    // Adds 1 for a worn piece and 0 for another.
    count += isWorn;
    AddToTable(lbTemplatePart, objTableEquip, GetUIText((*piece)->name()), isWorn);
  }
  // Runs after the count is complete. With 3 pieces worn, a bonus for 2 is gold and one for 4
  // stays white.
  for (auto& bonus : bonuses)
    AddToTable(lbTemplateAttr1, objTableAdd, GetUIText("uiRoleBagSuitPiece", {std::to_string(bonus->wear_count())}),
               static_cast<int32>(count) >= bonus->wear_count());
  // The name is taken from the first bonus, which exists because an empty list has returned above.
  // With 3 of 6 worn, "(3/6)" follows it.
  lbTemplateName->SetText(GetUIText(bonuses[0]->suit_name()) + "(" + std::to_string(count) + "/" +
                          std::to_string(pieces.size()) + ")");
  Paint(lbTemplateName, count == pieces.size());
  // The whole table comes last, when the two inner ones have been laid out with their new lines.
  for (auto& table : {objTableEquip, objTableAdd, objTable}) table->Reposition();
}
