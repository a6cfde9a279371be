/*
 * Fills and times a pop-up that announces one achievement or badge. UpdateCurrInfo sets the texts,
 * leaves pictures, layout and sound to ShowAchievement or ShowBadge, and starts a timer. When that
 * runs out, ShowNext asks for another entry and closes the screen if it gets none. Both kinds use
 * the same widgets, so a branch has to set again what the other one changed.
 */
#include "features/quests/achievements/GetNewAchievementScreen.h"

#include "audio/SoundManager.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_achievement.pb.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "features/quests/achievements/AchievementScreenControl.h"

static constexpr Color kGold(1, 0.8f, 0.5f, 1);
static constexpr int32 kHidden = 5;  // kind of a badge that borrows the pictures of the third

static void Place(Handle<Component> widget, float x, float y) { widget->object->localPosition = {x, y, 0}; }

void GetNewAchievementScreen::UpdateCurrInfo(const Data::Achievement& info, const std::string& tips) {
  constexpr float kShown = 4;  // s
  auto& c = *control;
  // Entries can follow one another on the same widgets, so both effects stop here and only the one
  // of the new kind is played again.
  for (auto& effect : {c.ui_gag_up, c.ui_gag_up2})
    if (effect) effect->Stop(true);
  const bool isBadge = info.achtype() == 0;
  Show(c.UImask, isBadge);
  SetTxt(c.tips, isBadge && tips.empty() ? GetUIText("uiAchObtainBadge") : "");
  // An achievement ignores tips. A badge takes a given tip as its title; without one it gets the
  // usual title and the extra line above.
  SetTxt(c.arcTitle, !isBadge ? GetUIText("uiAchCompleteTip") : tips.empty() ? GetUIText("uiAchObtainTips") : tips);
  c.arcTitle->color = kGold;
  SetTxt(c.AchName, GetUIText(info.achtitle()));
  isBadge ? ShowBadge(info) : ShowAchievement(info);
  for (auto& part : {c.HookIcon, c.LevelIcon, c.Desbg}) Show(part, isBadge);
  // Without this, a timer left from the entry before would call ShowNext before the new one had
  // its four seconds.
  TimerBehaviour::Instance()->RemoveTimer(kTimer);
  TimerBehaviour::After(kShown, On<&GetNewAchievementScreen::ShowNext>(this), true, kTimer);
}

void GetNewAchievementScreen::ShowAchievement(const Data::Achievement& info) {
  constexpr int32 kSound = 8051;
  auto& c = *control;
  SoundManager::PlaySound(kSound);
  mPanelRoot->localScale = {0.5f, 0.5f, 0.5f};
  mPanelRoot->localPosition = {0, 140, 0};
  if (c.ui_gag_up) c.ui_gag_up->Play();
  // Grade 2 of kind 5 gives CJ_Iocn02 for the background and CJ_Iocn02_3 for the icon.
  const std::string grade = std::to_string(info.achievementgrade());
  const int32 kind = info.subtype() == kHidden ? 3 : info.subtype();
  c.AchievementBG->spriteName = "CJ_Iocn0" + grade;
  c.AchievementBG->SetSize(212, 226);
  c.AchieveIcon->spriteName = "CJ_Iocn0" + grade + "_" + std::to_string(kind);
  // ShowBadge leaves the icon at depth 1 and stretched to 574 by 448, so depth and size are both
  // set anew.
  c.AchieveIcon->depth = 9;
  c.AchieveIcon->MakePixelPerfect();
  SetTxt(c.AchLevel, grade);
  c.arcTitle->SetFontSize(56);
  c.arcTitle->alignment = c.AchName->alignment = Alignment::Center;
  Place(c.arcTitle, 0, 160);
  Place(c.AchLevel, 0, 95);
  Place(c.AchieveIcon, 0, 0);
  Place(c.AchName, 0, -75);
}

void GetNewAchievementScreen::ShowBadge(const Data::Achievement& info) {
  auto& c = *control;
  mPanelRoot->localScale = Vector3::one;
  mPanelRoot->localPosition = {};
  if (c.ui_gag_up2) c.ui_gag_up2->Play();
  const int32 kind = info.subtype();
  const bool isHidden = kind == kHidden;
  const std::string picture = "CJ_Huizhang0" + std::to_string(isHidden ? 3 : kind);
  // Kind 0 becomes a huge index through the cast, so this one comparison rejects both ends and the
  // atlas stays as it was. A hidden badge asks for index 4 here, although its picture names use 3.
  if (static_cast<size_t>(kind - 1) < c.uiatlas.size())
    c.AchievementBG->atlas = c.uiatlas[static_cast<size_t>(kind - 1)];
  c.AchieveIcon->spriteName = picture + (isHidden ? "_3" : "_1");
  c.AchievementBG->spriteName = picture + (isHidden ? "_2" : "");
  c.HookIcon->spriteName = picture + (isHidden ? "_Ⅱ" : "_Ⅰ");
  if (c.LevelIcon) c.LevelIcon->spriteName = "CJ2_Iocn01_" + std::to_string(isHidden ? 3 : kind);
  c.AchieveIcon->depth = 1;
  for (auto& widget : {c.AchieveIcon, c.AchievementBG}) {
    widget->SetSize(574, 448);
    Place(widget, 0, 15);
  }
  SetTxt(c.AchLevel, "");
  c.arcTitle->SetFontSize(25);
  c.arcTitle->alignment = Alignment::Right;
  c.AchName->alignment = Alignment::Left;
  Place(c.arcTitle, -303.85f, -238);
  Place(c.AchName, 200, -237.2f);

  static const struct {
    float hook;
    int32 sound;
  } kLooks[] = {{163, 8055}, {144, 8058}, {161, 8056}, {108, 8057}, {161, 8056}};
  // The table has rows for kinds 1 to 5 only. Outside them the hook stays where it was and no
  // sound is played.
  if (kind < 1 || kind > kHidden) return;
  Place(c.HookIcon, 0, kLooks[kind - 1].hook);
  SoundManager::PlaySound(kLooks[kind - 1].sound);
}

void GetNewAchievementScreen::ShowNext() {
  if (!AchievementMangaer::PlayerNewAchievement(-1, "")) OnClose();
}

SCREEN(GetNewAchievementScreen);
