/*
 * Shows a gained level: a bar of experience runs from the old state to the present one while a
 * list tells what has grown. ShowAfterFight and ShowInCity open it if something has risen, and
 * both end in Begin, which chooses between level and top level and starts AddNewExp. That routine
 * drives the bar and calls LevelUp at each level it passes. Old values come from OldCacheRoleInfo
 * and new ones from the store, so the cache must keep its values until OnClose clears them.
 */
#include "features/items/RoleLevelUpScreen.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_role_upgrade.pb.h"
#include "data/data_top_level.pb.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Time.h"
#include "features/city/MainCityScreen.h"
#include "features/items/RoleLevelUpScreenControl.h"
#include "features/session/InCity.h"
#include "net/NetDataMgr.h"
#include "net/records/OldCacheRoleInfo.h"
#include "ui/GameUIRoots.h"
#include "ui/dialogs/PopDialogScreen.h"

using Proto::Com::RoleAttrLayer;

static Shared<OldCacheRoleInfo> Before() { return Store()->OldCacheRoleInfo(); }
// Looked up anew at each call, so a routine that waits over many frames sees what the store holds
// now. RoleBaseInfo must be set by then.
static const Proto::Com::RoleInfo& Role() { return *Store()->RoleBaseInfo; }

void RoleLevelUpScreen::SetPrevPanel(Handle<SceneObject> panel) { mPrevPanelRoot = panel; }

void RoleLevelUpScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // Goes before the loop: the effects take their order from the panel's sortingOrder, which this
  // may still raise.
  SetPanelDepth();
  for (auto& effect : {control->goBgEff, control->goLevelUpEff})
    if (effect)
      for (auto& particles : effect->GetAllBelow<ParticleSystemRenderer>(true))
        particles->sortingOrder = mPanelRoot->Get<Panel>()->sortingOrder + 5;
  Show(control->goUpInfo, false);
  Show(control->goLevelUpEff, false);
}

void RoleLevelUpScreen::SetPanelDepth() {
  auto own = mPanelRoot->Get<Panel>();
  if (!mPrevPanelRoot || !own) return;
  // Rises above the highest panel of the screen below, children included. With an own depth of 10
  // and panels at 8 and 15 it becomes 16; it is never lowered.
  for (auto& panel : mPrevPanelRoot->GetAllBelow<Panel>(true)) {
    own->depth = std::max(own->depth, panel->depth + 1);
    own->sortingOrder = std::max(own->sortingOrder, panel->sortingOrder + 1);
  }
}

void RoleLevelUpScreen::ShowAfterFight(Handle<SceneObject> result, int32 experience) {
  if (!Before()->HasRisen() || shown) return;
  // Set before opening, because OnLoadSuccess already measures itself against this panel.
  SetPrevPanel(result);
  shown = GameUIRoots::Open<RoleLevelUpScreen>(
      {.post = [experience] { GameUIRoots::Get<RoleLevelUpScreen>()->ShowLevelUpInFight(experience); }});
}

void RoleLevelUpScreen::ShowInCity() {
  if (!IsInCity() || !Before()->HasRisen() || shown) return;
  auto top = GameUIRoots::CheckIfTopmostScreen();
  // With the city itself on top no panel is set, and the screen keeps its own depth.
  if (top && !top.As<MainCityScreen>()) SetPrevPanel(top->mPanelRoot);
  shown = GameUIRoots::Open<RoleLevelUpScreen>({.post = [] {
    if (auto screen = GameUIRoots::Get<RoleLevelUpScreen>()) screen->ShowLevelUpInMainCity();
  }});
}

void RoleLevelUpScreen::ShowLevelUpInFight(int32 experience) {
  SetTxt(control->lbRewardExp, "+" + std::to_string(experience));
  Begin(4);
}
void RoleLevelUpScreen::ShowLevelUpInMainCity() {
  // There is no single reward to name here, unlike after a fight, so that line is hidden.
  Show(control->goRewardExp, false);
  Begin(6);
}

void RoleLevelUpScreen::Begin(float closeTime) {
  auto before = Before();
  // Must be settled first, as NeedOf, ShowExp and GainedPoints all branch on it. If the ordinary
  // level has changed too, that one is shown: 59 to 60 together with a new top level counts as an
  // ordinary rise.
  isTopLvChange = before->BeforeLv == Role().level() && Role().top_level() > 0;
  // The title is written before ShowExp, which measures its width to centre it with the level.
  SetTxt(control->lbTitle, GetUIText(isTopLvChange ? "UILevelUp_ExLv" : "UIPickPanel_LevelSprite"));
  if (isTopLvChange)
    ShowExp(before->BeforeTopLv, before->BeforeTopExp, before->BeforeTotalTopExp);
  else
    ShowExp(before->BeforeLv, before->BeforeExp, before->BeforeTotalExp);
  Show(control->goUpInfo, true);
  BindClick(control->goMask, [](auto) {});  // until the bar is full Esc does nothing, and spares the page below
  StartRoutine(AddNewExp(closeTime));
}

