#pragma once
#include <vector>

#include "engine/scene/SceneObject.h"

struct NewGuildMemberInfo;

// Asks members of the guild to help against the boss that attacks it.
class InviteMemberControl final : public Component {
 public:
  void ShowUI(const std::vector<Shared<NewGuildMemberInfo>>& members) { NOT_SHOWN; }
  void HideUI() { object->SetActive(false); }
  void UpdateTimeDown(int32 seconds) {}
};
