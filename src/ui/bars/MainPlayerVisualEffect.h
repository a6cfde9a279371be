#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class EntityPlayerMain;
class PlayerProfile;
enum class PlayerProfileStyleType : int32;

// Gives a hero the plate above its head.
class MainPlayerVisualEffect final : public Component {
 public:
  Handle<PlayerProfile> playerHpBar;

  void OnDestroy() override;
  void Reset(Handle<EntityPlayerMain> player);  // for the model that has just loaded; there is one plate
  void ShowPlayerProfile(bool bShow);
  void SetHpbarGreen();
  void SetProfileStyle(PlayerProfileStyleType profileType);
  void SetGuildInfo(const std::string& guildName, Proto::Com::GuildPosition guildPos);
  void SetRoleTitle(int32 titleId);
  void SetRoleLevel(int32 level);

 private:
  bool HasPlate(const char* operation) const;
};