// ---- The bar

int32 RoleLevelUpScreen::NeedOf(int32 level) const {
  auto data = DataManager::Instance();
  if (isTopLvChange) {
    auto row = data->GetTopLevel(level);
    // A level without a row needs 0. ShowExp then draws a full bar, and AddNewExp leaves such a
    // level on the next frame if the target is higher.
    return row ? row->exp() : 0;
  }
  auto row = data->GetRoleUpgrade(level);
  return row ? row->exp_upgrade() : 0;
}

// Both as one.
static void Center(const Label& left, const Label& right) {
  // Centres the pair if the left label ends at its position and the right one starts at its own.
  // Widths 100 and 40 give a middle of 30: the left ends at 22, the right runs from 38 to 78, so
  // the whole spans -78 to 78 with a gap of 16.
  const float middle = (left.PrintedSize().x - right.PrintedSize().x) / 2;
  left.object->localPosition.x = middle - 8;
  right.object->localPosition.x = middle + 8;
}

void RoleLevelUpScreen::ShowExp(int32 level, int32 exp, int32 need) {
  std::string color;
  if (isTopLvChange)
    if (auto row = DataManager::Instance()->GetHardmodeExlevelByTopLevel(Before()->BeforeTopLv))
      color = DataManager::Instance()->GetHardModeTextColor(row->hardmode_id());
  SetTxt(control->lbLevel, color + std::to_string(level));
  Center(*control->lbTitle, *control->lbLevel);
  SetTxt(control->lbExp, std::to_string(exp) + "/" + std::to_string(need));
  // A need of 0 gives a full bar instead of a division by zero; 30 of 120 fills a quarter.
  control->spExpBar->fillAmount = need > 0 ? static_cast<float>(exp) / static_cast<float>(need) : 1;
}

Routine RoleLevelUpScreen::AddNewExp(float closeTime) {
  constexpr float PROGRESS_TIME = 2;  // s, about
  auto before = Before();
  int32 exp = isTopLvChange ? before->BeforeTopExp : before->BeforeExp;
  int32 level = isTopLvChange ? before->BeforeTopLv : before->BeforeLv;
  int32 need = isTopLvChange ? before->BeforeTotalTopExp : before->BeforeTotalExp;
  // These are functions rather than values, since the store may change while the routine runs.
  auto newExp = [this] { return isTopLvChange ? Role().top_exp() : Role().exp(); };
  auto newLevel = [this] {
    // The target is capped, so the bar stops at the highest level the game knows even if the
    // role's number is beyond it.
    return isTopLvChange ? std::min(Role().top_level(), DataManager::Instance()->MaxTopLevel())
                         : std::min(Role().level(), AppGlobal::MaxLevel);
  };
  auto isFull = [&] { return level >= newLevel() && exp >= newExp(); };
  for (float due = 0;;) {
    // Each round of new experience starts the closing time afresh. It runs while the bar fills,
    // not only afterwards.
    if (autoClose_) control->StopRoutine(autoClose_);
    autoClose_ = StartRoutine(AutoCloseScreen(closeTime));
    // A measure for the speed rather than the exact way. From level 10 with 80 of 100 to level 11
    // with 30, where level 11 needs 120, it is 100 - 80 + 30 + 120 = 170, so the bar moves by 85 a
    // second.
    int32 total = need - exp + newExp();
    for (int32 passed = level + 1; passed <= newLevel(); passed++) total += NeedOf(passed);
    while (!isFull()) {
      AWAIT(EndOfFrame());
      due += static_cast<float>(total) * Time::unscaledDeltaTime / PROGRESS_TIME;
      const int32 step = ToInt(due);
      // What doesn't make a whole point is carried to the next frame; otherwise small gains at a
      // high frame rate would add nothing.
      due -= static_cast<float>(step);
      exp += step;
      // On the last level the bar stops exactly at the present experience, which is what ends the
      // loop.
      if (level == newLevel()) exp = std::min(exp, newExp());
      // At most one level is passed in a frame, and the bar starts at 0 in the next one, so each
      // level gets its own LevelUp.
      if (level < newLevel() && exp >= need) {
        need = NeedOf(++level);
        exp = 0;
        LevelUp();
        PlayEffect();
      }
      ShowExp(level, exp, need);
    }
    // Only now can a click close the screen.
    BindClick(control->goMask, On<&RoleLevelUpScreen::OnClose>(this));
    AWAIT(Until([&] { return !isFull(); }));  // more has come while it stands here
  }
}

