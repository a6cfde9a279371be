/*
 * Names the kinds, camps, skills and reactions that battle units are told apart by; it holds no
 * logic.
 */
#pragma once
#include <array>

#include "lang/NamedEnum.h"

// One number for each kind of damage, a HurtType; true damage has none.
using PerKind = std::array<int32, 6>;

NAMED_ENUM(UnitType, SceneObject, Monster, Player, SceneItem, Npc, PlayerShip, ShipWeapon);
NAMED_ENUM(UnitCamp, FRIENDLY, ENERMY, NEUTRAL_FRIENDLY, NEUTRAL_ENERMY);

// Counts on from -2: BlockStatus is -1, UnGrabable 0, BodyOne 1 and BodyTwo 2. A new name in the
// middle would shift those after it, and with them the sign that parts the two bodies from the
// rest.
enum class UnitGrabType : int32 { GrabBreak = -2, BlockStatus, UnGrabable, BodyOne, BodyTwo };
NAMED_ENUM(UnitBlockType, None, BlockSkill, BlockBreak, BlockAll);
NAMED_ENUM(UnitSkillType, Common, Hurt, Grab, Counteraatack, HeavyCommon, BSCommon, BSSkill, GhostGodSkill, Force,
           SkillCharge);
NAMED_ENUM(UnitSkillSlotType, NONE, Grab_slot, Counteraatack_slot, Hurt_slot, Force_slot, Hammer_switch);
NAMED_ENUM(ComboTriggerType, Null, LAttack, HAttack, LongAttack, HLongAttack, Max);

// How one who is hit reacts.
NAMED_ENUM(UnitHurtType, Min, CommonStand, CommonBack, CommonDown, CommonFlyUp, CommonFallHit, CommmonBlow, SkillStand,
           SkillBack, SkillDown, SkillFlyUp, SkillFallHit, SkillBlow, SkillGrab, Dizzy, BreakFar, flyup02, flytime,
           flydown, hookpicking, BEBLOCK, Max);
