#pragma once
#include "Forward.h"
#include "lang/Types.h"

// Ids for what is made on this device.
namespace IdGenerater {

inline uint64 GenRoleUID() { return 11; }  // there is one local role
uint64 GenGirdUID();                       // of a place for an item; goes on after a restart
uint64 GenSpaceUID();                      // of a fight; begins anew

void SaveSeed(const Proto::DB::IDSeedInfo& seed);  // goes on from there
const Proto::DB::IDSeedInfo& GetSeed();
void NetUpdateSeed();  // sends it to the server

}  // namespace IdGenerater
