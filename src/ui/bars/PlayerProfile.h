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
  // These four take effect in the next frame.
  void SetPlayerProfileStyle(PlayerProfileStyleType style);
  void SetGuildInfo(const std::string& guildName, const std::string& guildJob);
  void SetRoleTitle(const std::string& key);
  void SetRoleLevel(int32 level);

  // Show or hide single parts of the plate. A guild or title that the player doesn't have stays hidden.
  void ShowName(bool visible);
  void ShowLevel(bool visible);
  void ShowGuildInfo(bool visible);
  void ShowProgress(bool visible);
  void ShowTitle(bool visible);
  void ShowAll(bool visible);
  bool IsLevelShown() const;

  void Start() override;
  void Update() override;
  void OnDestroy() override;

 private:
  struct Look;
  void UpdateStyle();
  void UpdateTexts();
  void CheckVisible();
  void Show(Handle<Component> part, bool visible) const;

  Handle<PlayerProfileControl> mControl;
  Handle<SceneObject> mTargetObj;
  Handle<UnitRoleInfo> mRoleInfo;
  std::string guildName_, guildJob_, mTitlePath;
  Ptr<const Look> look_;
  bool mIsNeedUpdateStyle = false, mShowValue = true, isRaised_ = false;
  double nextCheckTime = 0;
  // The control has several labels and bars for each purpose; these are the ones that the style uses.
  Handle<Label> mRoleLevelLabel, mRoleNameLabel, mRoleTitleLabel;
  Handle<Sprite> mRoleLevelSp, mRoleTitleSprite;
  Handle<Slider> mRoleHpSlider;
};

// Knows the plates of all players, to hide and show them together.
class PlayerProfileManager {
 public:
  static Ptr<PlayerProfileManager> Instance();
  void AddProfile(Handle<PlayerProfile> profile) { mProfileList.push_back(profile); }
  void RemoveProfileIcons(Handle<PlayerProfile> profile) { std::erase(mProfileList, profile); }
  void CleanProfiles() { mProfileList.clear(); }
  void SetVisible(bool visible);
  void HideVisibleProfileTemp();  // while a townsman's page is open
  void ShowAllTempHideProfile();  // shows those again that it has hidden

 private:
  std::vector<Handle<PlayerProfile>> mProfileList, mTempList;
};
