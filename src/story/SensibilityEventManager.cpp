#include "story/SensibilityEventManager.h"

#include "app/AppGlobal.h"
#include "net/NetDataMgr.h"

bool SensibilityEventManager::CheckRole_JobCds(int32 id) { return id == -1 || id == AppGlobal::NetData()->RoleJob(); }
