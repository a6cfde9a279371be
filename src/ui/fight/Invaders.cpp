// Who answers when the hero rings a bell or digs up a grave.
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/InvasionSpots.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_role.pb.h"
#include "data/Language.h"
#include "data/data_camp_addtion.pb.h"
#include "data/data_tombbell_controller.pb.h"
#include "engine/scene/Random.h"
#include "features/chapters/InvadesPointCtrl.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "story/PlotManager.h"
#include "ui/SmallWords.h"
#include "ui/fight/Parts.h"

using namespace Proto::CS;
using namespace fight;

namespace {

// EnterPortal also passes 3, which has no name here. RandomFoe looks for no sent foes for it.
enum Camp { kBell = 1, kGrave = 2, kBossGrave = 4 };

bool HasLevelLogic() { return static_cast<bool>(XoqComplexLevelConfig::Instance()->levelLogicInterface); }

// The present portal's foe comes, and the portal closes.
void SendFoe(const std::string& portal) {
  // The foe is called before anything closes. In a boss battle all the bells close together,
  // otherwise just the portal that was used.
  auto& bells = BattleSceneManager::Instance()->allBellName;
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_Create_Foe_CombatNum);
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_Close_InvadesPoint,
                               AppGlobal::isEnterBossBattle(false) ? bells : std::vector{portal});
}

std::string NameAt(const Data::TombbellController& row, int32 place) {
  // Places count from 0. With two names in the row, place 1 gives the text of the second, while 2
  // or -1 gives an empty name.
  const auto names = Split(row.ai_name(), ',');
  return place >= 0 && static_cast<size_t>(place) < names.size() ? GetUIText(names[place]) : "";
}

}  // namespace

// Once chosen he stays with his portal. First those whom the server has sent, then the one of the portal's row.
Shared<OtherRoleInfoRes> FightUICommonPanel::RandomFoe(int32 camp, const std::string& objName) {
  auto store = Store();
  auto row = DataManager::Instance()->GetTombbellController(store->InstEnterId(), store->LevelDif(), objName);
  // is_fixedAI is true only if there is a row, and the uses of row further down rely on that.
  is_fixedAI = row && row->is_fixed() == 1;
  // Each successful way out goes through take, which keeps the foe under the portal's name and
  // notes foe and camp as the present ones.
  auto take = [&](Shared<OtherRoleInfoRes> foe) {
    luanruToFoeidDic[objName] = curreRoleInfo = foe;
    curreCamp = camp;
    return foe;
  };
  // With nothing remembered this leaves curreRoleInfo null, and it stays null if no foe is found.
  // TreasureChange then counts 0.
  curreRoleInfo = luanruToFoeidDic.Or(objName);
  if (curreRoleInfo) return take(curreRoleInfo);

  const int32 job = store->RoleJobId();
  if (camp == kBell || camp == kGrave) {
    // Fixed places draw from the two plot lists, the others from the plain ones. A fixed bell thus
    // looks in IT_PlotBell, a plain grave in IT_Grave.
    const InvatesType kind = camp == kBell ? (is_fixedAI ? IT_PlotBell : IT_Bell) : is_fixedAI ? IT_Plot : IT_Grave;
    if (auto& sent = store->invatesDic[kind]; !sent.empty()) {
      auto foe = sent.front();
      // He leaves the list as he is taken, so that another portal gets the next one.
      sent.erase(sent.begin());
      if (is_fixedAI) foe->mutable_roleinfo()->set_name(NameAt(*row, job == 1006 ? 1 : 0));
      return take(foe);
    }
  }
  // Only a fixed row can make up a foe of its own. Without one and with nobody sent, nothing is
  // remembered, so a later visit tries again.
  if (!is_fixedAI) {
    Console::Error("There is no invader for " + objName);
    return nullptr;
  }
  int32 role = 0, foeJob = 0;
  // Entries are split by ';' and their fields by ',': the hero's job, the foe's role, the foe's
  // job. With "1003,12,1006;1006,13,1003" a hero of job 1006 meets role 13 with job 1003. Short
  // entries are skipped, and the first match counts.
  for (auto& entry : Split(row->ai_job(), ';')) {
    const auto fields = Split(entry, ',');
    if (fields.size() < 3 || fields[0] != std::to_string(job)) continue;
    role = Ex::ParseInt(fields[1]);
    foeJob = Ex::ParseInt(fields[2]);
    break;
  }
  // The division turns the job into a place in the list of names: 1003 gives 0 and 1006 gives 1,
  // the same places as for a sent foe. The foe made here has the hero's own level.
  return take(store->CreateRoleInfoRes(role, foeJob, store->RoleBaseInfo->level(), NameAt(*row, (job - 1000) / 3 - 1)));
}

