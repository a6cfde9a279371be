#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Maths.h"
#include "ui/UIControlBase.h"

class Label;
class Slider;
class Sprite;
class UnitRoleInfo;
class Widget;

// A plate shows more or less, depending on where the player is and whether he is the own one, a friend or an opponent.
enum class PlayerProfileStyleType : int32 {
  MainPlayerInMainCity,
  NetPlayerInMainCity,
  FriendPlayerInFighting,
  OpponentPlayerInFighting,
  MainPlayerInFighting
};

class PlayerProfileControl final : public UIControlBase {
 public:
  Handle<Label> lbRoleLevel, lbGuildInfo;
  Handle<Sprite> spRoleLevel;
  std::vector<Handle<Label>> lbRoleName, lbRoleTitle;
  std::vector<Handle<Slider>> sliderRoleHp;
  std::vector<Handle<Sprite>> spRoleTitle;
  void Fields(FieldList& f) override;
};

// The plate above a player's head: name, level, health, guild and title.
class PlayerProfile final : public Component {
 public:
  static inline bool sGlobalShowSwitch = true;  // false: the player has hidden all plates in the city
  static void SetGlobalShowSwitch(bool bShow);

  void SetFollowTarget(Handle<SceneObject> target, Handle<UnitRoleInfo> info);
  // These take effect in the next frame.
  void SetPlayerProfileStyle(PlayerProfileStyleType style);
  void SetGuildInfo(const std::string& guildName, const std::string& guildJob);
  void SetRoleTitle(const std::string& key);
  void SetRoleLevel(int32 level);

  void Start() override;
  void Update() override;

 private:
  struct Look;
  void UpdateStyle();
  void UpdateTexts();
  bool IsSeen() const;
  void ShowParts(bool on);  // that the style uses; a guild or title that the player doesn't have stays hidden

  Handle<PlayerProfileControl> mControl;
  Handle<SceneObject> mTargetObj;
  Handle<UnitRoleInfo> mRoleInfo;
  std::string guildName_, guildJob_, mTitlePath;
  Ptr<const Look> look_;
  bool mIsNeedUpdateStyle = false, isRaised_ = false;
  // The control has several labels and bars for each purpose; these are the ones that the style uses.
  Handle<Label> mRoleLevelLabel, mRoleNameLabel, mRoleTitleLabel;
  Handle<Sprite> mRoleLevelSp, mRoleTitleSprite;
  Handle<Slider> mRoleHpSlider;
};