// Of many levels at once, each would begin the burst anew before it has flown out.
void RoleLevelUpScreen::PlayEffect() {
  if (!effect_) effect_ = StartRoutine(ShowLevelUpEffect());
}
Routine RoleLevelUpScreen::ShowLevelUpEffect() {
  Show(control->goLevelUpEff, true);
  AWAIT(RealSeconds(0.6f));
  Show(control->goLevelUpEff, false);
}
// In real time, as its bar fills, also while somebody talks. A dialog lies above it: he reads it afterwards.
Routine RoleLevelUpScreen::AutoCloseScreen(float closeTime) {
  for (float left = closeTime; left > 0; left -= Time::unscaledDeltaTime) {
    AWAIT(NextFrame());
    const auto dialogs = GameUIRoots::Get<PopDialogScreen>();
    // The whole time starts again while the dialog asks, so a screen of 6 seconds still stays 6
    // seconds after the answer.
    if (dialogs && dialogs->IsAsking()) left = closeTime;
  }
  OnClose();
}

// ---- What has grown

void RoleLevelUpScreen::LevelUp() {
  // Called for each level passed, but the list, the points and the skills compare the state before
  // with the present one. They show the whole growth from the first level on, and a repeated call
  // just writes them again.
  LevelUpAttrShow();
  if (const int32 points = GainedPoints(); points >= 1) {
    SetTxt(control->lbSkillPoint, "+" + std::to_string(points));
    SetTxt(control->lbSkillTitle, GetUIText(isTopLvChange ? "UILevelUp_TalentPoint" : "UIUnlockTips_SkillPoint"));
    Center(*control->lbSkillTitle, *control->lbSkillPoint);
  }
  SetUnlockSkill();
  // Tween and sound come with the first level only, however many follow.
  if (std::exchange(isLevelUp, true)) return;
  if (control->tweenDownInfo) control->tweenDownInfo->PlayForward();
  SoundManager::PlayUISound(UISoundID::RoleLevelUp);
}

