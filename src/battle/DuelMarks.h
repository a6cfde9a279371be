#pragma once

class EntityBase;

// Duels show who attacks heavily and who for long: the one breaks the other.
namespace DuelMarks {

constexpr const char *kHeavyAttack = "pvp_lan_eff", *kLongAttack = "pvp_hong_eff";
void Show(const EntityBase& fighter, const char* effect);  // nothing outside of duels

}  // namespace DuelMarks
