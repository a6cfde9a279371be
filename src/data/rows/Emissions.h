#pragma once
#include "Forward.h"
#include "engine/scene/Maths.h"

// Vectors that the definitions keep as three numbers.
Vector3 DeltaPos(const Data::XoqEmissionData& emission);
Vector3 DeltaForward(const Data::XoqEmissionData& emission);
Vector3 OffsetAngle(const Data::XoqEmissionFlying& flying);
Vector3 DeltaPos(const Data::XoqEmissionArea& area);
Vector3 AdditiveDeltaPos(const Data::XoqEmissionArea& area);
Vector3 RadiusVector(const Data::XoqEmissionArea& area);  // of a box; `radius` is a sphere's
Vector3 CenterPos(const Data::BuffAreaItemData& area);
Vector3 Area(const Data::BuffAreaItemData& area);
