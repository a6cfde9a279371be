/*
 * Drives the plate above a player: a style picks which of several labels and bars are used, and
 * each frame places the plate and shows or hides those parts. The setters store their values and
 * raise a flag; the next update that has a style rebuilds the widget choice first and then fills
 * the texts, as the texts go into the chosen labels. Health is read in every frame and needs no
 * flag. The plate destroys itself when its target or the main player is gone.
 */
#include "ui/bars/PlayerProfile.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/common/Geometry.h"
#include "core/common/Typed.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/controls/Slider.h"
#include "lang/Statics.h"
#include "ui/Holds.h"
#include "ui/SmallWords.h"

// Which of the widgets a style uses; -1: none.
struct PlayerProfile::Look {
  // Indexes into the control's lists lbRoleName and sliderRoleHp.
  int32 name, hp;
  int32 depthRaise;  // the player's own plate covers the others
};
static constexpr int32 kNone = -1;

void PlayerProfileControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbRoleLevel", lbRoleLevel)("spRoleLevel", spRoleLevel)("lbRoleName", lbRoleName, 4)("sliderRoleHp", sliderRoleHp,
                                                                                         2);
  f("lbGuildInfo", lbGuildInfo)("spRoleTitle", spRoleTitle, 2)("lbRoleTitle", lbRoleTitle, 2);
}

void PlayerProfile::SetGlobalShowSwitch(bool bShow) {
  AtReset([] { sGlobalShowSwitch = true; });
  sGlobalShowSwitch = bShow;
}

void PlayerProfile::SetFollowTarget(Handle<SceneObject> target, Handle<UnitRoleInfo> info) {
  mTargetObj = target;
  mRoleInfo = info;
}

void PlayerProfile::SetPlayerProfileStyle(PlayerProfileStyleType style) {
  // In the order of PlayerProfileStyleType, each as name, bar, depth. An opponent in a fight,
  // value 3, gets {1, 1, 0}: the second name label and the second bar. A value outside the table
  // falls back to entry 1; a negative one becomes a huge size_t and ends there too.
  static constexpr Look kLooks[] = {{2, kNone, 10}, {3, kNone, 0}, {0, 0, 0}, {1, 1, 0}, {2, 0, 10}};
  const auto i = static_cast<size_t>(style);
  look_ = &kLooks[i < std::size(kLooks) ? i : 1];
  mIsNeedUpdateStyle = true;
}

void PlayerProfile::SetGuildInfo(const std::string& guildName, const std::string& guildJob) {
  guildName_ = guildName;
  guildJob_ = guildJob;
  mIsNeedUpdateStyle = true;
}

void PlayerProfile::SetRoleTitle(const std::string& key) {
  mTitlePath = key;
  mIsNeedUpdateStyle = true;
}

void PlayerProfile::SetRoleLevel(int32 level) {
  // The level goes into the unit info itself, from which UpdateTexts reads it back, so
  // SetFollowTarget has to come first.
  mRoleInfo->SetLevel(level);
  mIsNeedUpdateStyle = true;
}

void PlayerProfile::Start() { mControl = Get<PlayerProfileControl>(); }

void PlayerProfile::Update() {
  if (!mTargetObj || !AppGlobal::m_MainPlayer) return Destroy(object);
  FollowOnScreen(object, mTargetObj->Position() + Vector3{0.1f, 2.3f, 0});
  // Without a style the flag stays up, so a guild or title set earlier isn't lost.
  if (mIsNeedUpdateStyle && look_) {
    UpdateStyle();
    UpdateTexts();
    mIsNeedUpdateStyle = false;
  }
  if (mRoleHpSlider && mRoleInfo)
    mRoleHpSlider->SetValue(static_cast<float>(mRoleInfo->Hp()) / static_cast<float>(mRoleInfo->HpMax()));
  ShowParts(IsSeen());
}

void PlayerProfile::UpdateStyle() {
  auto& all = *mControl;
  // In the god challenge the players' own health stands elsewhere.
  const bool isPlain = GameAppStateManager::IsIn(GameAppState::BattleCOG) && look_->hp == 0;
  // A friend's look {0, 0, 0} thus becomes name 2 without a bar, while an opponent, whose bar is
  // 1, keeps his look.
  const int32 name = isPlain ? 2 : look_->name, hp = isPlain ? kNone : look_->hp;
  mRoleLevelLabel = isPlain ? nullptr : all.lbRoleLevel;
  mRoleLevelSp = isPlain ? nullptr : all.spRoleLevel;
  if (isPlain) {
    Show(all.lbRoleLevel, false);
    Show(all.spRoleLevel, false);
  }
  ShowOnly(all.lbRoleName, name);
  ShowOnly(all.sliderRoleHp, hp);
  mRoleNameLabel = all.lbRoleName[static_cast<size_t>(name)];
  mRoleHpSlider = hp == kNone ? nullptr : all.sliderRoleHp[static_cast<size_t>(hp)];

  Show(all.lbGuildInfo, !guildName_.empty());
  // With a guild the title uses the first sprite and label, without one the second; an empty title
  // uses none.
  const int32 title = mTitlePath.empty() ? kNone : guildName_.empty() ? 1 : 0;
  ShowOnly(all.spRoleTitle, title);
  mRoleTitleSprite = title == kNone ? nullptr : all.spRoleTitle[static_cast<size_t>(title)];
  mRoleTitleLabel = title == kNone ? nullptr : all.lbRoleTitle[static_cast<size_t>(title)];

  // Once: the widgets keep it.
  if (look_->depthRaise == 0 || isPlain || isRaised_) return;
  // The depth is added to what the widgets have, so a second pass would lift them by 20 instead of
  // 10.
  isRaised_ = true;
  for (auto& widget : object->GetAllBelow<Widget>(true)) widget->depth += look_->depthRaise;
}

void PlayerProfile::UpdateTexts() {
  if (!mRoleInfo) return;
  mRoleNameLabel->SetText(CommonUtil::Typed(mRoleInfo->Name()));
  if (mRoleLevelLabel) mRoleLevelLabel->SetText(std::to_string(mRoleInfo->Level()));
  if (!guildName_.empty()) mControl->lbGuildInfo->SetText("<" + CommonUtil::Typed(guildName_) + "-" + guildJob_ + ">");
  if (mRoleTitleLabel) mRoleTitleLabel->SetText(GetUIText(mTitlePath));
}

bool PlayerProfile::IsSeen() const {
  constexpr float kNear = 16;
  // The switch and the hidden city matter in the main city only; distance and view count
  // everywhere.
  if (GameAppStateManager::IsIn(GameAppState::MainCity) && (!sGlobalShowSwitch || IsCityHidden())) return false;
  return Vector3::Distance(mTargetObj->Position(), AppGlobal::m_MainPlayer->GetPos()) < kNear &&
         CommonUtil::IsInCameraViewField(mTargetObj->Position());
}

void PlayerProfile::ShowParts(bool on) {
  const Handle<Component> parts[] = {mRoleNameLabel, mRoleLevelLabel, mRoleLevelSp, mRoleHpSlider, mRoleTitleSprite};
  for (auto& part : parts) Show(part, on);
  // Handled apart from the other parts, because it depends on the guild name and not on the style.
  Show(mControl->lbGuildInfo, on && !guildName_.empty());
}