int32 FightUICommonPanel::RandomSacrificeSavior(const std::string& objName) {
  // A name not seen before starts at 0, which means undecided. The draw then fixes 1 or 2 for this
  // grave, so coming back doesn't roll again. At a chance of 50, a roll of 49 gives 1 and a roll
  // of 50 gives 2.
  int32& outcome = SacrificeSaviorDic[objName];
  if (outcome == 0) {
    auto row = DataManager::Instance()->GetCampAddtionBycampid(Store()->RoleBaseInfo->camp());
    const int32 chance = row ? row->sacrifice_wafen() : 50;  // percent
    outcome = Random::Range(0, 100) < chance ? 1 : 2;
  }
  return curreSacrificeSavior = outcome;
}

bool FightUICommonPanel::IsAbyssGrave(const std::string& objName) {
  auto store = Store();
  // The flag is cleared first, so that an early return leaves no answer from another grave.
  // Outside the event the object isn't even looked for.
  isAbyssGrave = false;
  if (!store->IsInstanceInEvent(RET_AbyssGrave, store->InstEnterId(), store->LevelDif())) return false;
  auto portal = CommonUtil::Find("Portal/" + objName);
  if (auto point = portal ? portal->Get<InvadesPointCtrl>() : nullptr)
    isAbyssGrave = point->isAbyssGrave;
  else
    Console::Error("The grave has no object");
  return isAbyssGrave;
}

void FightUICommonPanel::SaveBellParm(int32 type, const std::string& res) {
  // These are the two steps of EnterPortal that pick the foe and note the portal, without card or
  // mark.
  RandomFoe(type, res);
  TakePortal(res);
}

// ---- In boss battles of the first chapter a friend is called without any bell

Routine FightUICommonPanel::OpenPlot() {
  AWAIT(Seconds(0.5f));
  AWAIT(Until([] { return !PlotManager::IsPlotting; }));
  PlotManager::ClearCommonPlot();  // a line that still stands there gives way
  PlotManager::TriggerPlot(1110020, On<&FightUICommonPanel::CallFriend>(this));
}

void FightUICommonPanel::CallFriend() {
  const auto& bells = BattleSceneManager::Instance()->allBellName;
  if (bells.empty()) return;
  // The first bell stands for all: its foe is drawn and its portal noted, but the whole list is
  // closed afterwards.
  SaveBellParm(kBell, bells[0]);
  Tip("PushTipAutoSelection");
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_Create_Foe_CombatNum);
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_Close_InvadesPoint, bells);
}

void FightUICommonPanel::EndPlotCallback() {
  if (HasLevelLogic()) SendFoe(curreGameObjectName);
}

// ---- The player rings or digs

int32 FightUICommonPanel::TreasureChange() const {
  if (curreCamp == kBossGrave || !curreRoleInfo) return 0;
  // The difference is positive for a foe above the hero: level 33 against 30 passes 3.
  return TreasureOfBell(curreRoleInfo->roleinfo().level() - Store()->RoleBaseInfo->level());
}

Routine FightUICommonPanel::ShowEffect() {
  control->effectBaoozhao_Fire->localScale = Vector3::zero;
  AWAIT(NextFrame());
  control->effectBaoozhao_Fire->localScale = Vector3::one;
  AWAIT(Seconds(0.2f));

  // Only a bell has a price, and a negative change is what it takes: 2 in hand with a change of -3
  // makes -1, so the call is refused. This is settled before any event reaches the level.
  if (curreCamp == kBell && BattleSceneManager::Instance()->TreasureNum() + TreasureChange() < 0) {
    Tip("PushTipUnableSummon");
    auto blink = control->treasureNum->Get<ColorTween>();
    if (!blink) co_return;
    blink->SetEnabled(true);
    blink->PlayForward();
    AWAIT(Seconds(1.5f));
    // The tween may stop at any shade, so the colour is set back to white by hand.
    blink->SetEnabled(false);
    control->treasureNum->color = Color::white;
    co_return;
  }
  // A boss grave goes on even without level logic, because its plot is still to be told.
  // EndPlotCallback asks again for that reason.
  if (curreCamp != kBossGrave && !HasLevelLogic()) co_return;
  XoqEventManager::SendToLevel("SceneInteraction", XoqTriggerActionType::SI_Exit_JHArea);
  if (curreCamp == kBossGrave) {
    const auto plots = Split(DataManager::Instance()->GetGlobalValue(GlobalType::HeigChaosBossPilotPool, ""), ';');
    PlotManager::ClearCommonPlot();  // a line that still stands there gives way
    // The pool is a list split by ';'. For "11;12;13" the index is drawn from 0 to 2, and the plot
    // with that number is told.
    PlotManager::TriggerPlot(Ex::ParseInt(plots[Random::Range(0, static_cast<int32>(plots.size()))]));
  }
  EndPlotCallback();
}
