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

// Where a player is and whose it is: that decides what its plate shows.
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
  static inline bool sGlobalShowSwitch = true;  // in the city
  static void SetGlobalShowSwitch(bool bShow);

  void SetFollowTarget(Handle<SceneObject> target, Handle<UnitRoleInfo> info);
  // The plate changes in the next frame.
  void SetPlayerProfileStyle(PlayerProfileStyleType style);
  void SetGuildInfo(const std::string& guildName, const std::string& guildJob);
  void SetRoleTitle(const std::string& key);
  void SetRoleLevel(int32 level);

  // Single parts, as far as there is something to show.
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
  // What the style has chosen.
  Handle<Label> mRoleLevelLabel, mRoleNameLabel, mRoleTitleLabel;
  Handle<Sprite> mRoleLevelSp, mRoleTitleSprite;
  Handle<Slider> mRoleHpSlider;
};

// All plates.
class PlayerProfileManager {
 public:
  static Ptr<PlayerProfileManager> Instance();
  void AddProfile(Handle<PlayerProfile> profile) { mProfileList.push_back(profile); }
  void RemoveProfileIcons(Handle<PlayerProfile> profile) { std::erase(mProfileList, profile); }
  void CleanProfiles() { mProfileList.clear(); }
  void SetVisible(bool visible);
  void HideVisibleProfileTemp();  // while the player talks to somebody
  void ShowAllTempHideProfile();

 private:
  std::vector<Handle<PlayerProfile>> mProfileList, mTempList;
};
