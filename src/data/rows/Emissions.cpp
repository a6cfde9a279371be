/*
 * Gathers the separate x, y and z columns of emission and buff area rows into a Vector3 each. The
 * values are passed on as the table has them, without scaling, turning or normalizing, so a
 * direction needn't have length 1. DeltaPos exists for the emission and for its area, and the
 * argument's type decides which is read.
 */
#include "data/rows/Emissions.h"

#include "xml_data/data_XoqEmissionData.pb.h"

Vector3 DeltaPos(const Data::XoqEmissionData& emission) {
  return {emission.deltaposx(), emission.deltaposy(), emission.deltaposz()};
}
Vector3 DeltaForward(const Data::XoqEmissionData& emission) {
  return {emission.deltaforwardx(), emission.deltaforwardy(), emission.deltaforwardz()};
}
Vector3 OffsetAngle(const Data::XoqEmissionFlying& flying) {
  return {flying.offsetanglex(), flying.offsetangley(), flying.offsetanglez()};
}
Vector3 DeltaPos(const Data::XoqEmissionArea& area) { return {area.deltaposx(), area.deltaposy(), area.deltaposz()}; }
Vector3 AdditiveDeltaPos(const Data::XoqEmissionArea& area) {
  return {area.additivedeltaposx(), area.additivedeltaposy(), area.additivedeltaposz()};
}
Vector3 RadiusVector(const Data::XoqEmissionArea& area) { return {area.radiusx(), area.radiusy(), area.radiusz()}; }
Vector3 CenterPos(const Data::BuffAreaItemData& area) {
  return {area.centerposx(), area.centerposy(), area.centerposz()};
}
Vector3 Area(const Data::BuffAreaItemData& area) { return {area.areax(), area.areay(), area.areaz()}; }
