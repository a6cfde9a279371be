/*
 * Gives rows of different tables one way to name their icon, as an atlas and a sprite in it;
 * callers get references to remembered values, not copies of their own.
 */
#pragma once
#include <string>

#include "Forward.h"

// Both are empty when the row names no icon.
struct AtlasSprite {
  std::string atlas;
  std::string sprite;
};

const AtlasSprite& IconRes(const Data::Equip& row);
const AtlasSprite& IconRes(const Data::Item& row);
const AtlasSprite& IconRes(const Data::NpcFunc& row);
const AtlasSprite& IconRes(const Data::SkillHun& row);
const AtlasSprite& IconRes(const Data::SkillTree& row);
const AtlasSprite& IconRes(const Data::SoulcoreSkill& row);
const AtlasSprite& IconRes(const Data::WarriorTrialBuff& row);
const AtlasSprite& IconRes(const Data::WarriorTrialRandom& row);
