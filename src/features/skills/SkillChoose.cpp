/*
 * Draws one place of the skill carousel as locked or unlocked and animates it while the carousel
 * turns. Clear hides the icon and TweenRight brings it back halfway through the turn.
 */
#include "features/skills/SkillChoose.h"

#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/data_skill_upgrade.pb.h"
#include "features/skills/SkillScreen2.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/records/Skills.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

void SkillChoose::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("goLock", goLock)("goUnLock", goUnLock)("lbCurrentLv", lbCurrentLv)("spSkillIcon", spSkillIcon);
  f("btnSkillIcon", btnSkillIcon)("spTweenLock", spTweenLock)("spTweenUnlock", spTweenUnlock);
  f("spTweenMid", spTweenMid);
}

void SkillChoose::Start() {
  BindClick(btnSkillIcon, {this, [this] {
                             if (auto screen = GameUIRoots::Get<SkillScreen2>()) screen->OnClickSkillChoose(skillPos);
                           }});
}

void SkillChoose::UpdateSkill(int32 skill) {
  // Locked is the starting state, and it stays when the skill has level 0 or no row for its level.
  Show(goLock, true);
  Show(goUnLock, false);
  const int32 level = Store()->GetSkillInfoById(skill).level;
  auto row = level ? DataManager::Instance()->GetSkillUpgrade(skill, level) : nullptr;
  if (!row) return;
  Show(goLock, false);
  Show(goUnLock, true);
  lbCurrentLv->SetText("Lv." + std::to_string(level));
  // The column reads "atlas,sprite", and both parts are needed to load the picture.
  const auto icon = Split(row->skill_icon(), ',');
  if (icon.size() < 2) return;
  CommonUtil::LoadSprite("Prefab/Atlas/$Icon/" + icon[0] + ".prefab", icon[1], spSkillIcon);
  // The button swaps its sprite with its state, so all four are set; otherwise hovering would
  // bring back another picture.
  if (auto button = btnSkillIcon->Get<Button>())
    button->normalSprite = button->hoverSprite = button->pressedSprite = button->disabledSprite = icon[1];
}

void SkillChoose::Clear() { Show(spSkillIcon, false); }

void SkillChoose::TweenRight(bool bRight) {
  const bool isMid = skillPos == SkillChoosePos::SkillChoosePos_Mid;
  auto turn = [&](Handle<Sprite> sprite) {
    auto tween = sprite->object->GetOrAdd<RotationTween>();
    tween->method = TweenMethod::EaseInOut;
    // The middle place turns against the outer ones: to the right it goes to -180 degrees and they
    // go to 180, and to the left the signs change over.
    tween->PlayFrom({}, {0, 0, isMid == bRight ? -180.0f : 180.0f}, 1);
  };
  if (goLock->ActiveSelf()) {
    turn(spTweenLock);
  } else if (goUnLock->ActiveSelf()) {
    turn(spTweenUnlock);
    if (auto move = spTweenMid->object->Get<PositionTween>()) move->PlayFrom(move->from, move->to, move->duration);
  }
  // Half of the one second that the turn takes.
  Invoke({this, [this] { Show(spSkillIcon, true); }}, 0.5f);
}
