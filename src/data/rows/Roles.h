#pragma once
#include <utility>
#include <vector>

#include "Forward.h"
#include "engine/scene/Maths.h"

const std::vector<int32>& EffectIdArr(const Data::RoleResource& row);
const std::vector<int32>& SoundIdArr(const Data::RoleResource& row);

// Points between which a weapon fades when the status switches, and whether there are any: the weapon's own origin,
// whatever the row says.
using FadePoint = std::pair<bool, Vector3>;
inline FadePoint GetSkirtStartPoint(const Data::RoleWeaponAnim&) { return {true, {}}; }
inline FadePoint GetSkirtBezierPoint(const Data::RoleWeaponAnim&) { return {true, {}}; }
inline FadePoint GetHeadStartPoint(const Data::RoleWeaponAnim&) { return {true, {}}; }
inline FadePoint GetHeadBezierPoint(const Data::RoleWeaponAnim&) { return {true, {}}; }
inline FadePoint GetXYOffsetPoint(const Data::RoleWeaponAnim&) { return {true, {}}; }
inline FadePoint GetXYScalePoint(const Data::RoleWeaponAnim&) { return {true, {}}; }
