#pragma once
#include "Forward.h"
#include "engine/scene/SceneObject.h"

// Two buttons beside an NPC that can be fought: fight, and a look at it.
class ChaosDrawNpcControl final : public Component {
 public:
  Handle<SceneObject> btnFight, btnCheckRoleInfo;

  void ShowUI(int32 _id);  // of the monster
  void CloseUI() { object->SetActive(false); }

  void Awake() override;
  void Fields(FieldList& f) override {
    f("btnFight", btnFight, Optional)("btnCheckRoleInfo", btnCheckRoleInfo, Optional);
  }

 private:
  void OnClickFight();
  void TellPlot(const Data::NpcBattle& npc) const;
  void WakeNpc() const;

  int32 monsterId_ = 0;
};
