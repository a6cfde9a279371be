/*
 * Decides which entities an effect may select. TargetFilter thins out a list by asking CheckFilter
 * for each entity, which needs a row, a place within the radius and the row's condition to hold.
 * CheckTargetCondition picks the kind of test by target_screen; attribute tests go on to CheckVal,
 * with bounds from GetFinianVal when they are relative to another entity. CheckTargetByCamp is a
 * separate test that the filter doesn't apply, so callers who care about sides must ask for it
 * themselves.
 */
#include "battle/entries/TargetFilter.h"

#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entries/BuffItem.h"
#include "battle/entries/EntryControl.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/ex/Parse.h"
#include "data/TableEnums.h"
#include "data/data_buff_entry.pb.h"
#include "data/data_selection_target.pb.h"

namespace Ex {

// Both entities need unit info, even for selections that ignore the camp. A selection outside the
// listed values matches nobody.
bool CheckTargetByCamp(Handle<EntityBase> owner, Handle<EntityBase> target, TargetSelection selection) {
  bool isFriend = owner->GetUnitInfo()->Kyv2NewCamp == target->GetUnitInfo()->Kyv2NewCamp;
  switch (selection) {
    case TargetSelection::Self: return target == owner;
    case TargetSelection::FriendTagrget: return isFriend && target != owner;
    case TargetSelection::FriendAndSelf: return isFriend;
    case TargetSelection::EnemyTarget: return !isFriend;
    case TargetSelection::All: return true;
  }
  return false;
}

void TargetFilter(Ptr<Data::SelectionTarget> row, std::vector<Handle<EntityBase>>& entities,
                  Handle<EntityBase> compared, Vector3 center) {
  // The list is changed in place and keeps its order. Without a row nothing passes, so it ends up
  // empty.
  std::erase_if(entities, [&](auto& entity) { return !CheckFilter(row, entity, compared, center); });
}

bool CheckFilter(Ptr<Data::SelectionTarget> row, Handle<EntityBase> target, Handle<EntityBase> compared,
                 Vector3 center) {
  return row && CheckDistance(center, target->GetPos(), static_cast<float>(row->selection_area())) &&
         CheckTargetCondition(row, row->target_pram(), target, compared);
}

bool CheckDistance(Vector3 center, Vector3 position, float radius) {
  // Squares spare the root, and the edge counts as inside: an offset of 3 and 4 is within a radius
  // of 5. A radius of 0 or less sets no limit.
  return radius <= 0 || (position - center).SqrLength() <= radius * radius;
}

// --- conditions ---

// "comparison;attribute;mode;threshold;upper": mode 2 takes the thresholds per mille of a maximum.
static bool CompareAttribute(Ptr<Data::SelectionTarget> row, const std::string& condition, Handle<EntityBase> entity,
                             Handle<EntityBase> compared) {
  auto parts = Split(condition, ';');
  if (parts.size() < 4) {
    Console::Error("A selection of targets is misconfigured: " + std::to_string(row->id()));
    return false;
  }
  auto comparison = static_cast<ENTRY_Equal>(ParseInt(parts[0]));
  int32 attribute = ParseInt(parts[1]), threshold = ParseInt(parts[3]);
  bool perMille = ParseInt(parts[2]) == 2;
  // Only Betwen reads a fifth part; without one its upper bound is 0.
  float upper = comparison == ENTRY_Equal::Betwen && parts.size() > 4 ? static_cast<float>(ParseInt(parts[4])) : 0;

  float value = entity->GetUnitInfo()->GetAttr(attribute, false);
  // Here the threshold is a distance from the compared entity's maximum, not a bound of its own,
  // so compared must be there.
  if (row->target_object() != 0) {
    float base = compared->GetUnitInfo()->GetAttr(attribute, true);
    auto [first, second] = GetFinianVal(comparison, base, threshold, perMille, upper);
    return CheckVal(comparison, value, first, second);
  }
  float first = static_cast<float>(threshold);
  if (!perMille) return CheckVal(comparison, value, first, upper);
  // The entity's own maximum is the measure: a threshold of 300 with a maximum of 2000 compares
  // against 600.
  float maximum = entity->GetUnitInfo()->GetAttr(attribute, true);
  return CheckVal(comparison, value, maximum * first / 1000, upper * maximum / 1000);
}

static bool HasTag(Handle<EntityBase> entity, int32 tag) {
  // Entities that aren't such monsters never match. Tag 0 asks for any tag at all.
  auto monster = entity.As<EntityMonsterNormal>();
  return monster && (tag == 0 ? monster->monsterTag != 0 : monster->monsterTag == tag);
}

static bool HasBuffOfType(Handle<UnitBaseInfo> unit, int32 type) {
  for (auto& [id, buff] : unit->EntryControl()->BuffDic)
    if (buff->buffData->type() == type) return true;
  return false;
}

bool CheckTargetCondition(Ptr<Data::SelectionTarget> row, const std::string& condition, Handle<EntityBase> entity,
                          Handle<EntityBase> compared) {
  // No condition is set, so its text isn't read and may be anything.
  if (row->target_screen() == 0) return true;
  if (row->target_screen() == 1) return CompareAttribute(row, condition, entity, compared);
  // The remaining kinds take a single number, and a text that isn't one matches nobody.
  auto number = ParseNumber<int32>(condition);
  if (!number) return false;
  switch (row->target_screen()) {
    case 2: {
      auto unit = entity->GetUnitInfo();
      // 0 asks for any state at all.
      return *number == 0 ? unit->BuffState() > 0 : unit->CheckRoleBuffState(*number);
    }
    // Here 0 lets every entity pass, unlike in case 2, where it still demands a state.
    case 3: return *number == 0 || CheckDeBuffState(entity->GetUnitInfo(), *number);
    case 4: return HasTag(entity, *number);
    case 5: return HasBuffOfType(entity->GetUnitInfo(), *number);
    default: return false;
  }
}

// Moves the bound away from base in the direction of the comparison. With a base of 2000 and 100
// per mille, Big asks for more than 2200 and less for under 1800. Equal and UnEqual compare with
// base itself and ignore the threshold.
std::pair<float, float> GetFinianVal(ENTRY_Equal comparison, float base, int32 threshold, bool perMille, float upper) {
  float amount = static_cast<float>(threshold);
  float by = perMille ? amount * base / 1000 : amount;
  switch (comparison) {
    case ENTRY_Equal::Big:
    case ENTRY_Equal::BigEqual: return {base + by, upper};
    case ENTRY_Equal::less:
    case ENTRY_Equal::LessEqual: return {base - by, upper};
    case ENTRY_Equal::Betwen: return {base - by, upper + (perMille ? amount * upper / 1000 : amount)};
    default: return {base, upper};
  }
}

// Only Betwen looks at the second bound, and both of its ends count as inside.
bool CheckVal(ENTRY_Equal comparison, float value, float first, float second) {
  switch (comparison) {
    case ENTRY_Equal::Big: return value > first;
    case ENTRY_Equal::less: return value < first;
    case ENTRY_Equal::BigEqual: return value >= first;
    case ENTRY_Equal::LessEqual: return value <= first;
    case ENTRY_Equal::Equal: return value == first;
    case ENTRY_Equal::UnEqual: return value != first;
    case ENTRY_Equal::Betwen: return first <= value && value <= second;
  }
  return false;
}

// The last two digits of the code name the element and the digits before them the status: 203 is
// element 3 in status 2.
bool CheckDeBuffState(Handle<UnitBaseInfo> unit, int32 code) {
  using enum ELEMENT_RESIST_TYPE;
  auto element = static_cast<ELEMENT_RESIST_TYPE>(code % 100);
  auto status = static_cast<ELEMENT_RESIST_STATUS>(code / 100);
  auto isIn = [&](ELEMENT_RESIST_TYPE type, ELEMENT_RESIST_STATUS state) {
    return unit->IsInElementResistStatus(type, state);
  };
  // Without an element, any of the four in that status is enough. This comes first, so the wider
  // meaning of a missing status applies only to a named element.
  if (element == NONE) return isIn(ICE, status) || isIn(FIRE, status) || isIn(POISON, status) || isIn(ELECTRIC, status);
  // A named element without a status matches in either of these two.
  if (status == ELEMENT_RESIST_STATUS::NONE)
    return isIn(element, ELEMENT_RESIST_STATUS::NORMAL) || isIn(element, ELEMENT_RESIST_STATUS::EXCEPT);
  return isIn(element, status);
}

}  // namespace Ex
