/*
 * Copies a trial's layout out of the server's reply; the present layer comes from the caller.
 */
#include "features/session/EnterWarriorRes.h"

#include "cs/cs_warrior_trail.pb.h"

EnterWarriorRes::EnterWarriorRes(const Proto::CS::EnterWarriorRes& reply, int32 ttobCureOrderID)
    : doors(reply.doors().begin(), reply.doors().end()),
      bossCounts(reply.bosscounts().begin(), reply.bosscounts().end()),
      ttobCureOrderID(ttobCureOrderID),
      Store(reply.store()),
      uniqid(reply.uniqid()) {}