void RoleLevelUpScreen::LevelUpAttrShow() {
  using namespace Proto::CS;
  using A = RoleAttrLayer;
  // Gives the order of the lines and the getter for each whole number. The two probabilities have
  // no getter here and are read as floats in the loop, so they must be caught there before the
  // pointer is used.
  static constexpr std::pair<EquipWashType, int32 (A::*)() const> kWhole[] = {
      {EWT_Hp, &A::hp},
      {EWT_Damage, &A::attack},
      {EWT_Defence, &A::defense},
      {EWT_Crit, &A::crit},
      {EWT_CritRating, &A::crit_rating},
      {EWT_IceAttack, &A::ice_bonus},
      {EWT_FireAttack, &A::fire_bonus},
      {EWT_PoisonAttack, &A::poison_bonus},
      {EWT_ElectricAttack, &A::electric_bonus},
      {EWT_IceResis, &A::ice_reduction},
      {EWT_FireResis, &A::fire_reduction},
      {EWT_PoisonResis, &A::poison_reduction},
      {EWT_ElectricResis, &A::electric_reduction},
      {EWT_CritResis, &A::crit_resis},
      {EWT_HpRecovery, &A::hp_recovery},
      {EWT_ItemDropProbability, nullptr},
      {EWT_GoldDropProbability, nullptr},
      {EWT_CritDamage, &A::crit_damage},
      {EWT_CritDamageResis, &A::crit_damage_resis},
      {EWT_ExtraDamage, &A::extra_damage},
      {EWT_ExtraDamageResis, &A::extra_damage_resis},
      {EWT_PhyBonus, &A::phy_bonus},
      {EWT_PhyReduction, &A::phy_reduction},
      {EWT_SP, &A::sp},
      {EWT_SP_Recovery, &A::sp_recovery},
      {EWT_Toughness, &A::toughness},
      {EWT_Energy, &A::energy},
      {EWT_FrostResistance, &A::frost_resistance},
      {EWT_BurnResistance, &A::burn_resistance},
      {EWT_PoisonResistance, &A::poison_resistance},
      {EWT_ElectrifiedResistance, &A::electrified_resistance},
      {EWT_DefensePenetration, &A::defence_pen},
  };
  auto before = Before();
  if (!before->BeforeAttrLayer) return;
  // The & belongs to `was` alone: `now` is a copy of the present values.
  const RoleAttrLayer &was = *before->BeforeAttrLayer, now = Store()->RoleAttrInfo();
  size_t count = 0;
  // Hands out the next line, taking those of an earlier call before making new ones. Lines stand
  // two cell heights apart: with a height of 20 they lie at 0, -40 and -80.
  auto add = [&]() -> AttrGrowUpItem& {
    if (count == infoGrowUpItemList.size())
      infoGrowUpItemList.push_back(AddChild(control->goAttrRoot, control->attrTemplate));
    auto& line = *infoGrowUpItemList[count];
    line.object->SetActive(true);
    line.object->localPosition = {0, -2 * line.cellHeight * static_cast<float>(count++), 0};
    return line;
  };
  auto addFloat = [&](const std::string& name, float from, float to) {
    if (from != to) add().InitAttr(name, from, to);
  };
  for (auto& [type, value] : kWhole) {
    const std::string name = GetUIText(Ex::GetAttributeName(type));
    if (type == EWT_ItemDropProbability) {
      addFloat(name, was.item_drop_probability(), now.item_drop_probability());
    } else if (type == EWT_GoldDropProbability) {
      addFloat(name, was.gold_drop_probability(), now.gold_drop_probability());
    } else if (const int32 from = (was.*value)(), to = (now.*value)(); from != to) {
      // This one is kept in tenths: 125 is shown as 12.5.
      if (type == EWT_Crit)
        add().InitAttrPre(name, static_cast<float>(from) / 10, static_cast<float>(to) / 10);
      else
        add().InitAttr(name, from, to);
    }
  }
  const int32 souls = Store()->GetSoulCoreCostMax(Role().level());
  if (before->BeforeSoulGrid != souls) add().InitAttr(GetUIText("uiSoulGrid"), before->BeforeSoulGrid, souls);
  // Lines left over from a longer list of an earlier call are hidden, not destroyed.
  for (size_t i = count; i < infoGrowUpItemList.size(); i++) infoGrowUpItemList[i]->object->SetActive(false);
}

// How many points for skills, or for talents, the new levels bring.
int32 RoleLevelUpScreen::GainedPoints() const {
  auto data = DataManager::Instance();
  auto before = Before();
  if (!isTopLvChange)
    return Ex::ParseInt(data->GetGlobalValue(GlobalType::skilPointLavelUp, "0")) * (Role().level() - before->BeforeLv);
  int32 points = 0;
  for (int32 level = before->BeforeTopLv + 1; level <= Role().top_level(); level++) {
    auto row = data->GetTopLevel(level);
    // No row gives 0, which the next line skips together with a text that has no comma.
    const size_t comma = row ? row->top_available_points().rfind(',') : 0;
    if (comma == 0 || comma == std::string::npos) continue;
    // Only the number after the last comma counts, so "3,5" adds 5. A tail that can't be read as a
    // number adds 100.
    points += ParseNumber<int32>(row->top_available_points().substr(comma + 1)).value_or(100);
  }
  return points;
}

void RoleLevelUpScreen::SetUnlockSkill() {
  auto& nodes = Before()->UnlockSkillTree;
  // Runs over the longer of both lists: missing entries are made on the way, and with 2 skills and
  // 3 entries the third is hidden.
  for (size_t i = 0; i < std::max(nodes.size(), skillGrowUpItemList.size()); i++) {
    if (i == skillGrowUpItemList.size())
      skillGrowUpItemList.push_back(AddChild(control->gridSkill->object, control->skillTemplate));
    skillGrowUpItemList[i]->object->SetActive(i < nodes.size());
    if (i < nodes.size()) skillGrowUpItemList[i]->InitSkillTree(*nodes[i]);
  }
  control->gridSkill->Reposition();
}

void RoleLevelUpScreen::OnClose() {
  // Both the click and the timer end here, so a second call must do nothing.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  // It is static and would otherwise outlive this screen: the next one, opened over the city,
  // would measure itself against an old panel.
  mPrevPanelRoot = nullptr;
  auto before = Before();
  before->ClearRoleBaseInfo();
  before->ClearAttrData();
  before->ClearUnlockSkillTree();
  Store()->ShowTopLevelRule();
}

SCREEN(RoleLevelUpScreen);
