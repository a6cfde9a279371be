#pragma once
#include "localserver/Session.h"

namespace local {

bool HasFashion(Session& session, int32 fashion);
bool GrantFashion(Session& session, int32 fashion);  // into the wardrobe; false when it hangs there already

}  // namespace local
