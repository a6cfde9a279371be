/*
 * Sends the request to activate an imprint when its toggle is switched on.
 */
#include "features/skills/ImprintItem.h"

#include "data/data_imprint_upgrade.pb.h"
#include "net/send/Skills.h"

void ImprintItem::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbImprintName", lbImprintName, Optional)("spImprintIcon", spImprintIcon, Optional);
  f("lbUnLockDes", lbUnLockDes, Optional)("btnPreview", btnPreview, Optional)("goLock", goLock);
  f("tgImprintChoose", tgImprintChoose)("goActivate", goActivate, Optional);
}
void ImprintItem::Start() { tgImprintChoose->onChange.Add(On<&ImprintItem::OnChoose>(this)); }

void ImprintItem::OnChoose() {
  // Switching a toggle off reports a change too, and that must send nothing. Toggle::current is
  // the toggle whose change is being reported.
  if (!Toggle::current->Value() || goLock->ActiveSelf() || !ImprintData) return;
  CClientSendMessage::SendSubSkillActiveReq(ImprintData->skill_id(), ImprintData->id());
}
