/*
 * Shows the hero's battle level against that of a level, with the resulting loss in damage and
 * rise in injury. EnterOrAsk either enters at once or opens the screen as a question through
 * ShowBtnTips; ShowNormalTips fills the same labels without a question and holds a pause until
 * OnClose. The jump buttons lead to screens for growing stronger: they note the open level screens
 * for the way back, close them, and then open the chosen page.
 */
#include "features/chapters/worldmap/FightLevelTips.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "com/com_role.pb.h"
#include "core/common/Widgets.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_battle_rating.pb.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/chapters/DailyLevelScreen.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/chapters/worldmap/FightLevelTipsCon.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "net/NetDataMgr.h"
#include "ui/ComeBack.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"

class SkillLinkScreen;

// The post step runs after opening and looks the screen up again, doing nothing if it isn't there.
static void OpenSoulCores() {
  GameUIRoots::Open<SoulCoreBagScreen>({.post = [] {
    if (auto bag = GameUIRoots::Get<SoulCoreBagScreen>()) bag->Update();
  }});
}

static void OpenRunes() {
  GameUIRoots::Open<EquipBagScreen>({.post = [] {
    if (auto bag = GameUIRoots::Get<EquipBagScreen>()) bag->RuneBtnClick();
  }});
}

void FightLevelTips::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->closeBtn, On<&FightLevelTips::CloseUi>(this));
  BindClick(control->maskBg, On<&FightLevelTips::CloseUi>(this));
  auto jump = [this](Handle<Button> button, void (*open)()) {
    // The function pointer is copied into the handler, because the parameter is gone once jump
    // returns.
    BindClick(button, {this, [this, open] { clickToJump(open); }});
  };
  jump(control->btnSoulcore, OpenSoulCores);
  jump(control->btnSkilllink, [] { GameUIRoots::Open<SkillLinkScreen>(); });
  jump(control->btnEquip, [] { GameUIRoots::Open<EquipBagScreen>(); });
  jump(control->btnRune, OpenRunes);
  Show(control->btnRune, ExFunctionOpen::CheckFunctionOpen(FunctionType::Rune, "", false));
  // Comes after the rune button is shown or hidden, so that the row is laid out for the buttons
  // that remain.
  control->grFuncJump->Reposition();
  if (control->goEffRoot && control->spEffOrder)
    CommonUtil::SetUIEffectRenderQueue(control->goEffRoot, control->spEffOrder, 0, true);
}

void FightLevelTips::OnClose() {
  // Lets go of the pause taken by ShowNormalTips; a question doesn't take one.
  battle_ = false;
  ScreenBase::OnClose();
}

void FightLevelTips::EnterOrAsk(const std::string& level, int32 own, int32 battleLevel, Action<> enter) {
  // A rating is looked up only for a hero below the level. No rating, or one with both ratios at
  // 100, changes nothing in the fight, so he enters unasked.
  auto rating = own < battleLevel ? DataManager::Instance()->GetBattleRantingInfo(own, battleLevel) : nullptr;
  if (!rating || (rating->damage_ratio() == 100 && rating->injured_ratio() == 100)) return enter();
  // Copies the captures, the text behind the level reference included, since the screen may open
  // after the caller has returned.
  GameUIRoots::Open<FightLevelTips>({.post = [=] {
    if (auto tips = GameUIRoots::Get<FightLevelTips>())
      tips->ShowBtnTips(
          level, battleLevel, rating, [enter](auto) { enter(); }, nullptr);
  }});
}

void FightLevelTips::InitLab(const std::string& level, int32 battleLevel, const Data::BattleRating& rating) {
  auto store = Store();
  control->lbRoleName->SetText("【" + store->RoleBaseInfo->name() + "】");
  control->lbLevelName->SetText("【" + level + "】");
  SetTxt(control->lbRoleVal, store->FightLevel());
  SetTxt(control->lbLevelVal, battleLevel);
  // The ratios are percentages with 100 as normal: injured 120 and damage 85 are shown as 20 more
  // suffered and 15 less dealt.
  control->lbDesc->SetText(GetUIText("UiCommon_BattleLevelTips", {std::to_string(rating.injured_ratio() - 100),
                                                                  std::to_string(100 - rating.damage_ratio())}));
}

void FightLevelTips::BindAnswer(Handle<Component> button, Answer answer) {
  BindClick(button, Answer(this, [this, answer](Handle<SceneObject> clicked) {
              // The answer runs first and the screen closes after it, for yes and no alike.
              answer(clicked);
              OnClose();
            }));
}

void FightLevelTips::ShowBtnTips(const std::string& level, int32 battleLevel, Ptr<Data::BattleRating> rating,
                                 Answer yes, Answer no) {
  // The rating is dereferenced here, so callers must pass one; EnterOrAsk has checked it by then.
  InitLab(level, battleLevel, *rating);
  BindAnswer(control->btnNo, std::move(no));
  BindAnswer(control->btnYes, std::move(yes));
}

void FightLevelTips::ShowNormalTips(const std::string& level, int32 battleLevel, Ptr<Data::BattleRating> rating) {
  battle_ = true;
  InitLab(level, battleLevel, *rating);
  Show(control->buttonGameobject, false);
  Show(control->normalBg, true);
  control->rootPosition->localPosition = Vector3::zero;
}

// ---- Ways to get stronger; they begin in the city

void FightLevelTips::clickToJump(void (*open)()) {
  if (!GameAppStateManager::IsIn(GameAppState::MainCity)) return Refuse("PushTipBackMaincityToCultivate");
  Click();
  // The level screens close before the new page opens; the other way round, the closing and the
  // cleared title bar would follow the page's own opening.
  onJumpClose();
  open();
}

// He may have been on another one earlier, on the same way.
template <class Page>
static void ComeBackIfOpen() {
  if (GameUIRoots::Get<Page>()) ComeBackTo<Page>();
}

void FightLevelTips::onJumpClose() {
  // The way back must be noted before anything closes, because ComeBackIfOpen asks which pages are
  // open now.
  ComeBackIfOpen<LevelSelectPanel>();
  ComeBackIfOpen<StoryLevelScreen2>();
  ComeBackIfOpen<DailyLevelScreen>();
  ComeBackIfOpen<EndlessCloisterScreen>();
  OnClose();
  if (auto levels = GameUIRoots::Get<LevelSelectPanel>()) levels->CloseToCity();
  GameUIRoots::Close<StoryLevelScreen2>();
  GameUIRoots::Close<DailyLevelScreen>();
  GameUIRoots::Close<EndlessCloisterScreen>();
  TittleBar::ClearTittleBar();
}

SCREEN(FightLevelTips);
