// Affixes of the buffs that the role has in a trial. They go to the fighter only.
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/entries/EntryMgr.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_warrior_trial_buff.pb.h"
#include "features/session/RelaySceneClient.h"
#include "features/session/modes/NetworkTTOBMgrServer.h"
#include "features/trial/WarriorTrialBuffVo.h"
#include "lang/Console.h"
#include "net/NetDataMgr.h"

// In place of those that it has had. In a relay room every member's copy of the hero gets them, by way of the host.
void EntryMgr::GetEntryTTOB(const Map<int32, Shared<WarriorTrialBuffVo>>& buffs) {
  auto affixes = AppGlobal::m_MainPlayer->roleInfo->EntryControl();
  auto room = RelaySceneClient::Room<NetworkTTOBMgrServer>();
  if (room)
    room->TTOBRemoveBuffServerRpc();
  else
    affixes->RemoveEntryByEntryItem();

  for (auto& [id, buff] : buffs) {
    if (!buff->data) continue;
    const auto entries = Split(buff->data->entry(), ';'), gains = Split(buff->data->attribute_add(), ';');
    for (size_t i = 0; i < entries.size(); i++) {
      const int32 gain = i < gains.size() ? Ex::ParseInt(gains[i]) : 0;
      auto entry = GetSoulCoreEntryAttr(Ex::ParseInt(entries[i]), gain * (buff->lv - 1));
      if (!entry) continue;
      if (room)
        room->TTOBSyncBuffServerRpc(entry->entry_id(), entry->val());
      else
        affixes->AddEntryTTOB(MakeShared<EntryItem>(entry), false);
    }
  }
}
