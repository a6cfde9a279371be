// The view of a level that was lost: advice on how to grow stronger.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/ExUIEvent.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_chapter_introduc.pb.h"
#include "data/data_soulcore.pb.h"
#include "engine/scene/Time.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/chapters/results/InstanceResultScreenControl.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "net/NetDataMgr.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

class EquipBagScreen;
class SkillLinkScreen;
class SoulCoreBagScreen;

void InstanceFailedResultControl::BindControls() {
  UIControlBase::BindControls();
  BindClick(btnSoulCore, On<&InstanceFailedResultControl::OnClickSoulCore>(this));
  BindClick(btnSkill, On<&InstanceFailedResultControl::OnClickSkill>(this));
  BindClick(btnEquip, On<&InstanceFailedResultControl::OnClickEquip>(this));
}

// The level's own: whoever waits in the chaos, rises from a grave or comes on the way to him is none.
static bool IsBossThere() {
  if (!BattleLogicManager::Instance()->isInBossFight) return false;
  bool isThere = false;
  EachBackwards<EntityMonsterNormal>(BattleLogicManager::Instance()->battleEntities, [&](auto monster) {
    isThere |= monster->monsterInfo->IsBoss() && monster->monsterCreateType == MonsterCreateType::Instance;
  });
  return isThere;
}

// Whether one more soul core fits beside those on the hero's skills.
static bool CanPlaceSoulCore() {
  auto store = Store();
  const int32 room = store->SoulCoresCostMax() + store->SoulNeedLess() - store->SoulCoresCost;
  return std::ranges::any_of(store->SoulCoreBagitems(), [&](auto& entry) {
    auto& row = *entry.value->sData;
    return SoulCoreUtils::IsFighter(row) && row.cost() <= room &&
           !store->GetSoulCoreWearInSkillByLayer(row.id(), row.layer());
  });
}

// Against the clock everybody fights with the same hero: nothing of his own helps.
static bool IsWithOwnHero() {
  return !GameAppStateManager::IsIn(GameAppState::BattleCOGOffline) || Store()->COGMode != COG_MODE::QUICK;
}

// Names only what is open to the hero.
static const char* HowToGrow() {
  if (!IsWithOwnHero()) return "uiCOG_equal";
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::Skill)) return "uiFightResultGear";
  return CanPlaceSoulCore() ? "uiFightResultBeStrong" : "uiFightResultGrow";
}

// Neither a god nor the tide waits: whoever still stands has lost by the clock.
static bool WasTooSlow() {
  const bool hasClock = GameAppStateManager::IsIn(GameAppState::BattleCOGOffline) ||
                        DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_LandOfLust;
  return hasClock && AppGlobal::m_MainPlayer->roleInfo->Hp() > 0;
}

// What his level's page says about the boss, if it was he who won, and how to grow stronger.
static std::string Advice() {
  const std::string advice = GetUIText(HowToGrow());
  if (WasTooSlow()) return GetUIText("uiFightResultTime") + "\n" + advice;
  auto boss = DataManager::Instance()->GetChapterIntroducById(Store()->InstEnterId(), Store()->LevelDif());
  if (!boss || !IsBossThere()) return advice;
  return GetUIText("uiFightResultBoss", {GetUIText(boss->bossname()), GetUIText(boss->introduction1())}) + "\n" +
         advice;
}

void InstanceFailedResultControl::OnEnable() {
  const bool isOwn = IsWithOwnHero();
  lbTip->SetText(Advice());
  uiBeStrong->color.a = 0;
  bool hasButton = false;
  for (auto& [button, function] : {std::pair(btnSoulCore, FunctionType::SoulCore),
                                   {btnSkill, FunctionType::Skill},
                                   {btnEquip, FunctionType::Role}}) {
    const bool isOpen = isOwn && DataManager::Instance()->IsFunctionOpen(function);
    button->SetActive(isOpen);
    hasButton |= isOpen;
  }
  uiBeStrong->object->SetActive(hasButton);
  titleTrans->localPosition = hasButton ? titlePosNormal : titlePosNotBtn;
  if (!hasButton) return;
  btnGrid->Reposition();
  StopAllRoutines();
  StartRoutine(DisplayGradualy(uiBeStrong, 2, 1));
}

Routine InstanceFailedResultControl::DisplayGradualy(Handle<Widget> ui, float time, float delay) {
  AWAIT(Seconds(delay));
  for (float left = time; left > 0;) {
    left = std::max(0.0f, left - Time::deltaTime);
    ui->color.a = 1 - left / time;
    AWAIT(NextFrame());
  }
  ui->color.a = 1;
}

// Replaces the result, which would cover the new screen.
template <class T>
static void OpenInsteadOfResult() {
  if (auto result = GameUIRoots::Get<InstanceResultScreen>())
    GameUIRoots::OpenInsteadOf<T>(result);
  else
    GameUIRoots::Open<T>();
}

void InstanceFailedResultControl::OnClickSoulCore() {
  Click();
  OpenInsteadOfResult<SoulCoreBagScreen>();
}

void InstanceFailedResultControl::OnClickSkill() {
  const bool hasLinks = Store()->SkillLinkDic().size() > 1;
  SoundManager::PlayUISound(hasLinks ? UISoundID::OpenSkilllink : UISoundID::NoClick);
  if (hasLinks) OpenInsteadOfResult<SkillLinkScreen>();
}

void InstanceFailedResultControl::OnClickEquip() {
  if (!ExFunctionOpen::CheckFunctionOpen(FunctionType::Role, "", true)) return;
  SoundManager::PlayUISound(UISoundID::OpenEquipBag);
  OpenInsteadOfResult<EquipBagScreen>();
}
