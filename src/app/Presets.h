#pragma once
#include <string>

#include "Forward.h"
#include "app/AppGlobal.h"

enum class COG_MODE : int32;

// Modes that lend the role another build, and when they are open.
namespace AppGlobal {

std::string CogOpenInfo(OpenPeriod period = cogOpenPeriod);  // "08:00-24:00"
// 0: the role may enter; -1: no entries are left today; 1: it is closed now.
int32 CanCOG();
int32 CanCOGOffline();
int32 CanCOGMode(COG_MODE mode);

// In the trial room, a soul core with the skill that goes with it. After it, the role's own count again.
void TrialRoomPreInit();
void TrialRoomReset();

// In the quick god challenge, fixed equipment, skills and soul cores. The reset puts back the role as it was.
void COGQuickPreInit();
void COGQuickReset();
void KeepGrowth(const Proto::Com::RoleInfo& told);  // how far the role itself has come meanwhile, for the reset
// The role as it is, also while that mode lends him another hero.
const Proto::Com::RoleInfo& OwnRole();
int32 OwnFightForce();
Shared<Proto::Com::EquipInfo> CreatEquipInfo(const Data::Equip& row);

}  // namespace AppGlobal
